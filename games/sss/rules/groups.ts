import { sortByRank } from "../../shared/poker/cards";
import { rankOf, readRow, SSSLogicType, type SSSOrder } from "./rows";

/** A row as messages carry it. A hand arranged is three of them: back and middle row (5 cards), front row (3). */
export interface SSSCardGroup {
  cards: number[];
  cardsType: SSSLogicType;
}

/** Places of the rows in an arrangement. */
export const Place = { back: 0, middle: 1, front: 2 } as const;
export type RowPlace = (typeof Place)[keyof typeof Place];

/** How many cards the back, the middle and the front row hold. */
export const ROW_SIZES = [5, 5, 3] as const;

/** True for a hand that scores as a whole: its back row carries the kind of the special hand. */
export const isSpecial = (groups: readonly SSSCardGroup[]): boolean =>
  (groups[Place.back]?.cardsType ?? 0) >= SSSLogicType.SAN_TONG_HUA;

/** The record of a row: its cards highest first, with their kind. */
export const groupOf = (cards: readonly number[], order?: SSSOrder): SSSCardGroup => ({
  cards: sortByRank(cards, rankOf),
  cardsType: readRow(cards, order).kind,
});

/** A row's cards as they are shown: groups before single cards, high before low; those of a special hand from low to high. */
export function inDisplayOrder(
  { cards, cardsType }: SSSCardGroup,
  special = cardsType >= SSSLogicType.SAN_TONG_HUA,
): number[] {
  if (special) return [...cards].sort((a, b) => rankOf(a) - rankOf(b));
  const sameAs = (card: number) => cards.filter((other) => rankOf(other) === rankOf(card)).length;
  return [...cards].sort((a, b) => sameAs(b) - sameAs(a) || rankOf(b) - rankOf(a));
}
