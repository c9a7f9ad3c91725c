/*
 * Checks how bare card lists are read as plays under a given set of rules, without a room object
 * around them. `readPlay` covers what may be played at any time, `readLastPlay` adds the short
 * forms for a hand's last cards, and `isHighest` takes a finished play and a deck. The results
 * depend on the arguments alone, so the rows are independent of each other.
 */
import { describe, expect, it } from "vitest";
import { cardsOf, plainRules as plain } from "./fixtures";
import { isHighest, Kind, rankOf, readLastPlay, readPlay } from "./plays";
import { dealOf } from "./room";

const every = { threeWithOne: true, fourWithThree: true, threeAces: true, splitBombs: true };

describe("a play", () => {
  it.each([
    ["", plain, undefined],
    ["7", plain, Kind.SINGLE],
    ["77", plain, Kind.DOUBLE],
    ["xX", plain, Kind.ROCKET],
    ["777", plain, undefined],
    ["34567", plain, Kind.SINGLE_LINE],
    ["3456", plain, undefined],
    ["JQKA2", plain, undefined],
    ["A2345", plain, undefined],
    ["3456789TJQKA", plain, Kind.SINGLE_LINE],
    ["KKAA", plain, Kind.DOUBLE_LINE],
    ["AA22", plain, undefined],
    ["3355", plain, undefined],
    ["77789", plain, Kind.THREE_TAKE_DOUBLE],
    ["77778", plain, Kind.THREE_TAKE_DOUBLE],
    ["7778", plain, undefined],
    ["7778", every, Kind.THREE_TAKE_SINGLE],
    ["333444 5678", plain, Kind.THREE_LINE_TAKE_DOUBLE],
    ["333555 6789", plain, undefined],
    ["333444 56", plain, undefined],
    ["333444 56", every, Kind.THREE_LINE_TAKE_SINGLE],
    ["7777", every, Kind.BOMB],
    ["AAA", every, Kind.BOMB],
    ["AAA", plain, undefined],
    ["7777 89T", every, Kind.FOUR_TAKE_THREE],
    ["7777 89T", plain, undefined],
  ])("reads %s", (cards, rules, kind) => {
    // An empty list gives undefined too: a size of 0 turns the size filter off, but even the
    // smallest shape needs one card.
    expect(readPlay(cardsOf(cards), rules)?.kind).toBe(kind);
    // Whatever may be played at any time may also be played last.
    if (kind) expect(readLastPlay(cardsOf(cards), rules)?.kind).toBe(kind);
  });

  it.each([
    ["777", plain, Kind.THREE],
    ["7778", plain, Kind.THREE_TAKE_SINGLE],
    ["333444", plain, Kind.THREE_LINE],
    ["333444 5", plain, Kind.THREE_LINE_TAKE_SINGLE],
    ["333444 567", plain, Kind.THREE_LINE_TAKE_DOUBLE],
    ["777 888 TTT Q", plain, Kind.THREE_LINE_TAKE_DOUBLE],
    ["777 89T", plain, undefined],
    ["7777 89", every, Kind.FOUR_TAKE_THREE],
    ["7777 8", { ...plain, fourWithThree: true, splitBombs: false }, Kind.FOUR_TAKE_THREE],
  ])("reads %s as last cards", (cards, rules, kind) =>
    expect(readLastPlay(cardsOf(cards), rules)?.kind).toBe(kind),
  );

  it("has its deciding cards first, so that plays of a kind compare by them", () => {
    // The first card must carry the play's deciding rank, so KK 777 has to answer 7 although a
    // king is higher.
    const first = (cards: string) => rankOf(readLastPlay(cardsOf(cards), plain)!.cards[0]!);
    expect(["56789", "KK 777", "333 444 5 666"].map(first)).toEqual([9, 7, 4]);
  });
});

// The deck decides, not the rank alone. Variant 1 keeps one two, so a single ace can be beaten but
// a pair of aces can't. Variant 2 also keeps just one ace, which makes kings the highest pair. A
// straight is never the highest, whatever its cards.
it.each([
  ["2", 1, true],
  ["A", 1, false],
  ["AA", 1, true],
  ["KK", 2, true],
  ["22", 4, true],
  ["X", 4, true],
  ["AKQJT", 1, false],
])("whether only a bomb beats %s in variant %i: %s", (cards, subType, expected) =>
  expect(isHighest(readPlay(cardsOf(cards), plain)!, dealOf(subType))).toBe(expected),
);
