import { MahjongHuType as Hu } from "./hu-types";
import { isTicked, type MahjongParams, option } from "./params";
import { MahjongTileCode, rankOf } from "./tiles";

/** How the gang came about: with a discard, with four own tiles, or by adding the fourth to a peng. */
export type GangSort = "ming" | "an" | "peng";

/** Tiles that are turned up after a win (鸟, 码) and raise what is paid. */
export interface Birds {
  count: number;
  /**
   * What they raise. `hits`: every payment, by one for each 1, 5, 9 and red dragon. `points`: the same, by the tile's
   * own points. `seats`: they are counted round the table, and only who sits there wins or loses more.
   */
  by: "hits" | "points" | "seats";
  /** The points of a tile under `points`. */
  worth?: (tile: number) => number;
  /** Each adds the whole payment once more, not a point. */
  multiplies?: boolean;
  /** More of them when a winner has no wildcard. */
  moreWithoutLaizi?: number;
  /** Where none is left to turn up, the winning tile is one, and may raise every payment (一鸟全中). */
  lastHitsAll?: boolean;
}

/** What is paid for what. */
export interface Stakes {
  /** What one loser pays for a win, and what the one pays whose tile was won on. */
  win(types: readonly Hu[], isDrawn: boolean): number;
  /** What each other seat pays for a gang. */
  gangs: Readonly<Record<GangSort, number>>;
  /** Whose discard made a gang pays for all. */
  feederPaysGang?: boolean;
  /** Only winners are paid for their gangs (杠随胡走). */
  gangsNeedWin?: boolean;
  /** When nobody wins, no gang is paid (荒庄荒杠). */
  gangsNeedWinner?: boolean;
  /** Whose gang was robbed pays for all. */
  robbedPaysAll?: boolean;
  /** What each other seat pays for a hand that is shown without winning. */
  shown: number;
  /** More between the banker and anybody else (庄闲). */
  banker: number;
  /** The same for each earlier round in a row that had this banker (连庄分). */
  streak: number;
  /** The next seat is banker next, whoever has won (轮庄). */
  bankerGoesRound?: boolean;
  /** When the players dismiss the room, the gangs of the running round count (解散算杠分). */
  gangsOutlast?: boolean;
  /** What a point is worth (底分). */
  base: number;
  /** More for a winner without wildcards, and for one who has claimed nothing. */
  withoutLaizi: number;
  concealed: number;
  birds: Birds;
  /** Nobody pays more than this for one win. */
  cap: number;
  /** Everybody whose hand the tile completes wins; otherwise only the next one after its owner. */
  severalWin: boolean;
}

const PLAIN: Stakes = {
  win: (_, isDrawn) => (isDrawn ? 2 : 1),
  gangs: { ming: 1, an: 2, peng: 1 },
  feederPaysGang: true,
  robbedPaysAll: true,
  shown: 2,
  banker: 0,
  streak: 0,
  base: 1,
  withoutLaizi: 0,
  concealed: 0,
  birds: { count: 0, by: "hits" },
  cap: Number.POSITIVE_INFINITY,
  severalWin: true,
};

/** Points of a bird that counts as a whole (一鸟全中): its rank, and for the red dragon the number of fingers. */
const pointsOf = (tile: number): number => (tile === MahjongTileCode.HZ ? 10 : rankOf(tile));

const ALL_IN_ONE = 100;

function zhuanzhuan(params: MahjongParams): Stakes {
  return {
    ...PLAIN,
    banker: Number(isTicked(params, "zhuang_xian")),
    birds: { count: option(params, "niao_num", 2), by: "hits" },
  };
}

function hongzhong(params: MahjongParams): Stakes {
  const count = option(params, "ma", 2);
  return {
    ...zhuanzhuan(params),
    birds: count === ALL_IN_ONE ? { count: 1, by: "points", worth: pointsOf } : { count, by: "hits" },
  };
}

/** 抓鸟 of the long table of options. */
function chosenBirds(params: MahjongParams): Birds {
  const count = option(params, "ma", 2);
  switch (option(params, "zhua_niao")) {
    case 1:
      return {
        count,
        by: "hits",
        moreWithoutLaizi: isTicked(params, "wu_hong_zhong_liang_niao") ? 2 : 0,
      };
    case 2:
      return { count, by: "seats" };
    case 3: {
      const one = isTicked(params, "zhong_yi_suan_shi") ? 10 : 1;
      const red = isTicked(params, "zhong_hong_zhong_suan_shi_er") ? 12 : 10;
      const each = option(params, "niao_fen") === 2 ? 2 : 1;
      const points = (tile: number) =>
        tile === MahjongTileCode.HZ ? red : rankOf(tile) === 1 ? one : rankOf(tile);
      return { count, by: "points", worth: (tile) => each * points(tile) };
    }
    case 4:
      return { count, by: "points", worth: pointsOf };
    default:
      return { count: 0, by: "hits" };
  }
}

function hongzhongFull(params: MahjongParams): Stakes {
  const is = (key: string) => isTicked(params, key);
  return {
    ...PLAIN,
    gangs: { ming: 1, an: is("an_gang_yi_fen") ? 1 : 2, peng: 1 },
    feederPaysGang: is("dian_gang_bao_gang"),
    gangsNeedWin: is("gang_sui_hu_zou"),
    gangsNeedWinner: is("huang_zhuang_huang_gang"),
    robbedPaysAll: is("qiang_gang_quan_bao"),
    banker: Number(isTicked(params, "zhuang_xian")),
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

function changsha(params: MahjongParams): Stakes {
  const is = (key: string) => isTicked(params, key);
  return {
    ...PLAIN,
    win(types, isDrawn) {
      const big = types.filter((type) => !ORDINARY.includes(type));
      return 6 * big.reduce<number>((sum, type) => sum + (TIMES[type] ?? 1), 0) || (isDrawn ? 2 : 1);
    },
    gangs: { ming: 0, an: 0, peng: 0 },
    robbedPaysAll: false,
    banker: Number(isTicked(params, "zhuang_xian")),
    birds: {
      count: option(params, "zha_niao", 1) === 1 ? option(params, "zha_niao_num", 2) : 0,
      by: "seats",
      multiplies: is("zha_niao_type"),
      lastHitsAll: is("hai_di"),
    },
    cap: option(params, "feng_ding_42") || Number.POSITIVE_INFINITY,
  };
}

/** What the hands of Tuidaohu multiply; each other one is nothing special. */
const TUIDAOHU: Readonly<Partial<Record<Hu, number>>> = {
  [Hu.HU_QING_YI_SE]: 3,
  [Hu.HU_YI_TIAO_LONG]: 3,
  [Hu.HU_QI_DUI]: 3,
  [Hu.HU_HAO_HUA_QI_DUI]: 6,
  [Hu.HU_SHUANG_HAO_HUA_QI_DUI]: 9,
  [Hu.HU_SAN_HAO_HUA_QI_DUI]: 12,
  [Hu.HU_SHI_SAN_YAO]: 9,
};

function tuidaohu(params: MahjongParams): Stakes {
  const is = (key: string) => isTicked(params, key);
  return {
    ...PLAIN,
    win(types, isDrawn) {
      const times = types.reduce<number>((sum, type) => sum + (TUIDAOHU[type] ?? 0), 0);
      return (isDrawn ? 2 : 1) * (times || 1) * (times > 0 && isDrawn && is("zimo_double") ? 2 : 1);
    },
    severalWin: is("yipaoduoxiang") || is("yi_pao_duo_xiang"),
    bankerGoesRound: is("lun_zhuang"),
    gangsOutlast: is("suan_gang_fen"),
    streak: Number(is("lian_zhuang")),
    base: option(params, "points_beishu", 1),
  };
}

/** By the server's sub type of the room. */
const VARIANTS: Readonly<Record<number, (params: MahjongParams) => Stakes>> = {
  1: zhuanzhuan,
  10: tuidaohu,
  30: hongzhong,
  97: tuidaohu,
  99: tuidaohu,
  301: hongzhongFull,
  793: changsha,
  794: changsha,
};

export function stakesOf(subType: number, params: MahjongParams = {}): Stakes {
  const variant = VARIANTS[subType];
  if (!variant) throw new RangeError(`no stakes for mahjong sub type ${subType}`);
  return variant(params);
}
