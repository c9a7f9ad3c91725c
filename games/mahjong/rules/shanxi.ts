/*
 * Turns the options of four kinds of room into the rules that each is played by. Each function
 * spreads `PLAIN` first and then overrides it, so a field that it does not name keeps the plain
 * value. `haozi` is no switch but an index into a list of wildcard candidates. What a win pays is
 * worked out apart, by the functions of the same names in `shanxi-stakes.ts`.
 */
import type { ParamsOf } from "../../shared/options/table";
import type dtgsjmj from "../options/dtgsjmj";
import type sxkddmj from "../options/sxkddmj";
import type sxtdhmj from "../options/sxtdhmj";
import type tdh from "../options/tdh";
import { MahjongHuType as Hu } from "./hu-types";
import { fourOf, type MahjongRules, PLAIN, QI_DUI, whenOf } from "./mahjong-rules";
import { ticked } from "./params";
import { DRAGONS, MahjongTileCode, SUIT_TILES, WINDS } from "./tiles";

/**
 * Built once and handed out as the same object to several rooms, so nobody may change it in place.
 */
const ALL_TILES = fourOf(SUIT_TILES, WINDS, DRAGONS);
const HONOURS: readonly number[] = [...WINDS, ...DRAGONS];

/**
 * `HU_SHI_SAN_YAO` is left out because one of the two users adds it only by option.
 */
const TUIDAOHU_HANDS = [...PLAIN.hands, ...QI_DUI, Hu.HU_QING_YI_SE, Hu.HU_YI_TIAO_LONG];

export function tuidaohu(params: ParamsOf<typeof tdh>): MahjongRules {
  // Either key at 1 is enough.
  const noHonours = params.no_feng_pai === 1 || params.no_fen_pai === 1;
  const dianPao = whenOf(params.can_dian_pao);
  return {
    ...PLAIN,
    tiles: noHonours ? PLAIN.tiles : ALL_TILES,
    shape: { dragonRuns: params.zhong_fa_bai_shun_zi === 1 },
    hands: [...TUIDAOHU_HANDS, ...ticked(params, { can_shi_san_yao: Hu.HU_SHI_SAN_YAO })],
    dianPao,
    qiangGang: dianPao,
  };
}

/** 推倒胡 as the lobby offers it: a wildcard (耗子) turned up for each round, and declared waits. */
export function shanxiTuidaohu(params: ParamsOf<typeof sxtdhmj>): MahjongRules {
  const honours = params.daifeng === 1;
  const tiles = honours ? ALL_TILES : PLAIN.tiles;
  // By `haozi`: 0 any tile in play, 1 honours, 2 `HZ`, 3 none; other values give none too. The
  // filter below drops candidates that the chosen set lacks.
  const laiziFrom = [[...tiles.keys()], HONOURS, [MahjongTileCode.HZ], []];
  const dianPao = params.zhikezimo === 1 ? "never" : "always";
  return {
    ...PLAIN,
    tiles,
    laiziFrom: (laiziFrom[params.haozi] ?? []).filter((tile) => tiles.has(tile)),
    hands: [...TUIDAOHU_HANDS, Hu.HU_SHI_SAN_YAO],
    dianPao,
    qiangGang: dianPao,
    lacksSuit: params.queyimen === 1,
    mustDeclare: params.baoting === 1,
    keepsWaits: params.gaitingbukegang === 1,
    guoHu: params.guohuzhizimo === 1 ? "round" : "turn",
    guoGang: params.guogangbukegang === 1,
  };
}

/** 扣点点: who waits must declare it, and wins by the points of the last tile. */
export function koudian(params: ParamsOf<typeof sxkddmj>): MahjongRules {
  const is = (key: keyof typeof params) => params[key] === 1;
  const kind = params.haozi;
  const any = [...ALL_TILES.keys()];
  // The order differs from `shanxiTuidaohu`: here 0 means no wildcards, and 1 and 3 both allow any
  // tile, but 3 takes two of them.
  const laiziFrom = [[], any, HONOURS, any][kind] ?? [];
  const isWild = laiziFrom.length > 0;
  return {
    ...PLAIN,
    tiles: ALL_TILES,
    laiziFrom,
    laiziCount: kind === 3 ? 2 : 1,
    gangsLaizi: true,
    shape: { windRuns: is("fengzuizi"), dragonRuns: is("fengzuizi") },
    hands: [
      ...PLAIN.hands,
      Hu.HU_QING_YI_SE,
      Hu.HU_YI_TIAO_LONG,
      Hu.HU_SHI_SAN_YAO,
      ...(isWild && is("can_qi_xiao_dui") ? [] : QI_DUI),
      ...(isWild ? [Hu.HU_JING_DIAO] : []),
    ],
    mustDeclare: true,
    leastPoints: { drawn: 3, fed: 6, free: is("jindiaojiang_yier") ? 1 : 3 },
    keepsWaits: is("gaitingbukegang"),
    guoHu: is("guohuzhizimo") ? "round" : "turn",
    guoGang: is("guogangbukegang"),
  };
}

/**
 * `qi_dui` brings a list of hands, so `shi_san_yao` is wrapped in one as well and `flat` joins
 * them.
 */
export function guaisanjiao(params: ParamsOf<typeof dtgsjmj>): MahjongRules {
  return {
    ...PLAIN,
    tiles: ALL_TILES,
    hands: [
      ...PLAIN.hands,
      Hu.HU_QING_YI_SE,
      Hu.HU_YI_TIAO_LONG,
      Hu.HU_KAN,
      ...ticked(params, { qi_dui: QI_DUI, shi_san_yao: [Hu.HU_SHI_SAN_YAO] }).flat(),
    ],
    fewestOfSuit: params.ying_ba_zhang === 1 ? 3 : 0,
    anyMiddle: params.kan_hu === 1,
    guoHu: params.lou_hu === 1 ? "round" : "turn",
    keepsBack: params.liu_pai === 1 ? 0 : 14,
  };
}
