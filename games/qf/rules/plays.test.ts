/*
 * Checks how `readPlay` turns cards into a play, and how `beats` and `describePlay` use the
 * result. Cards that form no play give `undefined`, so the later tables, which assert a play with
 * `!`, may hold valid plays only.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { beats, describePlay, QFLogicType, readPlay } from "./plays";

describe("a play", () => {
  // A fourth equal card may ride along, so 7 7 7 7 8 is a three with two, while five sevens are a
  // bomb. Jokers make a pair and may be carried, but three of them are never a triple.
  it.each<[string, keyof typeof QFLogicType | undefined]>([
    ["", undefined],
    ["2", "CT_SINGLE"],
    ["joker JOKER", undefined],
    ["joker joker", "DOUBLE"],
    ["joker joker joker", undefined],
    ["5 6", undefined],
    ["7 7 7", undefined],
    ["7 7 7 8", undefined],
    ["7 7 7 8 9", "CT_THREE_TAKE_DOUBLE"],
    ["7 7 7 joker JOKER", "CT_THREE_TAKE_DOUBLE"],
    ["joker joker joker 8 9", undefined],
    ["7 7 7 7", "BOMB"],
    ["7 7 7 7 7", "BOMB"],
    ["7 7 7 7 8", "CT_THREE_TAKE_DOUBLE"],
    ["5 5 5 6 6 6 8 9 9 J", "CT_THREE_LINE_TAKE_DOUBLE"],
    ["A A A 2 2 2 8 9 9 J", "CT_THREE_LINE_TAKE_DOUBLE"],
    // Without sixes and sevens the five stands alone.
    ["5 5 8 8", undefined],
    ["K K A A 2 2", "DOUBLE_LINE"],
    ["2 2 joker joker", undefined],
    ["10 J Q K A", "CT_SINGLE_LINE"],
    ["J Q K A 2", undefined],
    ["5 6 7 8", undefined],
  ])("%s is %s in any order", (text, kind) => {
    for (const seed of [1, 2, 3]) {
      const play = readPlay(shuffled(cardsOf(text), seeded(seed)));
      // The `&&` lets `undefined` through for cards that are no play; otherwise the enum gives the
      // name of the kind.
      expect(play && QFLogicType[play.kind]).toBe(kind);
    }
  });

  // The triples come first and the rest follows upwards. Only three cards of a rank belong to the
  // body, so a fourth seven lies behind it with the eight.
  it.each([
    ["♣5 ♠8 ♦8 ♠9 ♥8", "♦8 ♥8 ♠8 ♣5 ♠9"],
    ["♦5 ♦7 ♣7 ♥7 ♦8 ♣8 ♥8 ♦9 ♣9 ♦J", "♦7 ♣7 ♥7 ♦8 ♣8 ♥8 ♦5 ♦9 ♣9 ♦J"],
    ["♦7 ♣7 ♥7 ♠7 ♦8", "♦7 ♣7 ♥7 ♠7 ♦8"],
    ["♠A ♠10 ♠Q ♠J ♠K", "♠10 ♠J ♠Q ♠K ♠A"],
  ])("of %s lies on the table as %s", (text, shown) =>
    expect(readPlay(cardsOf(text))?.cards).toEqual(cardsOf(shown)),
  );

  it("is named for everybody by the server's number and its rank", () => {
    const names = ["5", "5 5", "8 8 8 5 6", "8 8 9 9", "8 8 8 9 9 9 5 6 7 J", "5 5 5 5", "5 6 7 8 9"];
    // `Object.values` gives type before value, the order in which `describePlay` writes them. A
    // plane of eights and nines is 6 with rank 8, its lower triple.
    expect(names.map((text) => Object.values(describePlay(readPlay(cardsOf(text))!)))).toEqual([
      ...[[1, 5], [2, 5], [3, 8], [4, 8], [6, 8], [7, 5], [8, 5]], // biome-ignore format: one row
    ]);
  });
});

it.each([
  ["9", "8"],
  ["JOKER", "joker"],
  ["2 2", "A A"],
  ["A A 2 2", "Q Q K K"],
  ["10 J Q K A", "9 10 J Q K"],
  ["8 8 8 5 6", "7 7 7 A 2"],
  ["5 5 5 5", "2 2"],
  ["8 8 8 8", "5 5 5 5"],
  ["5 5 5 5 5", "2 2 2 2"],
])("%s beats %s, not the reverse", (higher, lower) => {
  const [play, standing] = [higher, lower].map((text) => readPlay(cardsOf(text))!);
  expect([beats(play!, standing!), beats(standing!, play!)]).toEqual([true, false]);
});

// Neither direction may succeed: lines of one kind need equal length, and different kinds only
// meet when one is a bomb.
it.each([
  ["8 8 9 9 10 10", "5 5 6 6"],
  ["7 8 9 10 J Q", "5 6 7 8 9"],
  ["9 9", "8"],
])("%s and %s never meet", (one, other) => {
  const [a, b] = [one, other].map((text) => readPlay(cardsOf(text))!);
  expect([beats(a!, b!), beats(b!, a!)]).toEqual([false, false]);
});
