import { MainIDGame, PHZSubGame } from "#protocol/const";
import type { RoomOptions, ServerGame } from "#server/game";
import { numbersIn } from "#server/read";
import { roomOptions } from "../../shared/options/sending";
import { bestAnswer, type ZipaiQuestion } from "../../shared/zipai/server/stand-in";
import options from "../options";
import { type PenghuRoom, penghuRoom } from "../rules/room";
import { PENGHU_WEIGHTS, Penghu } from "./penghu";

const read = ({ players, params }: Readonly<RoomOptions>): PenghuRoom =>
  penghuRoom(players, numbersIn(params));

const game: ServerGame = {
  mainType: MainIDGame.GT_PAOHUZI,
  subTypes: [PHZSubGame.PHZ, PHZSubGame.PENGHU_NEW, PHZSubGame.PENGHU_NEW_EX],
  players: [4, 3, 2],
  prompts: { messages: [], seconds: "opt_time", number: "action_flag" },
  plays: () => true,
  // For gold, players decide themselves whether they win.
  gold: (subType) =>
    subType === PHZSubGame.PENGHU_NEW
      ? null
      : { players: 4, params: { ...roomOptions(options, { count_limit: 4 }), qiangzhihu: 0 } },
  think: (question: ZipaiQuestion) => bestAnswer(question, read(question.options).terms, PENGHU_WEIGHTS),
  open: (table) => new Penghu(table, read(table.options)),
};

export default game;
