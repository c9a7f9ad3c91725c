/*
 * Checks how loose cards become a play and how that play is shown. readPlay sorts the cards,
 * settles kind, rank and length, and puts the threes before what they carry; describePlay turns
 * the result into the form meant for everybody, with the cards sorted again. The room options
 * decide whether threes may carry anything, so the first table reads its rows under two rooms.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { describePlay, DTZLogicType as Kind, readPlay } from "./plays";
import { BIG_JOKER, SMALL_JOKER } from "./room";

const PLAIN = { jiFuPai: 3, keDaiPai: 0 };
const CARRYING = { jiFuPai: 3, keDaiPai: 1 };

describe("a play", () => {
  // The limit is five cards for each three in the run. 5 5 5 7 7 7 8 8 8 9 passes: the longest run
  // is 7 and 8, and its ten cards are just 5 * 2. 5 5 5 7 7 7 fails: the threes aren't neighbours,
  // so the run has one rank and six cards are too many.
  it.each([
    ["", undefined, undefined],
    ["♦2", Kind.SINGLE, Kind.SINGLE],
    ["♦5 ♣5", Kind.DOUBLE, Kind.DOUBLE],
    ["♦5 ♦5", Kind.DOUBLE, Kind.DOUBLE],
    ["♦5 ♦6", undefined, undefined],
    ["♦5 ♦5 ♦5", Kind.TONGZI, Kind.TONGZI],
    ["♦5 ♣5 ♥5", Kind.THREE, Kind.THREE],
    ["♦5 ♦5 ♣5", Kind.THREE, Kind.THREE],
    ["♦5 ♦5 ♦5 ♦5", Kind.XI, Kind.XI],
    ["♦5 ♣5 ♥5 ♠5", Kind.BOMB, Kind.BOMB],
    ["♦5 ♦5 ♦5 ♣5", Kind.BOMB, Kind.BOMB],
    ["♦5 ♣5 ♥5 ♠5 ♦5 ♣5 ♥5 ♠5", Kind.DIZHA, Kind.DIZHA],
    ["♦5 ♦5 ♦5 ♣5 ♣5 ♥5 ♥5 ♠5", Kind.BOMB, Kind.BOMB],
    ["♦5 ♦5 ♣7 ♣7 ♥9 ♥9 ♠J ♠J", undefined, undefined],
    ["5 6 5 6", Kind.DOUBLE_LINE, Kind.DOUBLE_LINE],
    ["5 5 7 7", undefined, undefined],
    ["Q Q K K A A", Kind.DOUBLE_LINE, Kind.DOUBLE_LINE],
    ["A A 2 2", undefined, undefined],
    ["5 6 7 8 9", undefined, undefined],
    ["5 5 5 6 6 6", Kind.THREE_LINE, Kind.THREE_LINE],
    ["A A A 2 2 2", undefined, undefined],
    // What threes take along, and a tongzi among them, need 可带牌.
    ["5 5 5 7", undefined, Kind.THREE],
    ["5 5 5 7 8", undefined, Kind.THREE],
    ["5 5 5 7 8 9", undefined, undefined],
    ["2 2 2 5", undefined, Kind.THREE],
    ["♦5 ♦5 ♦5 ♦6 ♣6 ♥6", undefined, Kind.THREE_LINE],
    ["5 5 5 7 7 7 8 8 8 9", undefined, Kind.THREE_LINE],
    ["5 5 5 7 7 7", undefined, undefined],
  ])("%s is of kind %s, with 可带牌 %s, in any order", (text, plain, carrying) => {
    for (const seed of [1, 2]) {
      const cards = shuffled(cardsOf(text), seeded(seed));
      expect([readPlay(cards, PLAIN)?.kind, readPlay(cards, CARRYING)?.kind]).toEqual([plain, carrying]);
    }
  });

  // Jokers rank above the two, so they are left out when threes are looked for. With three of them
  // and a 5 the run stays empty, its limit is 0 cards, and four cards are no play.
  it("knows two jokers, and none of them leads a three", () => {
    expect(readPlay([SMALL_JOKER, BIG_JOKER], PLAIN)).toBeUndefined();
    expect(readPlay([BIG_JOKER, BIG_JOKER, BIG_JOKER], PLAIN)?.kind).toBe(Kind.TONGZI);
    expect(readPlay([BIG_JOKER, BIG_JOKER, BIG_JOKER, 5], CARRYING)).toBeUndefined();
  });

  it("is a dizha with three packs only", () => {
    const cards = cardsOf("♦5 ♣5 ♥5 ♠5 ♦5 ♣5 ♥5 ♠5");
    const kinds = [3, 4, 5].map((jiFuPai) => readPlay(cards, { ...PLAIN, jiFuPai })?.kind);
    expect(kinds).toEqual([Kind.DIZHA, Kind.BOMB, Kind.BOMB]);
  });

  // For a plane, value and len speak of the run alone: 5 5 5 7 7 7 8 8 8 has its run at 7 and 8,
  // so value is 7 and len 2, while cards_len counts the carried fives too.
  it.each([
    ["5 5 6 6", { type: Kind.DOUBLE_LINE, value: 5, len: 2, cards_len: 4, count: 0 }],
    ["9 9 9 5 6", { type: Kind.THREE, value: 9, len: 0, cards_len: 5, count: 0 }],
    ["5 5 5 7 7 7 8 8 8", { type: Kind.THREE_LINE, value: 7, len: 2, cards_len: 9, count: 0 }],
    ["9 9 9 9 9", { type: Kind.BOMB, value: 9, len: 0, cards_len: 5, count: 5 }],
  ])("%s is named %o for everybody, with its cards from the lowest", (text, name) => {
    // The low four bits order the ranks rightly only because these rows stay between 5 and 9; an
    // ace or a two ranks higher than its face.
    const cards = cardsOf(text).sort((a, b) => (a & 15) - (b & 15) || a - b);
    expect(describePlay(readPlay(cards, CARRYING)!)).toEqual({ ...name, cards });
  });

  it.each([
    ["6 9 9 5 9", "9 9 9 5 6"],
    ["9 9 9", "9 9 9"],
    ["8 5 7 7 8 8 7 6", "7 7 7 8 8 8 5 6"],
    ["6 5 6 5", "5 5 6 6"],
  ])("of %s lies on the table as %s", (text, shown) => {
    const { cards } = readPlay(cardsOf(text), CARRYING)!;
    expect(cards.map((card) => card & 15).join(" ")).toBe(shown);
  });
});
