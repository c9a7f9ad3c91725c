import { MainIDGame, NetId, SDHSubGame } from "#protocol/const";
import type { ServerGame } from "#server/game";
import { withoutDelay } from "../../shared/poker/server/without-delay";
import { goldParams } from "../rules/room";
import { variantOf } from "../rules/variants";
import { Sandaha } from "./sandaha";

const { SDH, SDH_NS, XTSDH, XTSDH_NS, HYSDH, YUEYANGSDH, YUEYANGSDH_NS } = SDHSubGame;
const { S27K, S27K_NS, NANXIANMOLIUZI } = SDHSubGame;

const PLAYED: readonly string[] = [
  ...["MaxScore", "Iswuzhu", "xiao_guang_score", "less_6", "DaXiaoWang", "no_shuffle_mode"],
  ...["DanjinShuangchu", "kandipai", "jiao_fen_jia_pai", "wu_ji_dong_qing_guang", "liu_ji_dong_bi_cai"],
  ...["auto_out_card_on_out_failed", "xiaoGuangLimite", "paiKuValue", "biChangZhu", "wanfa", "koudiDouble"],
  ...["xiaoDaoLimite", "jizhu2", "qikabamo", "bao_fu_liu_shou", "baoFuLiuShou"],
];

const game: ServerGame = {
  mainType: MainIDGame.GT_SAN_DA_HA,
  subTypes: [SDH, SDH_NS, XTSDH, XTSDH_NS, HYSDH, YUEYANGSDH, YUEYANGSDH_NS, S27K, S27K_NS, NANXIANMOLIUZI],
  seated: NetId.S2C_SDH_TABLE_USER_INFO,
  players: [4, 3],
  plays: (option) => PLAYED.includes(option),
  check: (options) => {
    withoutDelay(options);
    options.players = variantOf(options.subType).players;
  },
  gold: (subType) => {
    const params = goldParams(subType);
    return params && { players: variantOf(subType).players, params: { ...params } };
  },
  open: (table) => new Sandaha(table),
};

export default game;
