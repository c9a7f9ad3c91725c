/*
 * Gives the server what it needs to run this game: message ids, table sizes, a check and gold
 * rooms, `think` to turn a round into a play through the bot, and `open` to make a new Paodekuai
 * for a table.
 */
import { MainIDGame, NetId, PDKSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { withoutDelay } from "../../shared/poker/server/without-delay";
import { goldRoomOf, type PdkParams } from "../rules/room";
import type { Round } from "../rules/round";
import { chooseCards } from "./bot";
import { Paodekuai } from "./paodekuai";

const game: ServerGame<PdkParams> = {
  mainType: MainIDGame.GT_PAO_DE_KUAI,
  subTypes: Object.values(PDKSubGame),
  seated: NetId.S2C_PDK_TABLE_USER_INFO,
  players: [3, 2],
  check: withoutDelay,
  gold: goldRoomOf,
  think: (round: Round, random) => [NetId.C2S_PDK_OUT_CARD, { card_data: chooseCards(round, random) }],
  open: (table) => new Paodekuai(table),
};

export default game;
