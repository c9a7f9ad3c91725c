/*
 * Describes the mahjong games to the server: which subtypes there are, for how many players, and
 * how a table is opened. The two Changsha subtypes get a class of their own, the others share the
 * common one.
 */
import { MahjongSubGame, MainIDGame, NetId } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { goldParams } from "../rules/gold";
import type { MahjongParams } from "../rules/params";
import { Changsha } from "./changsha";
import { Mahjong } from "./mahjong";
import { bestAnswer } from "./stand-in";

const { ZZMJ, HZMJ, HZMJV1, CSMJ, CSMJ_JD, SXKDDMJ, SXTDHMJ, TDH, DTGSJMJ } = MahjongSubGame;

const CHANGSHA: readonly number[] = [CSMJ, CSMJ_JD];

const game: ServerGame<MahjongParams> = {
  mainType: MainIDGame.GT_MA_JIANG,
  subTypes: [ZZMJ, HZMJ, HZMJV1, CSMJ, CSMJ_JD, SXKDDMJ, SXTDHMJ, TDH, DTGSJMJ],
  seated: NetId.S2C_MJ_TABLE_USER_INFO,
  players: [4, 3, 2],
  prompts: { messages: [], seconds: "wait_time", number: "action_flag" },
  // A subtype without an entry in `goldParams` gives null.
  gold: (subType) => (goldParams[subType] ? { players: 4, params: goldParams[subType] } : null),
  think: bestAnswer,
  open: (table) => (CHANGSHA.includes(table.options.subType) ? new Changsha(table) : new Mahjong(table)),
};

export default game;
