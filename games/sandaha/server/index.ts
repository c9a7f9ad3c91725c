/*
 * Describes the game to the server: its kinds, its seats, how options are checked, and how a table
 * is opened.
 */
import { MainIDGame, NetId, SDHSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { withoutDelay } from "../../shared/poker/server/without-delay";
import type { SdhParams } from "../rules/params";
import { goldParams } from "../rules/room";
import { variantOf } from "../rules/variants";
import { Sandaha } from "./sandaha";
import { bestAnswer } from "./stand-in";

const game: ServerGame<SdhParams> = {
  mainType: MainIDGame.GT_SAN_DA_HA,
  subTypes: Object.values(SDHSubGame),
  seated: NetId.S2C_SDH_TABLE_USER_INFO,
  players: [4, 3],
  prompts: { messages: [], seconds: "opt_time" },
  // Changes `options` in place: the variant decides the number of players, whatever was asked for.
  check: (options) => {
    withoutDelay(options);
    options.players = variantOf(options.subType).players;
  },
  // Gives nothing for a kind that has no gold parameters.
  gold: (subType) => {
    const params = goldParams(subType);
    return params && { players: variantOf(subType).players, params };
  },
  think: bestAnswer,
  open: (table) => new Sandaha(table),
};

export default game;
