import { faceOf, suitOf } from "../../shared/poker/cards";

/** Kinds of a row (1 to 11) and of a special hand of thirteen cards (12 to 24), as the messages carry them. */
export enum SSSLogicType {
  ERROR = 0,
  WU_LONG = 1,
  DOUBLE = 2,
  TWO_PAIRS = 3,
  /** Three of a kind in the front row, as it is shown; a row itself is a `THREE`. */
  CHONG_SAN = 4,
  THREE = 5,
  SHUN = 6,
  TONG_HUA = 7,
  HU_LU = 8,
  TIE_ZHI = 9,
  TONG_HUA_SHUN = 10,
  WU_TONG = 11,
  SAN_TONG_HUA = 12,
  SAN_SHUN_ZI = 13,
  LIU_DUI_BAN = 14,
  WU_DUI_CHONG_SAN = 15,
  SI_TAO_CHONG_SAN = 16,
  COU_YI_SE = 17,
  QUAN_XIAO = 18,
  QUAN_DA = 19,
  SAN_FEN_TIAN_XIA = 20,
  SAN_TONG_HUA_SHUN = 21,
  SHI_ER_HUANG_ZU = 22,
  YI_TIAO_LONG = 23,
  QING_LONG = 24,
}

/** What a room's options change about the order of rows. */
export interface SSSOrder {
  /** A-5最小: A-2-3-4-5 is the lowest straight, not the second highest. */
  a5Smallest?: boolean;
}

/** A row as the rules see it. */
export interface Row {
  kind: SSSLogicType;
  /** The higher of two rows wins, whatever their kinds and sizes; equal rows draw. */
  strength: number;
}

const ACE = 14;

/** The order of the cards: two lowest, king, ace 14. */
export const rankOf = (card: number): number => (faceOf(card) === 1 ? ACE : faceOf(card));

export const isFlush = (cards: readonly number[]): boolean =>
  cards.every((card) => suitOf(card) === suitOf(cards[0]!));

/**
 * The place of a straight among the straights: its highest card, with 15 for the one up to the ace and 14 for the
 * one that starts with it. 0 for cards that are no straight.
 */
export function straightTop(cards: readonly number[], { a5Smallest }: SSSOrder = {}): number {
  const values = cards.map(rankOf);
  if (new Set(values).size < values.length) return 0;
  const size = cards.length;
  const low = Math.min(...values);
  if (Math.max(...values) - low < size) return low + size > ACE ? 15 : low + size - 1;
  const startsWithAce = values.every((value) => value === ACE || value <= size);
  return startsWithAce ? (a5Smallest ? 1 : 14) : 0;
}

/** Values with how many cards of them there are, the largest groups first, then the highest values. */
function groupsOf(cards: readonly number[]): [value: number, count: number][] {
  const counts = new Map<number, number>();
  for (const card of cards) counts.set(rankOf(card), (counts.get(rankOf(card)) ?? 0) + 1);
  return [...counts].sort((a, b) => b[1] - a[1] || b[0] - a[0]);
}

/** Puts a row in the order of all rows. The digits decide between rows of one kind, the first one first. */
const row = (kind: SSSLogicType, digits: readonly number[], several = 0): Row => ({
  kind,
  strength: [0, 1, 2, 3, 4].reduce((sum, i) => sum * 16 + (digits[i] ?? 0), kind * 16 + several),
});

/** Reads three or five cards as a row; anything else is an `ERROR`. */
export function readRow(cards: readonly number[], order?: SSSOrder): Row {
  const groups = groupsOf(cards);
  const [first, second] = groups;
  if ((cards.length !== 3 && cards.length !== 5) || !first) return { kind: SSSLogicType.ERROR, strength: 0 };
  const values = groups.map(([value]) => value);
  const most = first[1];

  if (cards.length === 5) {
    const flush = isFlush(cards);
    const top = straightTop(cards, order);
    if (most === 5) return row(SSSLogicType.WU_TONG, [first[0]]);
    if (flush && top) return row(SSSLogicType.TONG_HUA_SHUN, [top]);
    if (most === 4) return row(SSSLogicType.TIE_ZHI, [first[0]]);
    if (most === 3 && second?.[1] === 2) return row(SSSLogicType.HU_LU, [first[0]]);
    // With more than one pack a flush may hold pairs, and the one with more of them wins.
    if (flush) return row(SSSLogicType.TONG_HUA, values, 5 - groups.length);
    if (top) return row(SSSLogicType.SHUN, [top]);
  }
  if (most === 3) return row(SSSLogicType.THREE, [first[0]]);
  if (second?.[1] === 2) return row(SSSLogicType.TWO_PAIRS, values);
  return row(most === 2 ? SSSLogicType.DOUBLE : SSSLogicType.WU_LONG, values);
}
