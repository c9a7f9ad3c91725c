import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { BIG_JOKER, DTZLogicType as Kind } from "./kinds";
import {
  canShowOutBtn,
  describePlay,
  isLegalPlay,
  orderPlay,
  type PlayDescriptor,
  rankOfPlay,
  SEPARATOR,
} from "./plays";

const PLAIN = { jiFuPai: 3, keDaiPai: 0 };
const CARRYING = { jiFuPai: 3, keDaiPai: 1 };
const FOUR_PACKS = { jiFuPai: 4, keDaiPai: 0 };

const play = (text: string, params = CARRYING): PlayDescriptor => describePlay(cardsOf(text), params)!;

it.each([
  [9, 9],
  [14, 14],
  [903, 9],
  [1403, 14],
  [14032, 14],
])("reads the rank of value %i as %i", (value, rank) => expect(rankOfPlay({ value })).toBe(rank));

it.each([
  ["5 5 6 6", { type: Kind.DOUBLE_LINE, value: 5, len: 2, cards_len: 4 }],
  ["9 9 9 3 4", { type: Kind.THREE, value: 9, len: 0, cards_len: 5 }],
  ["2 2 2 4", { type: Kind.THREE, value: 15 }],
  ["3 3 3 5 5 5 6 6 6", { type: Kind.THREE_LINE, value: 5, len: 2, cards_len: 9 }],
  ["9 9 9 9 9", { type: Kind.BOMB, value: 9, count: 5 }],
])("describes %s", (text, expected) => expect(play(text)).toMatchObject(expected));

describe("a lead", () => {
  it.each([
    ["3", PLAIN, true],
    ["3 3", PLAIN, true],
    ["3 3 3", PLAIN, true],
    ["♦3 ♦3 ♦3", PLAIN, true],
    ["3 3 4 4", PLAIN, true],
    ["3 3 3 3", PLAIN, true],
    ["3 4", CARRYING, false],
    ["3 4 5 6 7", CARRYING, false],
    ["3 3 3 4", PLAIN, false],
    ["3 3 3 4", CARRYING, true],
    ["3 3 3 4", { jiFuPai: 3 }, true],
    ["3 3 3 5 5 5", CARRYING, false],
    ["A A A 2 2 2", CARRYING, false],
  ])("of %s with %j: %s", (text, params, allowed) => {
    expect(canShowOutBtn(cardsOf(text), {}, params)).toBe(allowed);
    expect(isLegalPlay(cardsOf(text), {}, params)).toBe(allowed);
  });

  it("needs a turn and a selection, and no three of jokers carries anything", () => {
    expect(canShowOutBtn(cardsOf("3"), undefined, PLAIN)).toBe(false);
    expect(canShowOutBtn([], {}, PLAIN)).toBe(false);
    expect(isLegalPlay([BIG_JOKER, BIG_JOKER, BIG_JOKER, 3], {}, CARRYING)).toBe(false);
  });
});

describe("following", () => {
  it.each([
    ["10", "9", PLAIN, true],
    ["9", "9", PLAIN, false],
    ["10 10", "9", PLAIN, false],
    ["3 3 3 3", "9", PLAIN, true],
    ["6 6 7 7", "5 5 6 6", PLAIN, true],
    ["5 5 6 6", "5 5 6 6", PLAIN, false],
    ["A A 2 2", "5 5 6 6", PLAIN, false],
    ["9 9 9", "8 8 8 3 4", CARRYING, true],
    ["9 9 9 3", "8 8 8 3 4", CARRYING, true],
    ["9 9 9 3 4", "8 8 8", CARRYING, true],
    ["9 9 9 3 4 5", "8 8 8 3 4", CARRYING, false],
    ["9 9 9", "8 8 8", PLAIN, true],
    ["9 9 9 3", "8 8 8", PLAIN, false],
    ["9 9 9 3", "8 8 8", { jiFuPai: 3 }, false],
    ["2 2 2", "A A A", PLAIN, true],
    ["8 8 8 9 9 9", "7 7 7 8 8 8", PLAIN, true],
    ["9 9 9 J J J", "7 7 7 8 8 8", PLAIN, false],
    ["A A A 2 2 2", "7 7 7 8 8 8", PLAIN, false],
    ["8 8 8 9 9 9 2 2 2", "7 7 7 8 8 8", CARRYING, false],
    ["10 10 10 10", "9 9 9 9", PLAIN, true],
    ["8 8 8 8", "9 9 9 9", PLAIN, false],
    ["3 3 3 3 3", "A A A A", PLAIN, true],
    ["♦3 ♦3 ♦3", "A A A A A", PLAIN, true],
    ["K", "9 9 9 9", PLAIN, false],
    ["♥10 ♥10 ♥10", "♣10 ♣10 ♣10", PLAIN, true],
    ["♦10 ♦10 ♦10", "♣10 ♣10 ♣10", PLAIN, false],
    ["♦J ♦J ♦J", "♠10 ♠10 ♠10", PLAIN, true],
    ["♦3 ♦3 ♣3 ♣3 ♥3 ♥3 ♠3 ♠3", "♠2 ♠2 ♠2", PLAIN, true],
    ["♦3 ♦3 ♣3 ♣3 ♥3 ♥3 ♠3 ♠3", "♠2 ♠2 ♠2", FOUR_PACKS, false],
    ["♦3 ♦3 ♦3 ♦3", "♠2 ♠2 ♠2", FOUR_PACKS, true],
  ])("with %s on %s under %j: %s", (text, last, params, allowed) => {
    expect(canShowOutBtn(cardsOf(text), play(last), params)).toBe(allowed);
    expect(isLegalPlay(cardsOf(text), play(last), params)).toBe(allowed);
  });

  it("lights the button for any two cards that are high enough, though only a pair is legal", () => {
    const selection = cardsOf("3 K");
    expect(canShowOutBtn(selection, play("10 10"), PLAIN)).toBe(true);
    expect(isLegalPlay(selection, play("10 10"), PLAIN)).toBe(false);
  });

  it.each([
    [PLAIN, false, undefined],
    [CARRYING, true, 2],
  ])("takes a tongzi into a plane only where threes may carry cards: %j", (params, allowed, triples) => {
    const plane = cardsOf("♦8 ♦8 ♦8 ♦9 ♣9 ♥9");
    const last = play("7 7 7 8 8 8", params);
    expect([isLegalPlay(plane, {}, params), isLegalPlay(plane, last, params)]).toEqual([allowed, allowed]);
    expect(describePlay(plane, params)?.len).toBe(triples);
  });

  it("compares with the leading digits of the value only", () => {
    expect(isLegalPlay(cardsOf("9 9 9"), { ...play("8 8 8"), value: 803 }, PLAIN)).toBe(true);
    expect(isLegalPlay(cardsOf("K K K"), { ...play("A A A"), value: 1403 }, PLAIN)).toBe(false);
  });
});

describe("cards on the table", () => {
  const texts = (cards: number[]) => cards.map((card) => (card === SEPARATOR ? "|" : card & 15)).join(" ");
  it.each([
    ["4 9 9 3 9", 9, "9 9 9 | 3 4"],
    ["9 9 9", 9, "9 9 9 |"],
    ["8 3 7 7 8 8 7 4", 7, "7 7 7 8 8 8 | 3 4"],
    ["8 3 7 7 8 8 7 4", 703, "7 7 7 8 8 8 | 3 4"],
    ["7 7 7 7 7 7 8 8 8", 7, "7 7 7 8 8 8 | 7 7 7"],
    ["2 A K", 0, "13 1 2"],
  ])("lie %s with value %i as %s", (text, value, expected) => {
    const cards = cardsOf(text);
    expect(texts(orderPlay(cards, value ? { ...play(text), value } : undefined))).toBe(expected);
  });

  it("are only sorted when the descriptor belongs to another play, or to a pass", () => {
    expect(texts(orderPlay(cardsOf("8 8 8 7 7 7"), play("9 9 9 10 10 10")))).toBe("7 7 7 8 8 8");
    expect(orderPlay([], play("9 9 9"))).toEqual([]);
  });
});
