/*
 * Checks the QF play rules through a `QFLogic` object and the functions of `patterns`, with hands
 * written as text and turned into card codes by `cardsOf`. Two standards are kept apart: plays
 * that a server announces are read leniently, while plays at the table have to meet the strict
 * rules. The last group covers the orders in which cards are shown and the number scales behind
 * them.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { QFLogic } from "./logic";
import { announcedRank, classify, describePlay, QFLogicType } from "./patterns";

const logic = new QFLogic();

describe("a play that the server announces", () => {
  // The number is the descriptor's type, and `undefined` means that no descriptor came. Types 3
  // and 6 name threes whatever the cards are, even none at all, but a bomb or a straight keeps its
  // own kind. Low runs count by face: A A 2 2 3 3 is 1, 2, 3, while Q K A 2 3 runs neither by face
  // nor by rank.
  it.each<[string, number | undefined, keyof typeof QFLogicType]>([
    ["", undefined, "ERROR"],
    ["", 3, "CT_THREE_TAKE_DOUBLE"],
    ["2", undefined, "CT_SINGLE"],
    ["joker JOKER", undefined, "ERROR"],
    ["joker joker", undefined, "DOUBLE"],
    ["5 5 5 8 9", undefined, "ERROR"],
    ["5 5 5 8 9", 3, "CT_THREE_TAKE_DOUBLE"],
    ["5 5 5 8", 3, "CT_THREE_TAKE_DOUBLE"],
    ["5 5 5 6 6 6 8 9 9 J", 6, "CT_THREE_LINE_TAKE_DOUBLE"],
    ["7 7 7 7", undefined, "BOMB"],
    ["7 7 7 7", 3, "BOMB"],
    ["A A 2 2", undefined, "DOUBLE_LINE"],
    ["2 2 3 3", undefined, "DOUBLE_LINE"],
    ["K K A A 2 2", undefined, "DOUBLE_LINE"],
    ["A A 2 2 3 3", undefined, "DOUBLE_LINE"],
    ["Q Q K K A A 2 2 3 3", undefined, "ERROR"],
    ["joker joker 2 2", undefined, "ERROR"],
    ["10 J Q K A", undefined, "CT_SINGLE_LINE"],
    ["A 2 3 4 5", undefined, "CT_SINGLE_LINE"],
    ["J Q K A 2", 3, "CT_SINGLE_LINE"],
    ["Q K A 2 3", undefined, "ERROR"],
    ["J Q K joker JOKER", undefined, "ERROR"],
    ["3 4 5 6", undefined, "ERROR"],
  ])("%s with type %s is %s in any order", (text, type, kind) => {
    const cards = cardsOf(text);
    const descriptor = type === undefined ? undefined : { type, value: 5 };
    for (const play of [cards, shuffled(cards, seeded(2)), shuffled(cards, seeded(3))]) {
      expect(QFLogicType[logic.getCardType(play, descriptor).cardType]).toBe(kind);
    }
  });

  it("names the lowest card, or the value that the server gave", () => {
    expect(logic.getCardType([])).toEqual({ cardType: QFLogicType.ERROR, minValue: 0 });
    // Without a descriptor the value is a card code, not a rank: the first card of the lowest rank
    // in the given order, here the spade king.
    expect(logic.getCardType(cardsOf("♠K ♦K")).minValue).toBe(0x3d);
    expect(logic.getCardType(cardsOf("5 5 5 8 9"), { type: 3, value: 503 }).minValue).toBe(503);
    // From 100 on the last two digits are cut off: 503 gives 5 and 1203 gives 12, while 14 stays.
    expect([5, 14, 503, 1203].map((value) => announcedRank({ type: 3, value }))).toEqual([5, 14, 5, 12]);
  });
});

describe("plays at the table", () => {
  // Of threes only the run of triples counts: K K K A A A 2 2 2 ranks 13, though threes lie beside
  // it. A longer bomb beats a higher one, so five threes beat four twos.
  it.each([
    ["9", "8"],
    ["JOKER", "joker"],
    ["2 2", "A A"],
    ["A A 2 2", "Q Q K K"],
    ["10 J Q K A", "9 10 J Q K"],
    ["8 8 8 3 4", "7 7 7 A 2"],
    ["K K K A A A 2 2 2 3 3 3 4 4 5", "3 3 3 4 4 4 5 5 5 6 7 8 9 10 J"],
    ["3 3 3 3", "2 2"],
    ["4 4 4 4", "3 3 3 3"],
    ["3 3 3 3 3", "2 2 2 2"],
  ])("%s beats %s, not the reverse", (higher, lower) => {
    expect(logic.canPlay(cardsOf(higher), cardsOf(lower))).toBe(true);
    expect(logic.canPlay(cardsOf(lower), cardsOf(higher))).toBe(false);
  });

  // Some of these pass when announced, such as A 2 3 4 5 and J Q K A 2, but may not be played
  // here.
  it.each(["", "3 4", "7 7 7", "7 7 7 8", "A 2 3 4 5", "J Q K A 2", "A A A 2 2 2 3 3 3 4 5 6 7 8 9"])(
    "refuses %j",
    (text) => expect(logic.canPlay(cardsOf(text))).toBe(false),
  );

  it("keeps plays of other sizes apart", () => {
    expect(logic.canPlay(cardsOf("5 5 6 6 7 7"), cardsOf("3 3 4 4"))).toBe(false);
    expect(logic.canPlay(cardsOf("5 6 7 8 9 10"), cardsOf("3 4 5 6 7"))).toBe(false);
  });

  // Descriptor types are not the enum's values: a line of pairs is kind 3 but type 4, and type 3
  // means a three with two. The round trip fails if the two get mixed up.
  it("describes them so that every client reads the same play", () => {
    for (const text of ["3", "3 3", "3 3 4 4", "3 4 5 6 7", "3 3 3 4 5", "3 3 3 4 4 4 5 6 7 8", "3 3 3 3"]) {
      const cards = cardsOf(text);
      expect(logic.getCardType(cards, describePlay(cards)).cardType).toBe(classify(cards).kind);
      expect(announcedRank(describePlay(cards))).toBe(3);
    }
  });
});

describe("the order of shown cards", () => {
  it("puts a hand into columns, the fullest first", () => {
    expect(logic.groupData(cardsOf("♠5 ♥5 ♦5 ♣5 ♥K ♠K ♦3"))).toEqual(
      ["♦5 ♥5 ♣5 ♠5", "♥K ♠K", "♦3"].map(cardsOf),
    );
    expect(logic.groupData(cardsOf("♠3 ♠A ♠2 joker JOKER"))).toEqual(
      ["JOKER", "joker", "♠2", "♠A", "♠3"].map(cardsOf),
    );
  });

  it("shows the triples of a play before what rides along", () => {
    const sorted = (text: string, rank: number) => logic.threeTwoSort(cardsOf(text), rank);
    expect(sorted("♣5 ♠8 ♦8 ♠9 ♥8", 8)).toEqual(cardsOf("♦8 ♥8 ♠8 ♣5 ♠9"));
    // No triple has rank 6, so the cards are merely sorted upwards.
    expect(sorted("♣5 ♠8 ♦8 ♠9 ♥8", 6)).toEqual(cardsOf("♣5 ♦8 ♥8 ♠8 ♠9"));
    expect(sorted("♦3 ♦7 ♣7 ♥7 ♦8 ♣8 ♥8 ♦4 ♦9 ♣9", 7)).toEqual(cardsOf("♦7 ♣7 ♥7 ♦8 ♣8 ♥8 ♦3 ♦4 ♦9 ♣9"));
  });

  it("ranks twos above aces, jokers on top and a face-down card as a king or as nothing", () => {
    expect(logic.sortLogicValue(cardsOf("♦K ♠A joker ♦2 ♠K JOKER"))).toEqual(
      cardsOf("JOKER joker ♦2 ♠A ♠K ♦K"),
    );
    // Both scales put a two at 15, but they differ on the jokers and on the face-down card, code
    // 0.
    expect([0, 0x4e, 0x4f, 0x02].map((card) => logic.getLogicValue(card))).toEqual([13, 16, 17, 15]);
    expect([0, 0x4e, 0x4f, 0x02].map((card) => logic.getCardLogicValue(card))).toEqual([0, 29, 30, 15]);
  });
});
