import type { HowToPlay } from "./how-to-play";

const families = import.meta.glob<HowToPlay>("../../../games/*/how-to-play.ts", {
  eager: true,
  import: "default",
});

/** The rules of all games. They are long: only the prefab of the rules dialog brings them along. */
export const allGameRuleInfo: HowToPlay = Object.assign({}, ...Object.values(families));
