import { rankOf } from "./rows";

/** Cards written as "A♠ 10♥ K♦", for tests. */
export const cardsOf = (text: string): number[] =>
  text
    .split(" ")
    .filter(Boolean)
    .map(
      (card) =>
        "♦♣♥♠".indexOf(card.at(-1)!) * 16 +
        "A 2 3 4 5 6 7 8 9 10 J Q K".split(" ").indexOf(card.slice(0, -1)) +
        1,
    );

/** The ranks of cards as one text, "AKQJT". */
export const ranksOf = (cards: readonly number[]): string =>
  cards.map((card) => "  23456789TJQKA"[rankOf(card)]).join("");
