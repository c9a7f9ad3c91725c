import { MainIDGame, QFSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { goldOptions, PLAYERS } from "../rules/room";
import { Qianfen } from "./qianfen";

const game: ServerGame = {
  mainType: MainIDGame.GT_QIANFEN,
  subTypes: Object.values(QFSubGame),
  players: [PLAYERS],
  plays: (option) => option in goldOptions,
  gold: () => ({ players: PLAYERS, params: { ...goldOptions } }),
  open: (table) => new Qianfen(table),
};

export default game;
