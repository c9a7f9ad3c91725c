/*
 * Plays whole touches on a hand in columns and compares the cards that end up chosen. `touch` runs
 * start, moves and end in the order that the selection functions need, and each touch goes on from
 * the selection that the one before it left.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import {
  chooseCards,
  chosenCards,
  groupData,
  type Selection,
  selectionOf,
  touchEnd,
  touchMove,
  touchStart,
} from "./selection";

/** Its columns: nines (cards 0 to 3), fives (4 to 7), kings (8 and 9), queen (10), three (11). */
const hand = groupData(cardsOf("♦5 ♥5 ♣5 ♠5 ♦9 ♥9 ♣9 ♠9 ♥K ♠K ♦Q ♦3"));
const NINES = "♦9 ♥9 ♣9 ♠9";
const FIVES = "♦5 ♥5 ♣5 ♠5";

/** One touch: where it begins, the cards that it slides over, where it ends. Nothing is a place beside the hand. */
function touch(selection: Selection, ...cards: (number | undefined)[]): Selection {
  // A single entry is a tap, because no move follows. A slide names its first card twice, once for
  // the start and once for the move that flips it.
  const [start, ...path] = cards;
  const moved = path.reduce<Selection>(touchMove, touchStart(selection, start));
  return touchEnd(moved, cards.at(-1));
}

describe("choosing cards by touch", () => {
  // Bombs and small columns never stay chosen together. A slide within one card would flip it off,
  // but a lone crossed card is added again at the end, so it stays chosen.
  it.each<[string, (number | undefined)[][], string]>([
    ["a tap chooses a card", [[8]], "♥K"],
    ["a second tap drops it", [[8], [8]], ""],
    ["a tap chooses a bomb whole and drops the rest", [[8], [5]], FIVES],
    ["a second tap on a bomb drops it", [[5], [6]], ""],
    ["a single card drops a chosen bomb", [[5], [10]], "♦Q"],
    ["one bomb replaces another", [[5], [1]], NINES],
    ["a slide flips each card", [[9], [8, 8, 9, 10]], "♥K ♦Q"],
    ["a slide back flips a card again", [[8, 8, 9, 8]], "♠K"],
    ["a slide over one card keeps it", [[8], [8, 8]], "♥K"],
    ["a slide over a bomb chooses it whole", [[4, 4, 5]], FIVES],
    ["a slide from a bomb to small columns leaves the bomb", [[4, 4, 8, 10]], "♥K ♦Q"],
    ["a slide that ends beside the hand keeps its flips", [[8, 8, 9, undefined]], "♥K ♠K"],
    ["a touch beside the hand drops everything", [[8], [undefined]], ""],
  ])("%s", (_, touches, chosen) => {
    const end = touches.reduce((selection, cards) => touch(selection, ...cards), selectionOf(hand));
    expect(chosenCards(end)).toEqual(cardsOf(chosen));
  });

  it("chooses a hint, the first of equal cards, and passes over what the hand lacks", () => {
    const twice = selectionOf(groupData(cardsOf("♦7 ♦7 ♣7 ♦4")));
    const hinted = chooseCards(touch(twice, 3), cardsOf("♦7 ♣7 ♠A"));
    // The numbers are compared because both ♦7 have the same code. Card 0 uses up the wanted ♦7,
    // so card 1 stays out, and the ♦4 chosen before is dropped.
    expect([...hinted.chosen]).toEqual([0, 2]);
  });
});

// The two jokers have different faces and so stand in separate columns; among equally full columns
// the two goes before the ace.
it.each([
  ["♠5 ♥5 ♦5 ♣5 ♥K ♠K ♦3", ["♦5 ♥5 ♣5 ♠5", "♥K ♠K", "♦3"]],
  ["♠3 ♠A ♠2 joker JOKER", ["JOKER", "joker", "♠2", "♠A", "♠3"]],
])("puts the hand %s into columns, the fullest first", (cards, columns) =>
  expect(groupData(cardsOf(cards))).toEqual(columns.map(cardsOf)),
);
