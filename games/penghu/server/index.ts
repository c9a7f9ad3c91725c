/*
 * Describes Penghu to the server: its sub-types, table sizes, gold rooms and prompts, and how a
 * table is opened. Opening a table and thinking for a player both turn the room's options into a
 * `PenghuRoom` through `read`, so both go by the same terms.
 */
import { MainIDGame, PHZSubGame } from "#protocol/const";
import type { RoomOptions, ServerGame } from "#server/game";
import { bestAnswer, type ZipaiQuestion } from "../../shared/zipai/server/stand-in";
import { type Params, type PenghuRoom, penghuRoom } from "../rules/room";
import { PENGHU_WEIGHTS, Penghu } from "./penghu";

const read = ({ players, params }: Readonly<RoomOptions<Params>>): PenghuRoom => penghuRoom(players, params);

const game: ServerGame<Params> = {
  mainType: MainIDGame.GT_PAOHUZI,
  subTypes: [PHZSubGame.PHZ, PHZSubGame.PENGHU_NEW, PHZSubGame.PENGHU_NEW_EX],
  players: [4, 3, 2],
  prompts: { messages: [], seconds: "opt_time", number: "action_flag" },
  // For gold, players decide themselves whether they win.
  gold: (subType) => (subType === PHZSubGame.PENGHU_NEW ? null : { players: 4, params: { qiangzhihu: 0 } }),
  // The options travel with the question, so no open table is needed here.
  think: (question: ZipaiQuestion<Params>) =>
    bestAnswer(question, read(question.options).terms, PENGHU_WEIGHTS),
  open: (table) => new Penghu(table, read(table.options)),
};

export default game;
