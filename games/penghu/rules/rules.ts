/** Penghu: what completes a hand, what it is called and what it pays. */
import { countCards, POKER_SET } from "../../shared/zipai/cards";
import { CardGroupType, dahuType } from "../../shared/zipai/codes";
import { isSameCard, type ZipaiCardGroup } from "../../shared/zipai/groups";
import { arrangements, type Hu } from "../../shared/zipai/hu";
import type { OfferedCard, ZipaiRules, ZipaiSeat } from "../../shared/zipai/seat";
import { shapesOf } from "../../shared/zipai/split";

const T = CardGroupType;

/** What a call pays when the seat then has up to two, three (san da), or four and more (si qing) equal-card groups. */
const CALL_POINTS: Partial<Record<CardGroupType, readonly [plain: number, sanDa: number, siQing: number]>> = {
  [T.T_PENG]: [1, 4, 8],
  [T.T_WEI]: [2, 6, 10],
  [T.T_CHOU_WEI]: [2, 6, 10],
  [T.T_CAN]: [2, 6, 10],
  [T.T_PAO]: [3, 3, 3],
  [T.T_TI]: [4, 4, 4],
};

/** Added to a si qing in rooms where it is dear. */
const DEAR_SI_QING = 2;
/** What a hu pays on top of the call that completes it. */
const HU_POINTS = 2;
/** What the rare hands pay, whatever completes them. */
const RARE_POINTS = { tianHu: 10, shuangLong: 10, qiDui: 10, wuFu: 20 };
/** Added to the hu of a seat that showed a hand without a pair at the start. */
const WU_DUI_POINTS = 6;

/** What a hu is called after the group that completes it, by the same three steps as the points. */
const HU_TYPES: Partial<Record<CardGroupType, readonly [dahuType, dahuType, dahuType]>> = {
  [T.T_PENG]: [dahuType.HU_PENG_HU, dahuType.HU_SAN_DA, dahuType.HU_SI_QING],
  [T.T_WEI]: [dahuType.HU_SAO_HU, dahuType.HU_SAO_SAN_DA, dahuType.HU_SAO_SI_QING],
  [T.T_PAO]: [dahuType.HU_PAO_HU, dahuType.HU_PAO_HU, dahuType.HU_PAO_HU],
  [T.T_TI]: [dahuType.HU_TI_LONG_LIANG_HU, dahuType.HU_TI_LONG_LIANG_HU, dahuType.HU_TI_LONG_LIANG_HU],
};

/** The rules of play; the hu-xi of a hand is the number of its groups of equal cards. */
export const PENGHU_RULES: ZipaiRules = {
  minXi: 0,
  keepsTriples: true,
  opensTriples: true,
  shapes: shapesOf("pair", "triple", "run", "mixed", "2710"),
  xi: (typ) => (typ in CALL_POINTS ? 1 : 0),
};

/** The parameters of a room, and what the seat has declared, as far as they decide what a hu pays. */
export interface PenghuTerms {
  /** A si qing pays more. */
  readonly dearSiQing?: boolean;
  /** 1: seven pairs may hold no three equal cards. */
  readonly qidui_can?: number;
  /** The seat showed its hand without a pair. */
  readonly wuDui?: boolean;
  /** The seat has reported that it plays for five groups of equal cards. */
  readonly wuFu?: boolean;
}

/** A complete hand with its name; `xi` is what it pays, the part of a dealt hand without a pair included. */
export interface PenghuHu extends Hu {
  hu_type: dahuType;
  wuDui: number;
}

/** Which of the three names and prices a group has, by how many of equal cards there are. */
export const stepOf = (equalGroups: number) => Math.min(Math.max(equalGroups - 2, 0), 2) as 0 | 1 | 2;

/** The groups of three or four equal cards among the melds; a seat that has four may report the fifth. */
export const equalMelds = (melds: readonly ZipaiCardGroup[]): number => melds.filter(isSameCard).length;

/** What a group of this type pays as one of so many of equal cards. */
function groupPoints(typ: CardGroupType, equalGroups: number, { dearSiQing }: PenghuTerms): number {
  const points = CALL_POINTS[typ];
  if (!points) return 0;
  const step = stepOf(equalGroups);
  return points[step] + (dearSiQing && step === 2 && points[2] > points[1] ? DEAR_SI_QING : 0);
}

/** What a call pays that has just laid down a meld of this type; `melds` includes it. */
export const callPoints = (
  typ: CardGroupType,
  melds: readonly ZipaiCardGroup[],
  terms: PenghuTerms = {},
): number => groupPoints(typ, equalMelds(melds), terms);

/** Seven pairs in the hand and in what was laid down of it at the start; the fifteenth card is free. */
function sevenPairs(seat: ZipaiSeat, terms: PenghuTerms, won?: OfferedCard): Hu | undefined {
  const { hand, melds } = seat;
  if (melds.some(({ typ }) => typ !== T.T_CAN && typ !== T.T_TI)) return undefined;
  const closed = countCards(won ? [...hand, won.card] : hand);
  const all = [...closed];
  for (const card of melds.flatMap(({ cards }) => cards)) all[card]!++;
  if (terms.qidui_can === 1 && all.some((copies) => copies > 2)) return undefined;
  if (all.reduce((pairs, copies) => pairs + Math.floor(copies / 2), 0) < 7) return undefined;
  const groups = POKER_SET.filter((card) => closed[card]).map((card) => ({
    typ: T.T_DUI,
    cards: new Array<number>(closed[card]!).fill(card),
  }));
  return { xi: RARE_POINTS.qiDui, melds, groups };
}

/** The seat's best-paid hu with the card on offer (none: with the cards it was dealt), or nothing. */
export function findPenghuHu(seat: ZipaiSeat, terms: PenghuTerms, won?: OfferedCard): PenghuHu | undefined {
  const found: Omit<PenghuHu, "wuDui">[] = [];
  for (const way of arrangements(seat, PENGHU_RULES, won)) {
    const add = (hu_type: dahuType, xi: number) => found.push({ ...way, hu_type, xi });
    const { made, xi: equalGroups } = way;
    if (made) add(HU_TYPES[made]![stepOf(equalGroups)], HU_POINTS + groupPoints(made, equalGroups, terms));
    else add(dahuType.HU_PING_HU, HU_POINTS);
    if (!won) add(dahuType.hu_tianhu, RARE_POINTS.tianHu);
    if ([...way.melds, ...way.groups].filter(({ cards }) => cards.length === 4).length >= 2)
      add(dahuType.HU_SHUANG_LONG, RARE_POINTS.shuangLong);
    if (terms.wuFu && equalGroups >= 5) add(dahuType.HU_WU_FU, RARE_POINTS.wuFu);
  }
  const pairs = sevenPairs(seat, terms, won);
  if (pairs) found.push({ ...pairs, hu_type: dahuType.HU_QI_DUI });
  const best = found.sort((a, b) => b.xi - a.xi)[0];
  const wuDui = terms.wuDui ? WU_DUI_POINTS : 0;
  return best && { ...best, wuDui, xi: best.xi + wuDui };
}

/** A hu on the first card after the deal has a name of its own, and pays no less than one with the dealt cards. */
export function firstCardHu(hu: PenghuHu): PenghuHu {
  const hu_type =
    hu.made === T.T_PENG
      ? dahuType.HU_PENG_DI_HU
      : hu.made === T.T_PAO
        ? dahuType.HU_PAO_DI_HU
        : dahuType.hu_dihu;
  const least = RARE_POINTS.tianHu + hu.wuDui;
  return hu.xi > least ? hu : { ...hu, hu_type, xi: least };
}
