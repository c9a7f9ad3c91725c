import { MahjongSubGame, MainIDGame, NetId } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { Mahjong } from "./mahjong";

const { ZZMJ, HZMJ, HZMJV1 } = MahjongSubGame;

/** How gold rooms are played. */
const GOLD: Readonly<Record<number, object>> = {
  [ZZMJ]: { can_dian_pao: 1, can_qi_xiao_dui: 1, niao_num: 2 },
  [HZMJ]: { can_dian_pao: 1, can_qi_xiao_dui: 1, ma: 2 },
};

const game: ServerGame = {
  mainType: MainIDGame.GT_MA_JIANG,
  subTypes: [ZZMJ, HZMJ, HZMJV1],
  isHidden: true,
  seated: NetId.S2C_MJ_TABLE_USER_INFO,
  players: [4, 3, 2],
  prompts: { messages: [], seconds: "wait_time", number: "action_flag" },
  plays: () => true,
  gold: (subType) => (GOLD[subType] ? { players: 4, params: GOLD[subType] } : null),
  open: (table) => new Mahjong(table),
};

export default game;
