/*
 * Describes the game to the server: three players to a table, and a new BanBianTianZha for each
 * table that is opened.
 */
import { BBTZSubGame, MainIDGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import type { BbtzParams } from "../rules/room";
import { BanBianTianZha } from "./ban-bian-tian-zha";

const game: ServerGame<BbtzParams> = {
  mainType: MainIDGame.GT_BBTZ,
  subTypes: Object.values(BBTZSubGame),
  players: [3],
  prompts: { messages: [], seconds: "opt_time" },
  open: (table) => new BanBianTianZha(table),
};

export default game;
