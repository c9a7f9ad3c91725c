/**
 * The poker card code that every poker game speaks: one integer per card, the face in the low four bits
 * (1 ace, 2 to 10, 11 jack, 12 queen, 13 king), the suit in the high four.
 *
 * Which card beats which differs from game to game (aces, twos and jokers most of all), so ranks are not
 * decided here: a game brings its own {@link RankOf} and hands it to the counting functions below.
 */

/** Suit bits of a card code. */
export const Suit = { diamonds: 0x00, clubs: 0x10, hearts: 0x20, spades: 0x30, joker: 0x40 } as const;

export const SMALL_JOKER = 0x4e;
export const BIG_JOKER = 0x4f;

/** A game's own order: the rank of a card; equal ranks count as the same value. */
export type RankOf = (card: number) => number;

/** The face of a card, 1 to 15. Bits above the low byte are markers and do not belong to the card. */
export const faceOf = (card: number): number => card & 0x0f;

export const suitOf = (card: number): number => card & 0xf0;

/** From the lowest suit bits on. */
export const SUIT_NAMES = ["方块", "梅花", "红桃", "黑桃"] as const;
/** From the ace on. */
export const FACE_NAMES = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"] as const;

/** What players call a card that is no joker: 黑桃A. */
export const cardWords = (card: number): string =>
  `${SUIT_NAMES[suitOf(card) >> 4]}${FACE_NAMES[faceOf(card) - 1]}`;

/** The points in some cards: 5 for a 5, 10 for a 10 or a king; 100 in a whole pack. */
export const pointsOf = (cards: readonly number[]): number =>
  cards.reduce((sum, card) => sum + ({ 5: 5, 10: 10, 13: 10 }[faceOf(card)] ?? 0), 0);

/** The cards of one pack without jokers, suit by suit from the ace to the king. */
export function pack52(): number[] {
  return [0x00, 0x10, 0x20, 0x30].flatMap((suit) => Array.from({ length: 13 }, (_, i) => suit + i + 1));
}

/** The cards by rank. Ranks come in ascending order, the cards of a rank in the order of the hand. */
export function groupByRank(cards: readonly number[], rankOf: RankOf): Map<number, number[]> {
  const groups = new Map<number, number[]>();
  for (const rank of [...new Set(cards.map(rankOf))].sort((a, b) => a - b)) groups.set(rank, []);
  for (const card of cards) groups.get(rankOf(card))!.push(card);
  return groups;
}

/** The longest run of consecutive numbers among `ranks` (any order, repeats ignored); of equal ones the highest. */
export function longestRun(ranks: Iterable<number>): number[] {
  let best: number[] = [];
  let run: number[] = [];
  for (const rank of [...new Set(ranks)].sort((a, b) => a - b)) {
    run = run.at(-1) === rank - 1 ? [...run, rank] : [rank];
    if (run.length >= best.length) best = run;
  }
  return best;
}

/** Every run of exactly `length` consecutive numbers among `ranks`, lowest first; overlapping ones too. */
export function runsOfLength(ranks: Iterable<number>, length: number): number[][] {
  const present = new Set(ranks);
  return [...present]
    .sort((a, b) => a - b)
    .map((low) => Array.from({ length }, (_, i) => low + i))
    .filter((run) => run.every((rank) => present.has(rank)));
}

/** True when `ranks` are consecutive, each exactly once, in any order. */
export const isRun = (ranks: readonly number[]): boolean =>
  ranks.length > 0 && longestRun(ranks).length === ranks.length;

/** A new list, highest rank first; within a rank spades, hearts, clubs, diamonds. */
export function sortByRank(cards: readonly number[], rankOf: RankOf): number[] {
  return [...cards].sort((a, b) => rankOf(b) - rankOf(a) || suitOf(b) - suitOf(a) || b - a);
}
