import { PHZSubGame } from "#protocol/const";
import { CardGroupType, dahuType as D } from "../../shared/zipai/codes";
import { type Named, times, when } from "./named";
import { called, type Name, names } from "./names";
import type { Scoring, Worth } from "./scoring";
import type { Params, Variant } from "./variant";
import { guihuzi, waihuzi } from "./whz-variants";

/** 自摸 brings a tun, or a multiplier, or both. */
function drawn({ zimo_tun: tun = 0, zimo_fan, zimo_fanbei }: Params): Named[] {
  const fan = zimo_fan === 1 || zimo_fanbei === 1 ? 2 : 1;
  return tun > 0 || fan > 1 ? [[names.drawn, { tun, fan }]] : [];
}
/** A tun for every three hu-xi, or for every one. */
const tuns = (each = 3, startsWithTwo = 0): Scoring["tun"] => ({
  each: each || 3,
  first: startsWithTwo ? 2 : 1,
});
const mustAlways = ({ qiangzhihu }: Params) => qiangzhihu === 1 && "always";

function bopi(params: Params): Variant {
  const { mode_count = 0, is_tiandi_hu, fengding_score } = params;
  return {
    ...{ restingShares: true, sharesHostCard: true, lastXi: fengding_score },
    scoring: {
      fans: "multiplied",
      names: [
        ...when(is_tiandi_hu, ...times(2, names.dealt, names.first)),
        ...(mode_count > 0 ? times(2, names.red, names.black) : []),
        ...(mode_count > 1 ? times(2, names.oneRed) : []),
      ],
    },
  };
}

function fangpaofa({ is_tianhu_zimo, is_mingtang_add, fengding_score, ...params }: Params): Variant {
  return {
    winsPlayed: true,
    lastXi: fengding_score,
    bird: params.is_da_niao === 1 ? params.da_niao_score : 0,
    scoring: {
      fans: is_mingtang_add === 1 ? "multiplied" : "dearest",
      names: [
        [names.dealt, { xi: is_tianhu_zimo === 1 ? 200 : 100 }],
        [names.flat, { isAll: true }],
        ...times(2, names.red, names.oneRed, names.black),
        ...times(2, called(D.HU_SHI_BA_DA, names.big), called(D.HU_SHI_LIU_XIAO, names.small)),
        ...times(2, called(D.HU_PENG_PENG_HU, names.pairs)),
      ],
    },
  };
}

const anhua = (params: Params): Variant => ({
  winsPlayed: params.can_dianpao === 1,
  mustWin: params.qiangzhihu === 1 && "played",
  climbs: params.is_papo === 1,
  piao: params.is_piao === 1 ? params.piao_score : 0,
  scoring: {
    tun: tuns(params.tun_xi, params.qi_hu_huxi === 15 ? params.beatsocre2 : 0),
    fans: "multiplied",
    names: [...drawn(params), ...times(2, names.red, names.thirteenRed, names.oneRed, names.black)],
  },
});

/** 红拐弯: every red card beyond the tenth is one more fan. */
const redder: Worth["fan"] = ({ reds }) => reds - 8;

const huaihua = (params: Params): Variant => ({
  winsPlayed: params.can_dianpao === 1,
  mustWin: params.dianpao_qiangzhihu === 1 && "played",
  scoring: {
    tun: tuns(),
    fans: "multiplied",
    names: [
      ...drawn(params),
      ...(params.is_468_fan === 1
        ? [
            ...times(4, names.red),
            ...times(6, names.oneRed, names.big, names.last),
            ...times(8, names.black, names.pairs, names.small),
            ...when(params.have_tian_hu, ...times(8, names.dealt)),
            ...when(params.have_di_hu, ...times(6, names.first)),
          ]
        : [
            ...times(redder, names.red),
            ...times(3, names.oneRed),
            ...times(4, names.black),
            ...times(2, names.dealt, names.first),
          ]),
    ],
  },
});

const liuhuqiang = (params: Params): Variant => ({
  allPlay: true,
  winsPlayed: true,
  mustWin: mustAlways(params),
  doublesPlayed: params.dian_pao_fan === 1,
  xing: params.xing_count,
  scoring: {
    tun: tuns(params.tun_xi, params.di_score),
    fans: "multiplied",
    names: [
      ...drawn(params),
      ...when(params.hongheidian, ...times(2, names.red, names.oneRed, names.black)),
      ...when(params.tian_di_hai_hu, ...times(2, names.dealt, names.first, names.last)),
    ],
  },
});

const shihuka = (params: Params): Variant => ({
  winsPlayed: params.noCan_dianpao !== 1,
  mustWin: mustAlways(params),
  xing: params.xing_count,
  scoring: {
    tun: tuns(3, params.di_score),
    fans: params.is_mingtang_add === 1 ? "multiplied" : "dearest",
    names: [
      ...drawn(params),
      [names.flat, { isAll: true }],
      ...times(params.xiaohong_sanfan === 1 ? 3 : 2, names.smallRed),
      ...times(5, names.bigRed, names.black),
      ...times(3, names.oneRed),
      ...times(2, names.exactly10),
      ...times(4, names.exactly20),
      ...when(params.tian_di_hai_hu, ...times(2, names.dealt, names.first, names.last)),
    ],
  },
});

/** 衡山十胡卡: the same play, and hands that only this town names. */
function hengshan(params: Params): Variant {
  const { scoring, ...variant } = shihuka(params);
  const own = [
    ...times(3, names.redInOne, called(D.HU_JU_SHOU, names.waiting)),
    ...times(4, called(D.HU_SHI_BA_DA, names.big), names.eighteenSmall),
    ...times(4, called(D.HU_PENG_PENG_HU, names.pairs)),
  ];
  return { ...variant, scoring: { ...scoring, names: [...scoring.names, ...own] } };
}

const chenzhou = (params: Params): Variant => ({
  allPlay: true,
  winsPlayed: true,
  mustWin: mustAlways(params),
  scoring: {
    tun: tuns(),
    fans: "multiplied",
    names: [
      [names.flat, { isAll: true }],
      ...times(params.is_ci_ji === 1 ? 4 : 2, names.dealt, names.red, names.oneRed, names.black),
    ],
  },
});

const leiyang = (): Variant => ({
  winsPlayed: true,
  pays: { [CardGroupType.T_TI]: 1, [CardGroupType.T_LONG]: 2 },
  scoring: {
    tun: tuns(),
    fans: "multiplied",
    names: [[names.flat, { isAll: true }], ...times(2, names.red, names.oneRed, names.black)],
  },
});

/** What can be ticked in 常德, as one of the small hands or the great ones. */
const CHANGDE_NAMES: readonly (readonly [option: string, size: 0 | 1, name: Name])[] = [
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
  ...{ 1: [4, 6], 2: [6, 8], 3: [8, 10], 6: [2, 4] },
};
/** 红黑点 and 多红对 know few names, each with its own number. */
const FEW_NAMES: Readonly<Record<string, number>> = {
  ...{ is_honghu: 2, is_dianhu: 3, is_duiduihu: 4, is_heihu: 5, is_hongwu: 5, is_hongdui: 8, is_heidui: 10 },
};
const ALL_NAMES = 6;
/** 全名堂 knows more names, which needn't be ticked. */
const MORE_NAMES: readonly Named[] = [
  ...times(2, names.smallReunion, names.sameTwice, names.middle, names.pair, names.joined, names.gold),
  ...times(4, names.steps, names.middleThree, names.redEverywhere, names.redTriple),
  ...times(4, names.drawnFour, names.twoFours, names.allGold),
];

function changde(params: Params): Variant {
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

/** The variants by the server's sub type. */
export const variants: Readonly<Record<number, (params: Params) => Variant>> = {
  [PHZSubGame.BOPI]: bopi,
  [PHZSubGame.FPF]: fangpaofa,
  [PHZSubGame.AHPHZ]: anhua,
  [PHZSubGame.HHHGW]: huaihua,
  [PHZSubGame.HYLHQ]: liuhuqiang,
  [PHZSubGame.HYSHK]: shihuka,
  [PHZSubGame.HSSHK]: hengshan,
  [PHZSubGame.CZZP]: chenzhou,
  [PHZSubGame.LYZP]: leiyang,
  [PHZSubGame.CDPHZ]: changde,
  [PHZSubGame.CDQMT]: changde,
  [PHZSubGame.YYWHZ]: waihuzi,
  [PHZSubGame.YJGHZ]: guihuzi,
};
