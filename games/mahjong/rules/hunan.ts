/*
 * Turns the options of a room into the rules of play for Changsha, Zhuanzhuan and Hongzhong: which
 * hands count, which claims are open and which tiles are in the wall. The last two are layers:
 * Zhuanzhuan builds on `PLAIN`, `withRed` adds the wildcards, and the full Hongzhong table
 * overrides that once more. A later property wins over the spread before it, so the order within
 * each object matters.
 */
import type { ParamsOf } from "../../shared/options/table";
import type csmj from "../options/csmj";
import type hzmj from "../options/hzmj";
import type hzmjv1 from "../options/hzmjv1";
import type zzmj from "../options/zzmj";
import { MahjongHuType as Hu } from "./hu-types";
import { fourOf, type GangKinds, type MahjongRules, PLAIN, QI_DUI, whenOf } from "./mahjong-rules";
import { MahjongOperationType as Op } from "./operations";
import { ticked } from "./params";
import { MahjongTileCode, SUIT_TILES } from "./tiles";

/**
 * Changsha offers two sets of operations for the same three kinds of gang; only the second sets
 * `opens`.
 */
const BU: GangKinds = { ming: Op.WIK_BU_MING_GANG, an: Op.WIK_BU_AN_GANG, peng: Op.WIK_BU_PENG_GANG };
const KAI: GangKinds = {
  ming: Op.WIK_KAI_MING_GANG,
  an: Op.WIK_KAI_AN_GANG,
  peng: Op.WIK_KAI_PENG_GANG,
  opens: true,
};

export function changsha(params: ParamsOf<typeof csmj>): MahjongRules {
  // The pair has to be of 2, 5 or 8 unless `jia_jiang_hu` is exactly 1, so a missing option keeps
  // the rule. The options for extra hands give lists, one of them with two kinds, which is why
  // they are flattened.
  return {
    ...PLAIN,
    shape: { pair258: params.jia_jiang_hu !== 1 },
    hands: [
      ...QI_DUI,
      Hu.HU_PENG_PENG,
      Hu.HU_JIANG_JIANG,
      Hu.HU_QING_YI_SE,
      Hu.HU_QUAN_QIU_REN,
      Hu.HU_GANG_SHANG_HUA,
      Hu.HU_GANG_SHANG_PAO,
      Hu.HU_QIANG_GANG,
      Hu.HU_HAI_DI_LAO_YUE,
      Hu.HU_HAI_DI_PAO,
      ...ticked(params, { can_men_qing: [Hu.HU_MEN_QING], tiandi_hu: [Hu.HU_TIAN, Hu.HU_DI] }).flat(),
    ],
    chi: true,
    gangs: [BU, KAI],
    startHands: ticked(params, {
      play_lls: Op.WIK_LIU_LIU_SHUN,
      play_qys: Op.WIK_QUE_YI_SE,
      play_bbh: Op.WIK_BAN_BAN,
      play_sx: Op.WIK_SI_XI,
      play_jjg: Op.WIK_JIE_JIE_GAO,
      play_st: Op.WIK_SAN_TONG,
      play_yzn: Op.WIK_YI_ZHI_NIAO,
      play_jtyn: Op.WIK_JTYV,
      play_yzh: Op.WIK_YI_ZHI_HUA,
      play_mhsn: Op.WIK_MHSN,
      play_ztlls: Op.WIK_ZTLLS,
      play_ztsx: Op.WIK_ZTSX,
    }),
  };
}

/** What Zhuanzhuan and Hongzhong both let players choose. */
type Common = Pick<ParamsOf<typeof zzmj>, "can_dian_pao" | "can_qi_xiao_dui">;

export function zhuanzhuan(params: Common): MahjongRules {
  // One option governs both discards and robbed gangs. `HU_QIANG_GANG` among the hands only lets
  // such a win be named; `qiangGang` decides whether it is allowed.
  const dianPao = whenOf(params.can_dian_pao);
  return {
    ...PLAIN,
    hands: [Hu.HU_QIANG_GANG, ...ticked(params, { can_qi_xiao_dui: Hu.HU_QI_DUI })],
    dianPao,
    qiangGang: dianPao,
  };
}

/** Zhuanzhuan with red dragons as wildcards. Where there are only four, all of them win. */
function withRed(count: number, params: Common): MahjongRules {
  const plain = zhuanzhuan(params);
  // `tiles` maps each tile to its number of copies, so a count of 8 puts eight red dragons beside
  // four of each suit tile, and `HU_SI_HUN` stays out.
  return {
    ...plain,
    tiles: fourOf(SUIT_TILES).set(MahjongTileCode.HZ, count),
    laizi: [MahjongTileCode.HZ],
    hands: [...plain.hands, ...(count === 4 ? [Hu.HU_SI_HUN] : [])],
  };
}

/** The short table of options. */
export const hongzhong = (params: ParamsOf<typeof hzmj>): MahjongRules => withRed(4, params);

export function hongzhongFull(params: ParamsOf<typeof hzmjv1>): MahjongRules {
  // Here robbing a gang has an option of its own, which replaces the value that `withRed` took
  // over from `can_dian_pao`.
  return {
    ...withRed(params.hong_zhong_count, params),
    chi: params.can_chi === 1,
    peng: whenOf(params.can_peng),
    qiangGang: whenOf(params.can_qiang_gang_hu),
    mustHu: params.you_hu_bi_hu === 1,
    keepsLaizi: params.bu_ke_chu_hong_zhong === 1,
  };
}
