import type { AllGameID } from "#protocol/const";

/**
 * The rules of games as players read them: plain texts in which a line in 【】 is a heading. Each family keeps its own in
 * `games/<name>/how-to-play.ts`, as the default export; the rules dialog finds them there.
 */
export type HowToPlay = Readonly<Partial<Record<AllGameID, string>>>;
