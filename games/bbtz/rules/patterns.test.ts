/*
 * Checks how sets of cards are recognised and which play may follow which. Card text is turned
 * into card numbers, which go either straight to classify, for kind and key, or through a
 * BBTZLogic object, for comparing, sorting and the search for a 510K. Some of those calls leave
 * results in what they were given, the table object or the row of cards, so the tests look at
 * these afterwards too.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { JOKER } from "./cards";
import { BBTZLogic } from "./logic";
import { BBTZLogicType, classify } from "./patterns";

/** Cards as people write them; "sky" is the one joker of this game. */
const cards = (text: string) => [
  ...cardsOf(text.replace("sky", "")),
  ...(text.includes("sky") ? [JOKER] : []),
];

describe("pattern kinds", () => {
  // A row holds the cards, the kind and the key. An ERROR still carries the lowest value as key,
  // or 0 for no cards. Riders are limited to two for each triple of a plane: ten cards on 3 3 3 4
  // 4 4 pass, eleven do not. Twos cannot stand in a plane, so K K K A A A 2 2 2 is a plane of two
  // triples with three riders. A pure 510K has 500 plus its suit as key, 548 for spades.
  it.each<[string, keyof typeof BBTZLogicType, number]>([
    ["", "ERROR", 0],
    ["sky", "TIANZHA", 15],
    ["2", "SINGLE", 15],
    ["2 sky", "DOUBLE", 15],
    ["3 3", "DOUBLE", 3],
    ["3 4", "ERROR", 3],
    ["2 2 2 2 sky", "BOMB", 15],
    ["2 2 2 sky", "BOMB", 15],
    ["3 3 4 4", "DOUBLE_LINE", 3],
    ["3 3 4 4 5 5 6 6", "DIZHA", 3],
    ["3 3 4 4 6 6", "ERROR", 3],
    ["A A 2 2", "ERROR", 14],
    ["3 3 3", "THREE", 3],
    ["3 3 3 2 2", "THREE", 3],
    ["2 2 sky", "THREE", 15],
    ["3 3 3 3 5", "SI_DAI", 3],
    ["3 3 3 3 4 4 4", "SI_DAI", 3],
    ["3 A A A A 5", "SI_DAI", 14],
    ["3 3 3 3 4 4 4 4", "THREE_LINE", 3],
    ["3 3 3 4 4 4 5 6 7 8", "THREE_LINE", 3],
    ["3 3 3 4 4 4 5 6 7 8 9", "ERROR", 3],
    ["A A A 2 2 2", "ERROR", 14],
    ["K K K A A A 2 2 2", "THREE_LINE", 13],
    ["10 J Q K A", "SHUNZI", 10],
    ["J Q K A 2", "ERROR", 11],
    ["A 2 3 4 5", "ERROR", 3],
    ["3 4 5 6", "ERROR", 3],
    ["♣3 ♣4 ♣5 ♣6 ♣7", "TONGHUASHUN", 3],
    ["♦5 ♦10 ♦K", "Z510K", 500],
    ["♠5 ♠10 ♠K", "Z510K", 548],
    ["♦5 ♣10 ♦K", "F510K", 490],
  ])("reads %s as %s in any order", (text, kind, key) => {
    const play = cards(text);
    // Given, reversed and two shuffles with fixed seeds: classify sorts a copy first, so order
    // must not change the result.
    const orders = [play, [...play].reverse(), shuffled(play, seeded(7)), shuffled(play, seeded(8))];
    for (const order of orders) {
      expect([BBTZLogicType[classify(order).kind], classify(order).key]).toEqual([kind, key]);
    }
  });

  it("tells the table and the voice how many cards ride along", () => {
    // The count starts at 1, so the 3 expected below can only come from reading 3 3 3 3 4 5 6, a
    // four with three riders.
    const table = { isSiDaiType: 1, sortOrder: 0 };
    const logic = new BBTZLogic(table);
    expect(logic.getCardType()).toBe(BBTZLogicType.ERROR);
    expect(logic.getCardType(cards("3 3 3 3 4 5 6"))).toBe(BBTZLogicType.SI_DAI);
    expect(table.isSiDaiType).toBe(3);
    expect(logic.isThree1(cards("9 K K 10 K"))).toEqual({ body: 13, wing: cards("9 10") });
    expect(logic.isThree1(cards("K K"))).toBe(false);
  });
});

describe("the order of plays", () => {
  const logic = new BBTZLogic();

  // Each pair is tried both ways, so a comparison that lets everything through fails too. A longer
  // bomb wins before values are compared: 2 2 2 2 sky has five cards, as the joker counts as a
  // two, and beats four aces. Between special kinds length means nothing, so eight cards of a
  // ground bomb beat a straight of twelve.
  it.each([
    ["any valid play opens", "7", ""],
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
    expect(logic.canPlay(cards(higher), cards(lower))).toBe(true);
    expect(logic.canPlay(cards(lower), cards(higher))).toBe(false);
  });

  // Neither side may follow the other. Ordinary plays need the same kind and the same run, and two
  // mixed 510Ks share the key 490, so neither is higher.
  it.each([
    ["pair and single", "A A", "3"],
    ["three and pair", "A A A", "3 3"],
    ["straights of different length", "4 5 6 7 8 9", "3 4 5 6 7"],
    ["planes of different length", "4 4 4 5 5 5 6 6 6", "3 3 3 4 4 4"],
    ["two mixed 510Ks", "♦5 ♣10 ♦K", "♠5 ♥10 ♠K"],
    ["invalid cards and nothing", "3 4", ""],
  ])("%s do not meet", (_, one, other) => {
    expect(logic.canPlay(cards(one), cards(other))).toBe(false);
    expect(logic.canPlay(cards(other), cards(one))).toBe(false);
  });

  it("sorts hands and rows with the joker above the twos", () => {
    // Each call makes a new array, so one sort cannot hand its result to the next.
    const hand = () => [0x0d, 0x01, 0x42, 0x3d, 0x32];
    expect(logic.sortCard(hand())).toEqual([0x42, 0x32, 0x01, 0x3d, 0x0d]);
    expect(logic.formatSort(hand())).toEqual([0x0d, 0x3d, 0x01, 0x32, 0x42]);
  });

  // Only the three lowest cards count: a two above 5 10 K does no harm, but a 3 below them hides
  // the 510K. The threshold affects the pure kind alone; at 532 the hearts are still a 510K, yet
  // isWSKColor turns false.
  it.each([
    ["♠K ♥5 ♥10 ♠2", 0, true, false],
    ["♥K ♥10 ♥5", 0, true, true],
    ["♥K ♥10 ♥5", 532, true, false],
    ["5 10", 0, false, false],
    ["3 5 10 K", 0, false, false],
  ])("looks for a 510K at the low end of %s above %i", (text, threshold, isWSK, isWSKColor) => {
    const row = cards(text);
    expect(logic.WuShik(row, threshold)).toEqual({ isWSK, isWSKColor });
    // The row itself must be left sorted lowest first by the call.
    expect(row).toEqual(logic.formatSort(cards(text)));
  });
});
