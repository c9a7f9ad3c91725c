/*
 * Checks the patterns and searches for loose cards: kinds, lines, pairs, straights, bombs and
 * hints. The searches get a hand, what is to be beaten and, where it matters, the room's option to
 * carry cards.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { THLLogicType as Kind } from "./groups";
import {
  getCardType,
  isDiZha,
  isDoubleLine,
  isLine,
  searchResultForCardType,
  searchSingleLine,
  tishi,
} from "./plain-cards";

// Three identical cards are no three, but two identical ones with another suit are.
it.each([
  ["♦5 ♦5 ♦5", Kind.ERROR],
  ["♦5 ♦5 ♣5", Kind.THREE],
  ["5 6", Kind.ERROR],
  ["5 5 5 5 5", Kind.BOMB],
])("calls %s kind %i", (text, kind) => expect(getCardType(cardsOf(text))).toBe(kind));

// The ace is high in 10 J Q K A and low in A 2 3 4 5. Mixed order works only with the ace low, so
// J 10 A K Q fails.
it.each([
  ["A 2 3 4 5", true],
  ["4 A 3 5 2", true],
  ["2 3 4 5 6", true],
  ["10 J Q K A", true],
  ["A K Q J 10", true],
  ["J 10 A K Q", false],
  ["Q K A 2 3", false],
  ["5", false],
])("takes %s for a line: %s", (text, expected) => expect(isLine(cardsOf(text))).toBe(expected));

it("takes no twos into a line of pairs, and pairs of any rank for a dizha", () => {
  expect(isDoubleLine(cardsOf("K K A A"))).toBe(true);
  expect(isDoubleLine(cardsOf("A A 2 2"))).toBe(false);
  expect(isDiZha(cardsOf("♦5 ♦5 ♣7 ♣7 ♥9 ♥9 ♠J ♠J"))).toBe(true);
  expect(isDiZha(cardsOf("♦5 ♦5 ♦5 ♣7 ♥9 ♥9 ♠J ♠J"))).toBe(false);
});

describe("searches", () => {
  it("finds straights, also from a low ace or two", () => {
    expect(searchSingleLine(cardsOf("A 2 3 4 5 6"))).toEqual(["A 2 3 4 5", "2 3 4 5 6"].map(cardsOf));
    // The ace begins its straight as 1, which isn't above 1, so only the straight from the two is
    // left.
    expect(searchSingleLine(cardsOf("A 2 3 4 5 6"), 1)).toEqual([cardsOf("2 3 4 5 6")]);
    expect(searchSingleLine(cardsOf("3 4 5 6 8 9 10 J"))).toEqual([]);
  });

  it("beats a bomb by size whatever the rank", () => {
    const hand = cardsOf("♦5 ♦5 ♣5 ♥5 ♠5 Q Q Q Q");
    // Five fives win by size; four queens have the same size as the bomb to beat, but rank below
    // 13.
    expect(searchResultForCardType(hand, 4, Kind.BOMB, 13)).toEqual([cardsOf("♦5 ♦5 ♣5 ♥5 ♠5")]);
  });

  it("carries cards only where the room has the option", () => {
    const hand = cardsOf("3 4 ♦9 ♣9 ♥9");
    const nines = cardsOf("♦9 ♣9 ♥9");
    expect(searchResultForCardType(hand, 3, Kind.THREE, 5)).toEqual([nines]);
    expect(searchResultForCardType(hand, 3, Kind.THREE, 5, { keDaiPai: true })).toEqual([
      [...nines, ...cardsOf("3 4")],
    ]);
    // The 4 is picked from the pair of cards so that it is read in second place, as in the hand.
    expect(tishi(hand)).toEqual([cardsOf("3"), [cardsOf("3 4")[1]], nines]);
  });
});
