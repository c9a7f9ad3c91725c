/** The rules that a room of the Paohuzi and WHZ games plays by, read from its rule parameters. */
import { CardGroupType, OperationType } from "../../shared/zipai/codes";
import { groupXi } from "../../shared/zipai/groups";
import type { ZipaiRules } from "../../shared/zipai/seat";
import { shapesOf } from "../../shared/zipai/split";

/** The parameters of a room that decide what a hu is. The first three come from PaoHZ rooms, the others from WHZ rooms. */
export interface PaohuziParams {
  /** Hu-xi that a hu needs. */
  readonly qi_hu_huxi?: number;
  /** 1: 1-5-10 counts as 1-2-3 does. */
  readonly can_1510?: number;
  /** 1: a hu without any hu-xi counts too. */
  readonly is_piao_hu?: number;
  /** Hu-xi that a hu needs. */
  readonly min_hu_xi?: number;
  /** 1: 六硬息, a hu needs 6 hu-xi whatever `min_hu_xi` says, and four dealt cards are a zha. */
  readonly has_zha?: number;
  /** 1: a hu in which nothing counts but the eye is one too. */
  readonly has_wu_xi_ping?: number;
}

/** Hu-xi that a hu needs in rooms that do not say, by the server's sub type; in all other games 15. */
const USUAL_XI: Readonly<Record<number, number>> = {
  2: 6, // 衡阳六胡抢
  9: 6, // 益阳歪胡子
  10: 10, // 邵阳剥皮
  11: 10, // 衡阳十胡卡
  16: 9, // 郴州字牌
  17: 9, // 耒阳字牌
  18: 5, // 沅江鬼胡子
  21: 10, // 衡山十胡卡
};
const DEFAULT_XI = 15;
const PIAO_HU_XI = 30;
/** 毛胡 in 郴州 and 无胡 in 耒阳: there a hand without any hu-xi always wins, for so many times what a hu needs. */
const ALWAYS_FLAT: readonly number[] = [16, 17];
const FLAT_TIMES = 2;
/** Where four dealt equal cards are a long, which is paid at once. */
const WITH_LONG: readonly number[] = [17];

const T = CardGroupType;

/** 益阳歪胡子: what a player has drawn counts most. Runs other than 2-7-10 count nothing. */
const YIYANG: Partial<Record<CardGroupType, number>> = {
  [T.T_DUI]: 1,
  [T.T_JU2710]: 1,
  [T.T_PENG]: 1,
  [T.T_CAN]: 1,
  [T.T_WEI]: 3,
  [T.T_CHOU_WEI]: 3,
  [T.T_PAO]: 4,
  [T.T_TI]: 5,
};
/** The games of the WHZ scene, by what a group counts. 沅江鬼胡子 counts groups, whatever they are. */
const WHZ: Readonly<Record<number, (typ: CardGroupType) => number>> = {
  9: (typ) => YIYANG[typ] ?? 0,
  18: (typ) => Number(typ !== T.T_JU && typ !== T.T_JU123),
};

/** The rules of a room, by its server sub type. */
export function paohuziRules(subType: number, params: PaohuziParams = {}): ZipaiRules {
  const usual = USUAL_XI[subType] ?? DEFAULT_XI;
  const xi = WHZ[subType];
  return xi ? whzRules(usual, xi, params) : phzRules(subType, usual, params);
}

function phzRules(
  subType: number,
  usual: number,
  { qi_hu_huxi: minXi = usual, can_1510, is_piao_hu }: PaohuziParams,
): ZipaiRules {
  const piaoHu = is_piao_hu === 1 ? PIAO_HU_XI : undefined;
  return {
    minXi,
    flatXi: ALWAYS_FLAT.includes(subType) ? FLAT_TIMES * minXi : piaoHu,
    keepsTriples: true,
    ...(WITH_LONG.includes(subType) && { dealtFour: OperationType.WIK_LONG }),
    shapes: shapesOf(
      "pair",
      "triple",
      "run",
      "mixed",
      "2710",
      ...(can_1510 === 1 ? (["1510"] as const) : []),
    ),
    // A wei is worth the same whether or not the seat has let a peng of the card go by.
    xi: (typ, first) => groupXi(typ === T.T_CHOU_WEI ? T.T_WEI : typ, first),
  };
}

/** No group mixes the cases. */
function whzRules(
  usual: number,
  xi: ZipaiRules["xi"],
  { min_hu_xi, has_zha, has_wu_xi_ping }: PaohuziParams,
): ZipaiRules {
  const minXi = has_zha === 1 ? 6 : (min_hu_xi ?? usual);
  return {
    minXi,
    flatXi: has_wu_xi_ping === 1 ? minXi : undefined,
    keepsTriples: false,
    ...(has_zha === 1 && { dealtFour: OperationType.WIK_ZHA }),
    shapes: shapesOf("pair", "half 2710", "triple", "run", "2710"),
    xi,
  };
}
