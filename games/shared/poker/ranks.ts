import { faceOf, groupByRank, Suit, suitOf } from "./cards";

/** The highest rank that most runs may reach. */
export const ACE = 14;
export const TWO = 15;

/**
 * The rank of a card in the games in which one gets rid of them: 3 lowest, then up to the king (13), ace, two, and the two
 * jokers, whichever codes they have.
 */
export function rankOf(card: number): number {
  const face = faceOf(card);
  if (suitOf(card) === Suit.joker) return TWO + (face % 13);
  return face === 1 || face === 2 ? face + 13 : face;
}

/** A new list, lowest rank first; within a rank by suit, so that equal cards stand together. */
export const ordered = (cards: readonly number[]): number[] =>
  [...cards].sort((a, b) => rankOf(a) - rankOf(b) || a - b);

/** The cards by code, where there are several packs: each entry holds one card as often as the hand does. */
export const equalCards = (cards: readonly number[]): number[][] => [
  ...groupByRank(cards, (card) => card).values(),
];
