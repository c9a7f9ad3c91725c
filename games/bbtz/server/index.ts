import { BBTZSubGame, MainIDGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { withoutDelay } from "../../shared/poker/server/without-delay";
import { optionsOf } from "../rules/room";
import { BanBianTianZha } from "./ban-bian-tian-zha";

/** All that a room can choose; bombs may always be broken up. */
const PLAYED: readonly string[] = [...Object.keys(optionsOf({})), "boomKeChai"];

const game: ServerGame = {
  mainType: MainIDGame.GT_BBTZ,
  subTypes: Object.values(BBTZSubGame),
  players: [3],
  plays: (option) => PLAYED.includes(option),
  prompts: { messages: [], seconds: "opt_time" },
  check: withoutDelay,
  open: (table) => new BanBianTianZha(table),
};

export default game;
