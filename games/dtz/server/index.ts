import { DTZSubGame, MainIDGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { goldOptions } from "../rules/room";
import { Datongzi } from "./datongzi";

const game: ServerGame = {
  mainType: MainIDGame.GT_DATONGZI,
  subTypes: Object.values(DTZSubGame),
  players: [3, 2, 4],
  phrases: 17,
  plays: (option) => option in goldOptions,
  gold: () => ({ players: 3, params: { ...goldOptions } }),
  open: (table) => new Datongzi(table),
};

export default game;
