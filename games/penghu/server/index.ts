import { MainIDGame, PHZSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { option } from "#server/read";
import { roomOptions } from "../../shared/options/sending";
import options from "../options";
import { penghuRoom } from "../rules/room";
import { Penghu } from "./penghu";

const game: ServerGame = {
  mainType: MainIDGame.GT_PAOHUZI,
  subTypes: [PHZSubGame.PHZ, PHZSubGame.PENGHU_NEW, PHZSubGame.PENGHU_NEW_EX],
  players: [4, 3, 2],
  prompts: { messages: [], seconds: "opt_time", number: "action_flag" },
  plays: () => true,
  gold: (subType) =>
    subType === PHZSubGame.PENGHU_NEW
      ? null
      : { players: 4, params: roomOptions(options, { count_limit: 4 }) },
  open(table) {
    const { players, params } = table.options;
    const read = Object.fromEntries(Object.entries(params).map(([key, value]) => [key, option(value)]));
    return new Penghu(table, penghuRoom(players, read));
  },
};

export default game;
