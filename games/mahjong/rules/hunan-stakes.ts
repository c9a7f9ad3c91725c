/*
 * Turns the options of a room into the stakes of its variant: what wins and gangs pay and how
 * birds are drawn and counted. Each builder starts from `PLAIN` and overrides what differs, so the
 * spread has to come first. Birds count by hits, by seats or by points, and only the last kind
 * carries a `worth` for a tile.
 */
import type { ParamsOf } from "../../shared/options/table";
import type csmj from "../options/csmj";
import type hzmj from "../options/hzmj";
import type hzmjv1 from "../options/hzmjv1";
import type zzmj from "../options/zzmj";
import { MahjongHuType as Hu } from "./hu-types";
import { type Birds, PLAIN, type Stakes } from "./stakes";
import { MahjongTileCode, rankOf } from "./tiles";

/** Points of a bird that counts as a whole (一鸟全中): its rank, and for the red dragon the number of fingers. */
const pointsOf = (tile: number): number => (tile === MahjongTileCode.HZ ? 10 : rankOf(tile));

/**
 * A marker among the values of `ma`, not a number of birds: it stands for one bird that counts by
 * points.
 */
const ALL_IN_ONE = 100;

export const zhuanzhuan = ({ zhuang_xian, niao_num }: ParamsOf<typeof zzmj>): Stakes => ({
  ...PLAIN,
  banker: zhuang_xian,
  birds: { name: "码", count: niao_num, by: "hits" },
});

export const hongzhong = ({ zhuang_xian, ma: count }: ParamsOf<typeof hzmj>): Stakes => ({
  ...PLAIN,
  banker: zhuang_xian,
  birds: {
    name: "码",
    ...(count === ALL_IN_ONE ? { count: 1, by: "points", worth: pointsOf } : { count, by: "hits" }),
  },
});

/** 抓鸟 of the long table of options. */
function chosenBirds(params: ParamsOf<typeof hzmjv1>): Birds {
  const count = params.ma;
  switch (params.zhua_niao) {
    case 1:
      return {
        count,
        by: "hits",
        moreWithoutLaizi: params.wu_hong_zhong_liang_niao === 1 ? 2 : 0,
      };
    case 2:
      return { count, by: "seats" };
    // The factor applies last, to the red dragon too: with all three options set, a one brings 2 *
    // 10 = 20, a red dragon 2 * 12 = 24 and a five 2 * 5 = 10.
    case 3: {
      const one = params.zhong_yi_suan_shi === 1 ? 10 : 1;
      const red = params.zhong_hong_zhong_suan_shi_er === 1 ? 12 : 10;
      const each = params.niao_fen === 2 ? 2 : 1;
      const points = (tile: number) =>
        tile === MahjongTileCode.HZ ? red : rankOf(tile) === 1 ? one : rankOf(tile);
      return { count, by: "points", worth: (tile) => each * points(tile) };
    }
    case 4:
      return { count, by: "points", worth: pointsOf };
    // Without a chosen way no birds are drawn, whatever `ma` says.
    default:
      return { count: 0, by: "hits" };
  }
}

export function hongzhongFull(params: ParamsOf<typeof hzmjv1>): Stakes {
  // Only the value 1 switches an option on; a missing one counts as off.
  const is = (key: keyof typeof params) => params[key] === 1;
  return {
    ...PLAIN,
    gangs: { ming: 1, an: is("an_gang_yi_fen") ? 1 : 2, peng: 1 },
    feederPaysGang: is("dian_gang_bao_gang"),
    gangsNeedWin: is("gang_sui_hu_zou"),
    gangsNeedWinner: is("huang_zhuang_huang_gang"),
    robbedPaysAll: is("qiang_gang_quan_bao"),
    banker: params.zhuang_xian,
    withoutLaizi: is("wu_hong_zhong_liang_fen") ? 2 : 0,
    concealed: is("men_qing_yi_fen") ? 1 : 0,
    birds: chosenBirds(params),
  };
}

const ORDINARY: readonly Hu[] = [Hu.HU_ZI_MO, Hu.HU_DIAN_PAO];

/** How often a special hand of Changsha mahjong counts, if not once: for each four among seven pairs once more. */
const TIMES: Readonly<Partial<Record<Hu, number>>> = {
  [Hu.HU_HAO_HUA_QI_DUI]: 2,
  [Hu.HU_SHUANG_HAO_HUA_QI_DUI]: 3,
  [Hu.HU_SAN_HAO_HUA_QI_DUI]: 4,
};

/**
 * A `feng_ding_42` of 0 means no cap, hence the infinity.
 */
export function changsha(params: ParamsOf<typeof csmj>): Stakes {
  const is = (key: keyof typeof params) => params[key] === 1;
  return {
    ...PLAIN,
    // Each special kind brings 6, times its entry in `TIMES`: one four among seven pairs in a
    // single suit gives 6 * (2 + 1) = 18. With ordinary kinds alone the sum is 0, and the fallback
    // pays 2 for an own draw or 1 for a discard.
    win(types, isDrawn) {
      const big = types.filter((type) => !ORDINARY.includes(type));
      return 6 * big.reduce<number>((sum, type) => sum + (TIMES[type] ?? 1), 0) || (isDrawn ? 2 : 1);
    },
    gangs: { ming: 0, an: 0, peng: 0 },
    robbedPaysAll: false,
    banker: params.zhuang_xian,
    birds: {
      count: params.zha_niao ? params.zha_niao_num : 0,
      by: "seats",
      multiplies: is("zha_niao_type"),
      lastHitsAll: is("hai_di"),
    },
    cap: params.feng_ding_42 || Number.POSITIVE_INFINITY,
  };
}
