/*
 * Turns the options of a room into the settings of its variant. Callers look up a function in
 * variants by sub type and hand it the params. What comes back says which plays the town allows
 * and how a won hand is scored. The scoring is built around a list of names with their worth, some
 * fixed and some there only with an option. Nothing here keeps state, so the same params give the
 * same variant.
 */
import { PHZSubGame } from "#protocol/const";
import { CardGroupType, dahuType as D } from "../../shared/zipai/codes";
import { changde } from "./changde";
import { type Named, times, when } from "./named";
import { called, names } from "./names";
import type { Scoring, Worth } from "./scoring";
import type { Params, Variant } from "./variant";
import { guihuzi, waihuzi } from "./whz-variants";

/** 自摸 brings a tun, or a multiplier, or both. */
function drawn({ zimo_tun: tun = 0, zimo_fan, zimo_fanbei }: Params): Named[] {
  // Either option doubles, and both together still give 2, not 4.
  const fan = zimo_fan === 1 || zimo_fanbei === 1 ? 2 : 1;
  // With neither a tun nor a multiplier the name is left out altogether. A zimo_tun of 1 alone
  // gives one entry with tun 1 and fan 1.
  return tun > 0 || fan > 1 ? [[names.drawn, { tun, fan }]] : [];
}
/** A tun for every three hu-xi, or for every one. */
const tuns = (each = 3, startsWithTwo = 0): Scoring["tun"] => ({
  each: each || 3,
  first: startsWithTwo ? 2 : 1,
});
const mustAlways = ({ qiangzhihu }: Params) => qiangzhihu === 1 && "always";

/**
 * mode_count works in steps: 0 brings no name for colours, 1 brings red and black, and 2 or more
 * brings oneRed as well.
 */
function bopi(params: Params): Variant {
  const { mode_count = 0, is_tiandi_hu, fengding_score } = params;
  return {
    restingShares: true,
    sharesHostCard: true,
    lastXi: fengding_score,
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

/**
 * The bird's stake is passed on only when is_da_niao is 1. Otherwise it is 0, which the server's
 * nextBets takes as no bet at all.
 */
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

/**
 * A tun_xi that is missing or 0 falls back to 3 in tuns. beatsocre2 is only tested for being
 * non-zero, and only where qi_hu_huxi is 15: then the first tun counts 2 instead of 1.
 */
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

/**
 * Without is_468_fan the worth of red grows with the hand: redder gives 2 for ten red cards and 5
 * for thirteen. That branch has dealt and first in any case, while the other asks for have_tian_hu
 * and have_di_hu.
 */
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

/**
 * Here the option forbids: a room that doesn't set noCan_dianpao lets players win on played cards.
 * Towns that read can_dianpao do the opposite when it is missing.
 */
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
  // Takes scoring out of the finished 十胡卡 variant, so that a change to shihuka reaches this town
  // too.
  const { scoring, ...variant } = shihuka(params);
  const own = [
    ...times(3, names.redInOne, called(D.HU_JU_SHOU, names.waiting)),
    ...times(4, called(D.HU_SHI_BA_DA, names.big), names.eighteenSmall),
    ...times(4, called(D.HU_PENG_PENG_HU, names.pairs)),
  ];
  // names must come after the spread of scoring, or the shared list would replace the longer one.
  return { ...variant, scoring: { ...scoring, names: [...scoring.names, ...own] } };
}

/**
 * is_ci_ji raises all four names together, from 2 to 4.
 */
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
