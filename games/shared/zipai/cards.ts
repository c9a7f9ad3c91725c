/**
 * The zipai card code: the number 1 to 10 in the low four bits, the case in the high four (0 small, 16 big).
 * A deck holds four copies of each of the twenty cards.
 */

/** Case bits of a small card. */
export const SMALL = 0;
/** Case bits of a big card. */
export const BIG = 16;
/** Stands where no card is meant; draws as a card back. */
export const INVALID_CARD = 255;

const NUMBERS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] as const;

/** The twenty cards, small ones first. */
export const POKER_SET: readonly number[] = [...NUMBERS, ...NUMBERS.map((n) => BIG + n)];

/** The number of a card, 1 to 10. */
export const numberOf = (card: number): number => card & 15;
/** {@link SMALL} or {@link BIG}. */
export const caseOf = (card: number): number => card & 240;
/** The red numbers are 2, 7 and 10. */
export const isRed = (card: number): boolean => [2, 7, 10].includes(numberOf(card));
/** The card of the same number in the other case. */
export const otherCase = (card: number): number => card ^ BIG;

/** The 80 cards of a deck. */
export const deck = (): number[] => POKER_SET.flatMap((card) => [card, card, card, card]);

/** Copies of each card, indexed by its code. */
export type Counts = number[];

/** Counts `cards`; codes that no card has are left out. */
export function countCards(cards: readonly number[]): Counts {
  const counts: Counts = new Array(BIG + 11).fill(0);
  for (const card of cards) if (POKER_SET.includes(card)) counts[card]!++;
  return counts;
}

/** True when all cards are the same one. */
export const allEqual = (cards: readonly number[]): boolean => cards.every((card) => card === cards[0]);
