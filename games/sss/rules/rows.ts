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

// Whoever arranges a hand reads thousands of rows, so they are read without lists: sets of values have a bit for each.

const highest = (values: number): number => 31 - Math.clz32(values);
const lowest = (values: number): number => highest(values & -values);

/** The place among the straights of as many cards as there are values; 0 for no straight. */
function topOf(values: number, size: number, { a5Smallest }: SSSOrder = {}): number {
  const low = lowest(values);
  if (highest(values) - low < size) return low + size > ACE ? 15 : low + size - 1;
  const startsWithAce = highest(values & ~(1 << ACE)) <= size;
  return startsWithAce ? (a5Smallest ? 1 : 14) : 0;
}

/**
 * The place of a straight among the straights: its highest card, with 15 for the one up to the ace and 14 for the
 * one that starts with it. 0 for cards that are no straight.
 */
export function straightTop(cards: readonly number[], order?: SSSOrder): number {
  let values = 0;
  for (const card of cards) {
    const value = 1 << rankOf(card);
    if (values & value) return 0;
    values |= value;
  }
  return topOf(values, cards.length, order);
}

/** Puts a row in the order of all rows. Up to five digits decide between rows of one kind, the first one first. */
function row(kind: SSSLogicType, digits: number, several = 0): Row {
  let aligned = digits;
  while (aligned < 0x1_0000) aligned *= 16;
  return { kind, strength: (kind * 16 + several) * 0x10_0000 + aligned };
}

/** Adds the values to the digits, the highest one first. */
function add(digits: number, values: number): number {
  let all = digits;
  for (let left = values; left; left ^= 1 << highest(left)) all = all * 16 + highest(left);
  return all;
}

/** Reads three or five cards as a row; anything else is an `ERROR`. */
export function readRow(cards: readonly number[], order?: SSSOrder): Row {
  const size = cards.length;
  if (size !== 3 && size !== 5) return { kind: SSSLogicType.ERROR, strength: 0 };
  // The values that are there at least once, twice, and so on.
  let [one, two, three, four, five] = [0, 0, 0, 0, 0];
  for (const card of cards) {
    const value = 1 << rankOf(card);
    five |= four & value;
    four |= three & value;
    three |= two & value;
    two |= one & value;
    one |= value;
  }
  const pairs = two & ~three;
  const twoPairs = (pairs & (pairs - 1)) > 0;
  // The largest groups come first.
  const all = () => add(add(add(0, three), pairs), one & ~two);

  if (size === 5) {
    const flush = isFlush(cards);
    const top = two ? 0 : topOf(one, size, order);
    if (five) return row(SSSLogicType.WU_TONG, highest(five));
    if (flush && top) return row(SSSLogicType.TONG_HUA_SHUN, top);
    if (four) return row(SSSLogicType.TIE_ZHI, highest(four));
    if (three && pairs) return row(SSSLogicType.HU_LU, highest(three));
    // With more than one pack a flush may hold pairs, and the one with more of them wins.
    if (flush) return row(SSSLogicType.TONG_HUA, all(), three || twoPairs ? 2 : Number(pairs > 0));
    if (top) return row(SSSLogicType.SHUN, top);
  }
  if (three) return row(SSSLogicType.THREE, highest(three));
  if (twoPairs) return row(SSSLogicType.TWO_PAIRS, all());
  return row(two ? SSSLogicType.DOUBLE : SSSLogicType.WU_LONG, all());
}
