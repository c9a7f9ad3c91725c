/*
 * Describes the game to the server: gold rooms play with the default options, bots answer with
 * chooseCards, and each table opened gets its own Qianfen.
 */
import { MainIDGame, QFSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { qfMessages } from "../messages";
import { goldOptions, PLAYERS, type QfParams } from "../rules/room";
import type { QfRound } from "../rules/round";
import { chooseCards } from "./bot";
import { Qianfen } from "./qianfen";

const game: ServerGame<QfParams> = {
  mainType: MainIDGame.GT_QIANFEN,
  subTypes: Object.values(QFSubGame),
  players: [PLAYERS],
  // A copy, so that changing a room's params leaves goldOptions as it is.
  gold: () => ({ players: PLAYERS, params: { ...goldOptions } }),
  think: (round: QfRound, random) => [qfMessages.play, { cards: chooseCards(round, random) }],
  open: (table) => new Qianfen(table),
};

export default game;
