import { MainIDGame, NetId, SDHSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { withoutDelay } from "../../shared/poker/server/without-delay";
import { goldParams } from "../rules/room";
import { variantOf } from "../rules/variants";
import { Sandaha } from "./sandaha";

const PLAYED: readonly string[] = [
  ...["MaxScore", "Iswuzhu", "xiao_guang_score", "less_6", "DaXiaoWang", "no_shuffle_mode"],
  ...["DanjinShuangchu", "kandipai", "jiao_fen_jia_pai", "wu_ji_dong_qing_guang", "liu_ji_dong_bi_cai"],
  ...["auto_out_card_on_out_failed"],
];

const game: ServerGame = {
  mainType: MainIDGame.GT_SAN_DA_HA,
  subTypes: [SDHSubGame.SDH],
  seated: NetId.S2C_SDH_TABLE_USER_INFO,
  players: [4],
  plays: (option) => PLAYED.includes(option),
  check: withoutDelay,
  gold: (subType) => ({ players: variantOf(subType).players, params: { ...goldParams(subType) } }),
  open: (table) => new Sandaha(table),
};

export default game;
