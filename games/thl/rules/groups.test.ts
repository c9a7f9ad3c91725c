import { describe, expect, it } from "vitest";
import { pack52 } from "../../shared/poker/cards";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { type CardLayerData, canPlay, dealGroups, playable } from "./groups";
import { THLLogic } from "./thl-logic";

const group = (text: string): CardLayerData => dealGroups(cardsOf(text))[0]!;
const TONG_HUA = "♥9 ♥9 ♥9 ♥9";

describe("a group on the table", () => {
  it.each([
    ["10", "9", true],
    ["9", "9", false],
    ["2", "A", true],
    ["10 10", "9", false],
    ["K", "9 9", false],
    ["3 3 3 3", "2 2 2", true],
    ["2 2 2", "3 3 3 3", false],
    ["4 4 4 4", "3 3 3 3", true],
    ["3 3 3 3 3 3", "K K K K K", true],
    ["9 9 9 9", "9 9 9 9", false],
    [TONG_HUA, "K K K K K K K K K K", true],
    ["K K K K K", TONG_HUA, false],
    ["♠9 ♠9 ♠9 ♠9", TONG_HUA, true],
    ["♣9 ♣9 ♣9 ♣9", TONG_HUA, false],
    ["♦3 ♦3 ♦3 ♦3 ♦3", TONG_HUA, true],
  ])("is beaten: %s on %s: %s", (text, last, beats) => expect(canPlay(group(text), group(last))).toBe(beats));

  it("lets every group lead, weakest first, and leaves the hand alone", () => {
    const hand = ["♥9 ♥9 ♥9 ♥9", "♦9 ♦9 ♦9 ♦9", "K K K K", "3 3 3 3 3", "4 4", "2", "3"].map(group);
    const before = [...hand];
    const weakestFirst = [6, 5, 4, 2, 3, 1, 0].map((at) => hand[at]);
    expect(playable(hand)).toEqual(weakestFirst);
    expect(playable(hand, { ...hand[0]!, cards: [] })).toEqual(weakestFirst);
    expect(playable(hand, group("2 2 2"))).toEqual(weakestFirst.slice(3));
    expect(hand).toEqual(before);
  });
});

it("deals every card into one group", () => {
  const hand = shuffled(Array.from({ length: 16 }, pack52).flat(), seeded(1)).slice(0, 150);
  const groups = dealGroups(hand);
  expect(groups.flatMap(({ cards }) => cards).sort()).toEqual([...hand].sort());
  expect(new Set(groups.map(({ id }) => id)).size).toBe(groups.length);
  expect(dealGroups(cardsOf("♦5 ♦5 ♦5 ♦5 ♣5 ♥5 ♥5 3 A"))).toMatchObject([
    { type: 1, value: 14 },
    { type: 5, value: 5, cards: [5, 5, 5, 5] },
    { type: 3, value: 5 },
    { type: 1, value: 3 },
  ]);
});

describe("the table's engine", () => {
  const logic = new THLLogic();

  it.each([
    ["10 10", "对子10"],
    ["K K K K K", "炸弹 5个K"],
    ["2 2 2 2", "炸弹 4个2"],
    ["♦K ♦K ♦K ♦K ♦K ♦K ♦K ♦K ♦K", "同花 9个K"],
  ])("calls %s %s", (text, name) => expect(logic.describe(group(text))).toBe(name));

  it("has no words for a group of no kind", () => {
    expect(logic.describe({ ...group("3"), type: 0 })).toBe("");
  });

  it("sorts codes of either form, highest first", () => {
    expect(logic.sortLogicValue(["13", "2", "29", "1", "78"])).toEqual(["78", "2", "1", "29", "13"]);
  });
});
