import { cardWords, faceOf, suitOf } from "../../shared/poker/cards";
import { coinPairs, type Reveals, revealsOf } from "./comparison";
import { inDisplayOrder, type SSSCardGroup } from "./groups";
import { typeScore } from "./special";

/** The rules as the table and its hand views ask for them. */
export class SSSLogic {
  /** What a special hand scores against every opponent, by its kind. */
  readonly typeScore = typeScore;

  /** The number on a card's face, 14 for an ace. */
  getCardValues(card: number): number {
    return faceOf(card) === 1 ? 14 : faceOf(card);
  }

  /** 0 diamonds, 1 clubs, 2 hearts, 3 spades, 4 jokers. */
  getSuit(card: number): number {
    return suitOf(card) >> 4;
  }

  /** The name of a card, such as "黑桃A". */
  cardNumToString(card: number): string {
    return cardWords(card);
  }

  /** The cards of a row in the order in which they are shown. */
  setTypeToCard(row: SSSCardGroup): number[] {
    return inDisplayOrder(row);
  }

  /** All rows of a comparison in the order in which they are revealed. */
  getGroupLis(entries: Parameters<typeof revealsOf>[0]): Reveals {
    return revealsOf(entries);
  }

  /** Who pays whom: pairs of a winner and a loser. */
  setFlyPlayer<T>(winners: readonly T[], losers: readonly T[]): [T, T][] {
    return coinPairs(winners, losers);
  }
}
