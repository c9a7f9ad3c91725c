/*
 * Checks how hands fall into ready-made groups, which group beats which, and how a turn is judged
 * and offered by those groups. Hands are written as short text, turned into cards and then grouped
 * by dealGroups, so most cases go through the grouping as well as the rule under test.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "../../shared/poker/notation";
import { seeded, shuffled } from "../../shared/random";
import { type CardLayerData, canPlay, dealGroups, groupWords, playable } from "./groups";
import { dealOf, tongHuaOf } from "./room";
import { thlRules } from "./turn";

/** Written short: "7x♥9" are seven nines of hearts. */
const cards = (text: string) =>
  cardsOf(text.replace(/(\d+)x(\S+)/g, (_, count, card) => Array(Number(count)).fill(card).join(" ")));
/**
 * Seven equal cards make a tong hua here. Only the first group is kept, so the text has to
 * describe exactly one.
 */
const group = (text: string): CardLayerData => dealGroups(cards(text), 7)[0]!;

describe("a group on the table", () => {
  // Bombs compare by size before rank, so six threes beat five kings. Colour decides only between
  // tong huas of equal size and rank: spades beat hearts, clubs don't, and four nines never beat
  // four nines.
  it.each([
    ["10", "9", true],
    ["9", "9", false],
    ["2", "A", true],
    ["10 10", "9", false],
    ["K", "9 9", false],
    ["3 3 3 3", "2 2 2", true],
    ["2 2 2", "3 3 3 3", false],
    ["4 4 4 4", "3 3 3 3", true],
    ["6x3", "5xK", true],
    ["4x9", "4x9", false],
    ["7x♥9", "12xK", true],
    ["12xK", "7x♥9", false],
    ["7x♠9", "7x♥9", true],
    ["7x♣9", "7x♥9", false],
    ["8x♦3", "7x♥9", true],
  ])("is beaten: %s on %s: %s", (text, last, beats) => expect(canPlay(group(text), group(last))).toBe(beats));

  it("lets every group lead, weakest first, and leaves the hand alone", () => {
    const hand = ["7x♥9", "7x♦9", "K K K K", "3 3 3 3 3", "4 4", "2", "3"].map(group);
    const before = [...hand];
    // Positions in the hand. Kind sorts first, so the single two comes before the pair of fours;
    // then size, so four kings come before five threes.
    const weakestFirst = [6, 5, 4, 2, 3, 1, 0].map((at) => hand[at]);
    expect(playable(hand)).toEqual(weakestFirst);
    // A last group without cards counts as none, and everything may lead.
    expect(playable(hand, { ...hand[0]!, cards: [] })).toEqual(weakestFirst);
    // Three twos yield only to bombs and tong huas, which are the last four.
    expect(playable(hand, group("2 2 2"))).toEqual(weakestFirst.slice(3));
    expect(hand).toEqual(before);
  });
});

it.each([
  ["10 10", "对子10"],
  ["5xK", "炸弹 5个K"],
  ["9x♦K", "同花 9个K"],
])("%s are called %s", (text, name) => expect(groupWords(group(text))).toBe(name));

// Both sizes come to twelve cards for each pack.
it.each([
  [16, 192],
  [21, 252],
])("deals %i packs in hands of %i cards, in no more groups than the table shows", (ji_fu_pai, size) => {
  const { deck, handSize } = dealOf({ ji_fu_pai });
  expect(handSize).toBe(size);
  const random = seeded(1);
  for (let round = 0; round < 50; round++) {
    const hand = shuffled(deck, random).slice(0, handSize);
    const groups = dealGroups(hand, tongHuaOf({ ji_fu_pai }));
    // The default sort goes by text, not by number, which does no harm as both sides use it: only
    // the contents matter.
    expect(groups.flatMap((one) => one.cards).sort()).toEqual([...hand].sort());
    // A tong hua takes its card as id, the rest of a rank takes 0x40 plus the rank, so the two
    // can't meet.
    expect(new Set(groups.map(({ id }) => id)).size).toBe(groups.length);
    expect(groups.length).toBeLessThanOrEqual(26);
  }
});

describe("a turn", () => {
  const rules = { ji_fu_pai: 16 };
  // Four groups: eight equal fives, a bomb of the other four fives, seven equal kings, and a
  // single three.
  const hand = cards("8x♦5 ♣5 ♥5 ♥5 ♠5 7x♠K 3");
  const judge = (chosen: string, standing = "") =>
    thlRules.judge(cards(chosen), { hand, standing: cards(standing), room: rules });

  // Three fives would be a kind of their own, but they are refused because they break up the bomb
  // of four.
  it.each([
    ["", "", "请选择要出的牌"],
    ["4x♦5", "", "每次出一整组，不可拆开"],
    ["♣5 ♥5 ♥5", "", "每次出一整组，不可拆开"],
    ["3", "2", "牌型大小错误"],
    ["3", "2 2", "牌型选择错误"],
  ])("refuses %j on %j: %s", (chosen, standing, reason) => expect(judge(chosen, standing)).toBe(reason));

  it("offers what may be played, under ids that outlast every play", () => {
    const offers = thlRules.offersFor({ hand, standing: cards("2 2 2"), room: rules });
    expect(offers.map((play) => play.cards)).toEqual(["♣5 ♥5 ♥5 ♠5", "7x♠K", "8x♦5"].map(cards));
    for (const { group, cards } of offers) {
      expect(thlRules.readPlay(cards, rules)?.group).toEqual(group);
      // Filtering by value removes every copy of a card, which is right because equal cards are
      // never split between two groups.
      const left = dealGroups(
        hand.filter((card) => !cards.includes(card)),
        7,
      );
      const others = dealGroups(hand, 7).filter(({ id }) => id !== group.id);
      expect(left).toEqual(others);
    }
    expect(thlRules.readPlay(cards("3 4"), rules)).toBeUndefined();
  });
});
