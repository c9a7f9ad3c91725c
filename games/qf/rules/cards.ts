import { faceOf, groupByRank, type RankOf, Suit, suitOf } from "../../shared/poker/cards";

export const ACE = 14;
export const TWO = 15;

/** The rank of a card, as the server counts it too: 3 to 13, ace 14, two 15, small joker 16, big joker 17. */
export const rankOf: RankOf = (card) => {
  const face = faceOf(card);
  if (suitOf(card) === Suit.joker) return face + 2;
  return face < 3 ? face + 13 : face;
};

/** The suits from the bottom of a column to its top: diamonds, hearts, clubs, spades. */
const COLUMN_SUITS: readonly number[] = [Suit.diamonds, Suit.hearts, Suit.clubs, Suit.spades];

/** A hand in columns of one face: the fullest first, of equal ones the highest. */
export function groupData(cards: readonly number[]): number[][] {
  return [...groupByRank(cards, faceOf).values()]
    .sort((a, b) => b.length - a.length || rankOf(b[0]!) - rankOf(a[0]!))
    .map((column) =>
      column.sort((a, b) => COLUMN_SUITS.indexOf(suitOf(a)) - COLUMN_SUITS.indexOf(suitOf(b))),
    );
}

/** A play of threes as it is shown: the triples from `rank` upward first, then what rides along, both rising. */
export function threeTwoSort(cards: readonly number[], rank: number): number[] {
  const inBody = (card: number) => rankOf(card) >= rank && rankOf(card) < rank + cards.length / 5;
  return [...cards].sort(
    (a, b) => Number(inBody(b)) - Number(inBody(a)) || rankOf(a) - rankOf(b) || suitOf(a) - suitOf(b),
  );
}
