/*
 * Feeds PDKLogic with cards written as short rank strings, which `cardsOf` turns into codes, and
 * compares the kind, order or list that comes back. Two instances serve most tests, one without
 * options and one with the optional patterns switched on. Both get their room once, before the
 * tests start, and are only asked questions afterwards, so the order of the tests doesn't matter.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { cardsOf } from "./fixtures";
import { PDKLogic } from "./logic";
import { dealOf } from "./room";

const logicWith = (params: object) => {
  const logic = new PDKLogic();
  logic.setRoomInfo({ roomInfo: { params: JSON.stringify(params) } });
  return logic;
};
const plain = logicWith({});
const every = logicWith({ san_yi: 1, si_san: 1, aaa: 1, zha_chai: 1 });

describe("PDKLogic", () => {
  // Length decides before ranks do: 7778 fits no shape until san_yi allows one follower, while
  // 77778 has the five cards of three and two, so the fourth 7 simply goes along as a follower.
  // JQKA2 fails because a run stops at the ace, rank 14.
  it.each([
    ["", plain, PDKLogic.CT_ERROR],
    ["7", plain, PDKLogic.CT_SINGLE],
    ["77", plain, PDKLogic.CT_DOUBLE],
    ["xX", plain, PDKLogic.CT_ROCKET],
    ["777", plain, PDKLogic.CT_ERROR],
    ["34567", plain, PDKLogic.CT_SINGLE_LINE],
    ["3456", plain, PDKLogic.CT_ERROR],
    ["JQKA2", plain, PDKLogic.CT_ERROR],
    ["A2345", plain, PDKLogic.CT_ERROR],
    ["3456789TJQKA", plain, PDKLogic.CT_SINGLE_LINE],
    ["KKAA", plain, PDKLogic.CT_DOUBLE_LINE],
    ["AA22", plain, PDKLogic.CT_ERROR],
    ["3355", plain, PDKLogic.CT_ERROR],
    ["77789", plain, PDKLogic.CT_THREE_TAKE_DOUBLE],
    ["77778", plain, PDKLogic.CT_THREE_TAKE_DOUBLE],
    ["7778", plain, PDKLogic.CT_ERROR],
    ["7778", every, PDKLogic.CT_THREE_TAKE_SINGLE],
    ["333444 5678", plain, PDKLogic.CT_THREE_LINE_TAKE_DOUBLE],
    ["333555 6789", plain, PDKLogic.CT_ERROR],
    ["333444 56", plain, PDKLogic.CT_ERROR],
    ["333444 56", every, PDKLogic.CT_THREE_LINE_TAKE_SINGLE],
    ["7777", every, PDKLogic.CT_BOMB],
    ["AAA", every, PDKLogic.CT_BOMB],
    ["AAA", plain, PDKLogic.CT_ERROR],
    ["7777 89T", every, PDKLogic.CT_FOUR_TAKE_THREE],
    ["7777 89T", plain, PDKLogic.CT_ERROR],
  ])("reads %s", (cards, logic, kind) => {
    expect(logic.getCardType(cardsOf(cards))).toBe(kind);
    // Card rows hold codes as decimal text, which has to read the same as numbers.
    expect(logic.getCardType(cardsOf(cards).map(String))).toBe(kind);
    // Whatever may be played at any time may also be played last.
    if (kind) expect(logic.getOutCardType(cardsOf(cards))).toBe(kind);
  });

  // Too few followers are fine here, too many are not: 333444 567 has three for two triples, which
  // rounds up to two each, but 777 89T has three for one. With zha_chai 0, 7777 8 is tried as a
  // four before it can be read as three and two.
  it.each([
    ["777", plain, PDKLogic.CT_THREE],
    ["7778", plain, PDKLogic.CT_THREE_TAKE_SINGLE],
    ["333444", plain, PDKLogic.CT_THREE_LINE],
    ["333444 5", plain, PDKLogic.CT_THREE_LINE_TAKE_SINGLE],
    ["333444 567", plain, PDKLogic.CT_THREE_LINE_TAKE_DOUBLE],
    ["777 888 TTT Q", plain, PDKLogic.CT_THREE_LINE_TAKE_DOUBLE],
    ["777 89T", plain, PDKLogic.CT_ERROR],
    ["7777 89", every, PDKLogic.CT_FOUR_TAKE_THREE],
    ["7777 8", logicWith({ si_san: 1, zha_chai: 0 }), PDKLogic.CT_FOUR_TAKE_THREE],
  ])("reads %s as last cards", (cards, logic, kind) =>
    expect(logic.getOutCardType(cardsOf(cards))).toBe(kind),
  );

  it("reads a gold room's options from its level", () => {
    // The aces count as a bomb although `aaa` stands only in the nested level settings.
    const gold = logicWith({ zha_chai: 1, cnf: { params: { aaa: 1 } } });
    expect(gold.getCardType(cardsOf("AAA"))).toBe(PDKLogic.CT_BOMB);
  });

  it("puts the deciding cards first, so that plays of a kind compare by them", () => {
    const first = (cards: string) => plain.getLogicValue(plain.sortOutCard(cardsOf(cards))[0]!);
    // In the third set 4 leads and not 6: the run is 444333, and 666 goes along with the 5 as its
    // four followers. The last set is no pattern, so plain rank order puts a two, 15, in front.
    expect(["56789", "KK 777", "333 444 5 666", "22 AA K"].map(first)).toEqual([9, 7, 4, 15]);
    const hand = ["3", "49", "78", "13"];
    // The caller's own array must come back sorted, still as text; the ranks here are 3, 14, 16
    // and 13.
    expect(plain.sortCard(hand)).toBe(hand);
    expect(hand).toEqual(["78", "49", "13", "3"]);
  });

  it("sorts and arranges without losing or inventing a card", () => {
    const random = seeded(5);
    for (let size = 1; size <= 16; size++) {
      const cards = shuffled(dealOf(4).deck, random).slice(0, size);
      const kept = [...cards].sort();
      expect([plain.sortOutCard(cards).sort(), every.sortCard([...cards]).sort()]).toEqual([kept, kept]);
    }
  });

  it("counts groups for the bomb check and the planes", () => {
    const cards = cardsOf("AAA 7777 88");
    expect(plain.analyseCard(cards, true)).toEqual({
      fourCount: 1,
      fourCardData: [7, 7, 7, 7],
      threeCount: 1,
      threeCardData: [1, 1, 1],
    });
    // Without the second argument the four sevens also give a triple, and since groups come lowest
    // first, 7 precedes the ace, whose face is 1.
    expect(plain.getThreeList(plain.analyseCard(cards).threeCardData)).toEqual([7, 1]);
    expect(plain.getCardValue(plain.getShunZiMaxCardVale(cardsOf("TJQKA")))).toBe(1);
  });

  it("finds the pairs above a pair and honours the split value it is given", () => {
    const pairs = plain.findTipsDouble(cardsOf("99 JJJ 5555 KKKK"), cardsOf("88"));
    expect(pairs.map(([card]) => plain.getCardValue(card!))).toEqual([9, 11, 13]);
    // With 0 the four kings can only go out as a bomb; with 1 a pair of them is offered as well.
    expect(plain.getCanOut(cardsOf("KKKK"), cardsOf("88"), 0)).toHaveLength(1);
    expect(plain.getCanOut(cardsOf("KKKK"), cardsOf("88"), 1)).toHaveLength(2);
  });

  it("says why picked cards can't be played, by the room's own options", () => {
    const hand = cardsOf("7777 8").map(String);
    const whyNot = (logic: PDKLogic) => logic.whyNot([hand[0]!], hand, ["5"]);
    expect([whyNot(plain), whyNot(logicWith({ zha_chai: 0 }))]).toEqual([undefined, "炸弹不可拆"]);
  });

  it.each([
    ["3456778", "876543"],
    ["34567 9", "76543"],
    ["777 8 9 T", "77798"],
    // Still being picked card by card: left alone.
    ["777 8", "7778"],
    ["333444", "444333"],
    ["33445", ""],
    ["334455667", ""],
    ["3 4", ""],
    ["3 4 9", ""],
  ])("of the picked cards %s it keeps %j", (picked, kept) => {
    const cards = cardsOf(picked);
    // 3456778 is no pattern as a whole, so the longest play in it wins, the straight 3 to 8. In
    // 33445 the 5 is the only lone card and the ranks are neighbours, so it may still become a
    // pair and nothing is selected.
    const best = plain.searchBestCard(plain.analyseCard(cards, true), cards);
    // `getLogicValue` can be handed over unbound because it doesn't use `this`. The joined ranks
    // stay readable as none of the expected cards is above 9.
    expect(best.map(plain.getLogicValue).join("")).toBe(kept);
  });
});
