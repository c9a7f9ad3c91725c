/*
 * Checks the facade that the table's views call, with small hands written as text: cards turns
 * them into codes and text turns results back for comparison. Two shared objects serve the tests,
 * a Changsha room and one with tan72 off. Between calls they keep nothing but their orders by
 * trump, so the tests don't depend on each other.
 */
import { describe, expect, it } from "vitest";
import { SDH_GameLogic } from "./sdh-game-logic";
import { SDH_Global } from "./sdh-global";
import { cards, text } from "./testing";
import { sdhRoom } from "./variants";

const SPADES = 0x30;
const logic = new SDH_GameLogic(sdhRoom(SDH_Global.SDH_TYPE_CHANGSHA_2));
const chaling = new SDH_GameLogic(sdhRoom(SDH_Global.SDH_TYPE_ZZEQG, { tan72: 0 }));

describe("the rules as the table calls them", () => {
  it("hands every list that it judges back sorted", () => {
    const hand = cards("♣5 ♥9 ♠5 ♥X ♥9 王");
    const lead = cards("♥K ♥A ♥A ♥K");
    // The hand holds three hearts and all are selected, so ♣5 may fill the fourth place.
    const selection = cards("♥9 ♣5 ♥X ♥9");
    expect(logic.getCompareCardData(hand, lead, selection, SPADES)).toBe(true);
    expect([hand, lead, selection].map(text)).toEqual(["王 ♠5 ♥X ♥9 ♥9 ♣5", "♥A ♥A ♥K ♥K", "♥X ♥9 ♥9 ♣5"]);

    const play = cards("♥9 ♥X ♥9 ♥X");
    expect(logic.getOutCardType(play, SPADES)).toBe(3);
    expect(text(play)).toBe("♥X ♥X ♥9 ♥9");
  });

  it("lets a leader throw only where throws are allowed", () => {
    // Two different jokers are a throw, whose form lies above CT_DOUBLE_LINE and so needs
    // allowThrow.
    expect(logic.getTheFirstCanOut(cards("王 小"), SPADES, true)).toBe(true);
    expect(logic.getTheFirstCanOut(cards("王 小"), SPADES, false)).toBe(false);
    expect(logic.getTheFirstCanOut(cards("♥5 ♥6"), SPADES, true)).toBe(false);
    expect(logic.getTheFirstCanOut([], SPADES, true)).toBe(false);
  });

  it("has no hint and no legal follow without a lead or a hand", () => {
    expect(logic.getCanAutoOutCard([], cards("♥5"), SPADES)).toBe(false);
    expect(logic.getCanAutoOutCard(cards("♥5"), [], SPADES)).toBe(false);
    expect(logic.getCompareCardData(cards("♥5"), [], [], SPADES)).toBe(false);
  });

  it("counts the hand for the trump choice, where only the permanent trumps are trumps yet", () => {
    const hand = cards("王 王 小 ♠7 ♠7 ♥2 ♥A ♥A ♥5 ♦5");
    // Without a trump argument 0x40 applies: 王 王 小 ♠7 ♠7 ♥2 make six trumps with two pairs, and
    // spades count none.
    const counts = [0x00, 0x10, 0x20, 0x30, 0x40].map((colour) => logic.getColorCountAndBouble(hand, colour));
    expect(counts.map(({ ColorNum, DoubleNum }) => [ColorNum, DoubleNum])).toEqual([
      [1, 0],
      [0, 0],
      [3, 1],
      [0, 0],
      [6, 2],
    ]);
    // With hearts as trumps the pair of ♥A joins those of 王 and ♠7.
    expect(logic.getPlayerMainDouble(hand, 0x20)).toBe(3);
  });

  it("tells side cards from trumps", () => {
    const sides = (rules: SDH_GameLogic, main?: number) =>
      text(cards("王 ♥7 ♥2 ♥X ♠K ♥K").filter((card) => rules.isfupai(card, main)));
    expect(sides(logic)).toBe("♥X ♠K ♥K");
    expect(sides(logic, SPADES)).toBe("♥X ♥K");
    expect(sides(new SDH_GameLogic(sdhRoom(13)))).toBe("♥7 ♠K ♥K");
    expect(sides(chaling)).toBe("♥X ♠K ♥K");
    // For 0x50 isfupai answers before it looks up any colour, so even 王 is a side card.
    expect(sides(chaling, 0x50)).toBe("王 ♥7 ♥2 ♥X ♠K ♥K");
  });

  it("warns before a tractor of any colour is broken, except where none has to be kept", () => {
    const hand = cards("♠5 ♥K ♥K ♥Q ♥Q ♣9 ♣9");
    expect(logic.findDOUBLE_LINE(hand, cards("♥Q"), SPADES)).toBe(true);
    expect(logic.findDOUBLE_LINE(hand, cards("♣9 ♣9"), SPADES)).toBe(false);
    // Here the search is skipped, although ♥Q belongs to ♥K ♥K ♥Q ♥Q.
    expect(chaling.findDOUBLE_LINE(hand, cards("♥Q"), SPADES)).toBe(false);
    const withOption = new SDH_GameLogic(sdhRoom(SDH_Global.SDH_TYPE_ZZEQG, { tan72: 1 }));
    expect(withOption.findDOUBLE_LINE(hand, cards("♥Q"), SPADES)).toBe(true);
  });
});

// The expected names are two hex digits: ♣X is 1 * 16 + 10, so 0x1A, and ♦A keeps its leading
// zero.
it("names the pictures of the cards", () =>
  expect(cards("小 王 ♣X ♦A ♠K").map(SDH_Global.getPokeStr)).toEqual([
    "0x41",
    "0x42",
    "0x1A",
    "0x01",
    "0x3D",
  ]));
