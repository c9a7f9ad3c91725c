/** The rules that a room of the Paohuzi and WHZ games plays by, read from its rule parameters. */
import { CardGroupType } from "../../shared/zipai/codes";
import { groupXi } from "../../shared/zipai/groups";
import type { ZipaiRules } from "../../shared/zipai/seat";
import { shapesOf } from "../../shared/zipai/split";

/** The parameters of a room that decide what a hu is. */
export interface PaohuziParams {
  /** Hu-xi that a hu needs. */
  readonly qi_hu_huxi?: number;
  /** 1: 1-5-10 counts as 1-2-3 does. */
  readonly can_1510?: number;
  /** 1: a hu without any hu-xi counts too. */
  readonly is_piao_hu?: number;
}

/** The parameters of a WHZ room that decide what a hu is. */
export interface WhzParams {
  /** Hu-xi that a hu needs. */
  readonly min_hu_xi?: number;
}

const DEFAULT_XI = 15;
const PIAO_HU_XI = 30;
const DEFAULT_WHZ_XI = 6;

const T = CardGroupType;

/** The rules of a room of the PaoHZ scene. */
export function paohuziRules({ qi_hu_huxi, can_1510, is_piao_hu }: PaohuziParams): ZipaiRules {
  return {
    minXi: qi_hu_huxi ?? DEFAULT_XI,
    flatXi: is_piao_hu === 1 ? PIAO_HU_XI : undefined,
    keepsTriples: true,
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

/** The rules of a room of the WHZ scene: every group that counts is worth one, and no group mixes the cases. */
export function whzRules({ min_hu_xi }: WhzParams): ZipaiRules {
  return {
    minXi: min_hu_xi ?? DEFAULT_WHZ_XI,
    keepsTriples: false,
    shapes: shapesOf("pair", "half 2710", "triple", "run", "2710"),
    xi: (typ) => (typ === T.T_JU || typ === T.T_JU123 ? 0 : 1),
  };
}
