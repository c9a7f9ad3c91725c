/**
 * Ranks and patterns of the shedding games that are dealt from three packs or more, where a hand holds the same
 * card several times. Such equal cards make the strongest sets: 筒子 (tongzi), 喜 (xi) and 地炸 (dizha).
 */
import { faceOf, groupByRank, Suit, suitOf } from "../cards";

/** The highest rank that a line may reach; twos and jokers join none. */
export const ACE = 14;
export const TWO = 15;

/** The rank of a card: 3 lowest, then up to the king (13), ace, two, and the two jokers, whichever codes they have. */
export function rankOf(card: number): number {
  const face = faceOf(card);
  if (suitOf(card) === Suit.joker) return TWO + (face % 13);
  return face === 1 || face === 2 ? face + 13 : face;
}

/** A new list, lowest rank first; within a rank by suit, so that equal cards stand together. */
export const ordered = (cards: readonly number[]): number[] =>
  [...cards].sort((a, b) => rankOf(a) - rankOf(b) || a - b);

/** The cards by code: each entry holds one card as often as the hand does. */
export const equalCards = (cards: readonly number[]): number[][] => [
  ...groupByRank(cards, (card) => card).values(),
];

export const isOneRank = (cards: readonly number[]): boolean =>
  cards.every((card) => rankOf(card) === rankOf(cards[0]!));

const isOneCard = (cards: readonly number[]): boolean => cards.every((card) => card === cards[0]);

export const isSingle = (cards: readonly number[]): boolean => cards.length === 1;
export const isDouble = (cards: readonly number[]): boolean => cards.length === 2 && isOneRank(cards);
/** Three of a rank, but not three times the same card: that is a tongzi. */
export const isThree = (cards: readonly number[]): boolean =>
  cards.length === 3 && isOneRank(cards) && !isOneCard(cards);
export const isBomb = (cards: readonly number[]): boolean => cards.length >= 4 && isOneRank(cards);
export const isTongZi = (cards: readonly number[]): boolean => cards.length === 3 && isOneCard(cards);
export const isXi = (cards: readonly number[]): boolean => cards.length === 4 && isOneCard(cards);

/** Four different cards, each exactly twice. */
export const isFourPairs = (cards: readonly number[]): boolean =>
  cards.length === 8 && equalCards(cards).every((same) => same.length === 2);

/**
 * True when `cards`, cut into sets of `size` in the order given, are at least two sets that pass `isSet` and whose
 * first cards pass `isLine`. No set may lie above the ace.
 */
export function isLineOfSets(
  cards: readonly number[],
  size: number,
  isSet: (cards: readonly number[]) => boolean,
  isLine: (cards: readonly number[]) => boolean,
): boolean {
  if (cards.length < 2 * size || cards.length % size > 0) return false;
  const firsts = cards.filter((_, i) => i % size === 0);
  return (
    firsts.every((first, i) => rankOf(first) <= ACE && isSet(cards.slice(i * size, (i + 1) * size))) &&
    isLine(firsts)
  );
}
