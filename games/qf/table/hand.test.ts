/*
 * Checks how `columnsOf` groups and orders a hand.
 */
import { expect, it } from "vitest";
import { cardsOf } from "#games/shared/poker/notation";
import { columnsOf } from "./hand";

// With columns of one card each, only the rank decides, jokers first.
it.each([
  ["♠5 ♥5 ♦5 ♣5 ♥K ♠K ♦3", ["♠5 ♥5 ♣5 ♦5", "♠K ♥K", "♦3"]],
  ["♠3 ♠A ♠2 joker JOKER", ["JOKER", "joker", "♠2", "♠A", "♠3"]],
])("puts the hand %s into columns, the fullest first", (cards, columns) =>
  expect(columnsOf(cardsOf(cards)).map((column) => column.cards)).toEqual(columns.map(cardsOf)),
);
