/*
 * Pins the kind that a set of cards gets from its ranks and suits alone, and then how the number
 * of packs in a room changes that answer. getCardType sorts the cards and takes the first test
 * that holds; kindIn calls it and replaces nothing but a dizha.
 */
import { expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { BIG_JOKER, getCardType, DTZLogicType as Kind, kindIn, SMALL_JOKER } from "./kinds";

it.each([
  ["", Kind.ERROR],
  ["♦2", Kind.SINGLE],
  ["♦5 ♣5", Kind.DOUBLE],
  ["♦5 ♦5", Kind.DOUBLE],
  ["♦5 ♦6", Kind.ERROR],
  ["♦5 ♦5 ♦5", Kind.TONGZI],
  ["♦5 ♣5 ♥5", Kind.THREE],
  ["♦5 ♦5 ♣5", Kind.THREE],
  ["♦5 ♦5 ♦5 ♦5", Kind.XI],
  ["♦5 ♣5 ♥5 ♠5", Kind.BOMB],
  ["♦5 ♦5 ♦5 ♣5", Kind.BOMB],
  ["♦5 ♣5 ♥5 ♠5 ♦5 ♣5 ♥5 ♠5", Kind.DIZHA],
  ["♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5", Kind.BOMB],
  ["♦5 ♦5 ♣7 ♣7 ♥9 ♥9 ♠J ♠J", Kind.ERROR],
  ["5 6 5 6", Kind.DOUBLE_LINE],
  ["5 5 7 7", Kind.ERROR],
  ["Q Q K K A A", Kind.DOUBLE_LINE],
  ["K K A A 2 2", Kind.ERROR],
  ["A A 2 2", Kind.ERROR],
  ["5 5 5 6 6 6", Kind.THREE_LINE],
  ["♦5 ♦5 ♦5 ♦6 ♣6 ♥6", Kind.ERROR],
  ["5 5 5 7 8", Kind.ERROR],
  ["3 4 5 6 7", Kind.ERROR],
])("calls %s kind %i", (text, kind) => expect(getCardType(cardsOf(text))).toBe(kind));

it("knows no pair of different jokers", () => {
  expect(getCardType([SMALL_JOKER, BIG_JOKER])).toBe(Kind.ERROR);
  expect(getCardType([BIG_JOKER, BIG_JOKER, BIG_JOKER])).toBe(Kind.TONGZI);
});

// These are two fives of each suit, which getCardType calls DIZHA. kindIn keeps that for 3 packs
// and turns it into BOMB for 4 and 5.
it("counts a dizha only with three packs", () => {
  const cards = cardsOf("♦5 ♣5 ♥5 ♠5 ♦5 ♣5 ♥5 ♠5");
  expect([3, 4, 5].map((jiFuPai) => kindIn(cards, { jiFuPai }))).toEqual([Kind.DIZHA, Kind.BOMB, Kind.BOMB]);
});
