/*
 * Checks that readPlay recognises cards in any order and lays them out for the table, and that
 * beats ranks the plays it returns. Card text becomes card numbers, readPlay turns these into a
 * play or undefined, and beats compares two such plays under a room's K510Color option.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { BBTZLogicType, beats, readPlay } from "./plays";
import { JOKER } from "./room";

/** Cards as people write them; "sky" is the one joker of this game. */
const cards = (text: string) => [
  ...cardsOf(text.replace("sky", "")),
  ...(text.includes("sky") ? [JOKER] : []),
];

describe("pattern kinds", () => {
  // Cards that form no play give undefined for both kind and rank. The rank is the value of the
  // three or four where one carries riders, so 3 A A A A 5 has 14, and otherwise the lowest value
  // in the pattern. Pure and mixed 510Ks both have rank 5; the suit is kept in a field of its own.
  it.each<[string, keyof typeof BBTZLogicType | undefined, number | undefined]>([
    ["sky", "TIANZHA", 15],
    ["2", "SINGLE", 15],
    ["2 sky", "DOUBLE", 15],
    ["3 3", "DOUBLE", 3],
    ["3 4", undefined, undefined],
    ["2 2 2 2 sky", "BOMB", 15],
    ["2 2 2 sky", "BOMB", 15],
    ["3 3 4 4", "DOUBLE_LINE", 3],
    ["3 3 4 4 5 5 6 6", "DIZHA", 3],
    ["3 3 4 4 6 6", undefined, undefined],
    ["A A 2 2", undefined, undefined],
    ["3 3 3", "THREE", 3],
    ["3 3 3 2 2", "THREE", 3],
    ["2 2 sky", "THREE", 15],
    ["3 3 3 3 5", "SI_DAI", 3],
    ["3 3 3 3 4 4 4", "SI_DAI", 3],
    ["3 A A A A 5", "SI_DAI", 14],
    ["3 3 3 3 4 4 4 4", "THREE_LINE", 3],
    ["3 3 3 4 4 4 5 6 7 8", "THREE_LINE", 3],
    ["3 3 3 4 4 4 5 6 7 8 9", undefined, undefined],
    ["A A A 2 2 2", undefined, undefined],
    ["K K K A A A 2 2 2", "THREE_LINE", 13],
    ["10 J Q K A", "SHUNZI", 10],
    ["J Q K A 2", undefined, undefined],
    ["A 2 3 4 5", undefined, undefined],
    ["3 4 5 6", undefined, undefined],
    ["♣3 ♣4 ♣5 ♣6 ♣7", "TONGHUASHUN", 3],
    ["♦5 ♦10 ♦K", "Z510K", 5],
    ["", undefined, undefined],
    ["♦5 ♣10 ♦K", "F510K", 5],
  ])("reads %s as %s in any order", (text, kind, rank) => {
    const play = cards(text);
    const orders = [play, [...play].reverse(), shuffled(play, seeded(7)), shuffled(play, seeded(8))];
    for (const order of orders) {
      const read = readPlay(order);
      expect([read && BBTZLogicType[read.kind], read?.rank]).toEqual([kind, rank]);
    }
  });

  // A 510K is laid out lowest first, other plays highest first. The joker counts as a two when the
  // three is recognised, but is sorted by its own rank and so lies before the twos.
  it.each([
    ["9 K 10 K K", "K K K 10 9"],
    ["♠K ♥5 ♥10", "♥5 ♥10 ♠K"],
    ["2 2 sky", "sky 2 2"],
  ])("of %s lies on the table as %s", (text, shown) => {
    // The low four bits are the face. The joker has to be named apart, because 0x42 & 15 is 2 and
    // would pass for a two.
    const faces = (list: readonly number[]) => list.map((card) => (card === JOKER ? "sky" : card & 15));
    const order = shown.split(" ").map((sign) => (sign === "sky" ? sign : cards(sign)[0]! & 15));
    expect(faces(readPlay(cards(text))!.cards)).toEqual(order);
  });
});

describe("the order of plays", () => {
  // Both texts must form a play, since beats has no case for undefined.
  const may = (text: string, last: string, K510Color = 1) =>
    beats(readPlay(cards(text))!, readPlay(cards(last))!, { K510Color });

  // A higher special kind wins whatever its length or rank. Within one special kind length decides
  // first, then rank, then suit: the two straights from 3 to 7 differ in suit alone.
  it.each([
    ["single", "A", "K"],
    ["three without riders on three with two", "8 8 8", "7 7 7 3 4"],
    ["four with one on four with three", "4 4 4 4 3", "3 3 3 3 5 6 7"],
    ["bare plane on plane with riders", "4 4 4 5 5 5", "3 3 3 4 4 4 9 9"],
    ["mixed 510K on any ordinary play", "5 10 K", "2 2"],
    ["pure 510K on mixed", "♦5 ♦10 ♦K", "♥5 ♠10 ♠K"],
    ["pure 510K on one of a lower suit", "♠5 ♠10 ♠K", "♥5 ♥10 ♥K"],
    ["bomb on pure 510K", "3 3 3 3", "♠5 ♠10 ♠K"],
    ["higher bomb", "4 4 4 4", "3 3 3 3"],
    ["longer bomb", "2 2 2 2 sky", "A A A A"],
    ["same-suit straight on bomb", "♦3 ♦4 ♦5 ♦6 ♦7", "2 2 2 2 sky"],
    ["same-suit straight on its equal in a lower suit", "♠3 ♠4 ♠5 ♠6 ♠7", "♥3 ♥4 ♥5 ♥6 ♥7"],
    [
      "ground bomb on the longest same-suit straight",
      "3 3 4 4 5 5 6 6",
      "♦3 ♦4 ♦5 ♦6 ♦7 ♦8 ♦9 ♦10 ♦J ♦Q ♦K ♦A",
    ],
    ["sky bomb on ground bomb", "sky", "3 3 4 4 5 5 6 6 7 7 8 8"],
  ])("%s: %s beats %s, not the reverse", (_, higher, lower) => {
    expect(may(higher, lower)).toBe(true);
    expect(may(lower, higher)).toBe(false);
  });

  // Ordinary plays meet only within one kind and one run length. Two mixed 510Ks tie on length,
  // rank and suit, and a tie does not beat.
  it.each([
    ["pair and single", "A A", "3"],
    ["three and pair", "A A A", "3 3"],
    ["straights of different length", "4 5 6 7 8 9", "3 4 5 6 7"],
    ["planes of different length", "4 4 4 5 5 5 6 6 6", "3 3 3 4 4 4"],
    ["two mixed 510Ks", "♦5 ♣10 ♦K", "♠5 ♥10 ♠K"],
  ])("%s do not meet", (_, one, other) => {
    expect(may(one, other)).toBe(false);
    expect(may(other, one)).toBe(false);
  });

  // With K510Color at 0 suits no longer decide between two pure 510Ks, but a pure one still beats
  // a mixed one, because their kinds differ.
  it("lets pure 510Ks be equal where the room says so", () => {
    expect(may("♠5 ♠10 ♠K", "♥5 ♥10 ♥K", 0)).toBe(false);
    expect(may("♠5 ♠10 ♠K", "♥5 ♠10 ♥K", 0)).toBe(true);
  });
});
