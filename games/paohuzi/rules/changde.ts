import { type Named, times, when } from "./named";
import { type Name, names } from "./names";
import type { Params, Variant } from "./variant";

/** What can be ticked in 常德, as one of the small hands or the great ones. */
const CHANGDE_NAMES: readonly (readonly [option: keyof Params, size: 0 | 1, name: Name])[] = [
  ["is_tianhu", 1, names.dealt],
  ["is_dihu", 0, names.first],
  ["is_tinghu", 0, names.waiting],
  ["is_haidihu", 0, names.last],
  ["is_honghu", 0, names.red],
  ["is_hongwu", 1, names.manyRed],
  ["is_dianhu", 0, names.oneRed],
  ["is_heihu", 1, names.black],
  ["is_duiduihu", 1, names.pairs],
  ["is_hongdui", 1, names.redPairs],
  ["is_heidui", 1, names.blackPairs],
  ["is_dazihu", 1, names.big],
  ["is_xiaozihu", 1, names.small],
  ["is_shuahou", 1, names.single],
  ["is_datuanyuan", 1, names.reunion],
  ["is_beikaobei", 0, names.backToBack],
  ["is_zhenghangxi", 1, names.allCount],
  ["is_jiahangxi", 0, names.allButOneCount],
  ["is_siqihong", 0, names.fourOrSevenRed],
];
/** What a small hand and a great one bring, by `wanfa_model`: 四六番, 六八番, 八十番, and 全名堂. */
const CHANGDE_FANS: Readonly<Record<number, readonly [small: number, great: number]>> = {
  1: [4, 6],
  2: [6, 8],
  3: [8, 10],
  6: [2, 4],
};
/** 红黑点 and 多红对 know few names, each with its own number. */
const FEW_NAMES: Readonly<Partial<Record<keyof Params, number>>> = {
  is_honghu: 2,
  is_dianhu: 3,
  is_duiduihu: 4,
  is_heihu: 5,
  is_hongwu: 5,
  is_hongdui: 8,
  is_heidui: 10,
};
/** `wanfa_model` of 全名堂. */
export const ALL_NAMES = 6;
/** 全名堂 knows more names, which needn't be ticked. */
const MORE_NAMES: readonly Named[] = [
  ...times(2, names.smallReunion, names.sameTwice, names.middle, names.pair, names.joined, names.gold),
  ...times(4, names.steps, names.middleThree, names.redEverywhere, names.redTriple),
  ...times(4, names.drawnFour, names.twoFours, names.allGold),
];

/** 常德跑胡子, 常德全名堂 */
export function changde(params: Params): Variant {
  const { wanfa_model = 0, fan_model, huang_fan, fengding_count, is_jiatun, jiatun_count = 0 } = params;
  const fans = CHANGDE_FANS[wanfa_model];
  return {
    sharesHostCard: true,
    drawnFan: huang_fan === 1 ? "once" : huang_fan === 2 && "each",
    lastPoints: fengding_count,
    scoring: {
      tun: { each: 3, first: 1 + (is_jiatun === 1 ? jiatun_count : 0) },
      fans: fan_model === 1 ? "added" : "multiplied",
      mostFan: fengding_count,
      names: [
        [names.drawn, { tun: 1 }],
        ...CHANGDE_NAMES.flatMap(([option, size, name]) =>
          when(params[option], [name, { fan: fans?.[size] ?? FEW_NAMES[option] ?? 1 }]),
        ),
        ...(wanfa_model === ALL_NAMES ? MORE_NAMES : []),
      ],
    },
  };
}
