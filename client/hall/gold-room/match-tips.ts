import { director } from "#engine";
import type { AllGameID } from "#protocol/const";
import { GoldGames } from "./gold-games";

/**
 * What is good to know of a gold game, in a few words each. A family that has some keeps them in `games/<name>/tips.ts`,
 * as the default export.
 */
export type MatchTips = Readonly<Partial<Record<AllGameID, readonly string[]>>>;

const families = import.meta.glob<MatchTips>("../../../games/*/tips.ts", { eager: true, import: "default" });
const all: MatchTips = Object.assign({}, ...Object.values(families));

/** Not always the same one first. */
let next = Math.floor(director.clock.now() / 1000);

/** Another one each time, about the game for which a table is looked for; nothing where there is none. */
export function nextTip(): string {
  const game = GoldGames.usual;
  const tips = (game && all[game.subID]) ?? [];
  return tips[next++ % tips.length] ?? "";
}
