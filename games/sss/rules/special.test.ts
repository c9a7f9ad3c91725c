/*
 * Gives written-out hands to specialHand and checks which kind it finds, if any, and how it lays
 * the three rows. The tests behind it run in a fixed order and the first that passes decides, so
 * hands that fit more than one kind pin that order down.
 */
import { describe, expect, it } from "vitest";
import { cardsOf, ranksOf } from "./fixtures";
import { SSSLogicType } from "./rows";
import { specialHand } from "./special";

/**
 * The kind is written over the type of the back row, which comes first; an ordinary hand gives
 * undefined.
 */
const kindOf = (hand: string) => specialHand(cardsOf(hand))?.[0]?.cardsType;

describe("special hands", () => {
  // The first hand also holds three fours of a kind, and the six pairs with a 10 would also pass
  // as LIU_DUI_BAN: the test that stands earlier must win.
  it.each([
    ["J♠ J♥ J♦ J♣ Q♠ Q♥ Q♦ Q♣ K♠ K♥ K♦ K♣ A♠", SSSLogicType.SHI_ER_HUANG_ZU],
    ["3♠ 3♥ 3♦ 3♣ Q♠ Q♥ Q♦ Q♣ K♠ K♥ K♦ K♣ A♠", SSSLogicType.SAN_FEN_TIAN_XIA],
    ["3♠ 3♥ 3♦ 7♣ 7♠ 7♥ Q♦ Q♣ Q♠ K♥ K♦ K♣ A♠", SSSLogicType.SI_TAO_CHONG_SAN],
    ["3♠ 3♥ 5♦ 5♣ 7♠ 7♥ 9♦ 9♣ Q♠ Q♥ K♦ K♣ A♠", SSSLogicType.LIU_DUI_BAN],
    ["3♠ 3♥ 3♦ 3♣ 7♠ 7♥ 7♦ 7♣ Q♠ Q♥ K♦ K♣ A♠", SSSLogicType.LIU_DUI_BAN],
    ["3♠ 3♥ 5♦ 5♣ 7♠ 7♥ 9♦ 9♣ Q♠ Q♥ K♦ K♣ K♠", SSSLogicType.WU_DUI_CHONG_SAN],
    ["2♠ 2♥ 3♦ 3♣ 5♠ 5♥ 7♦ 7♣ 8♠ 8♥ 9♦ 9♣ 10♠", SSSLogicType.QUAN_XIAO],
    ["8♠ 8♥ 9♦ 9♣ 9♠ 10♥ J♦ J♣ Q♠ Q♥ K♦ K♣ A♠", SSSLogicType.QUAN_DA],
    ["2♠ 2♣ 4♠ 6♣ 7♠ 8♣ 9♠ 10♠ J♣ Q♠ Q♣ A♣ A♠", SSSLogicType.COU_YI_SE],
    ["A♠ 2♥ 3♦ 4♣ 5♠ 6♥ 7♦ 8♣ 9♠ 10♥ J♦ Q♣ K♠", SSSLogicType.YI_TIAO_LONG],
    ["A♠ 2♠ 3♠ 4♠ 5♠ 6♠ 7♠ 8♠ 9♠ 10♠ J♠ Q♠ K♠", SSSLogicType.QING_LONG],
    ["2♠ 6♠ J♠ 2♥ 4♥ 6♥ 8♥ A♥ 2♣ 4♣ 8♣ 9♣ K♣", SSSLogicType.SAN_TONG_HUA],
    ["2♠ 3♠ 4♠ 5♠ 7♠ 8♠ 9♠ J♠ Q♠ K♠ 2♥ 6♥ K♥", SSSLogicType.SAN_TONG_HUA],
    ["2♠ 6♠ J♠ Q♠ 2♥ 4♥ 5♥ 6♥ 7♥ 8♥ 10♥ Q♥ A♥", undefined],
    ["K♠ Q♠ J♠ 10♠ 9♠ 7♥ 6♥ 5♥ 4♥ 3♥ 10♣ 9♣ 8♣", SSSLogicType.SAN_TONG_HUA_SHUN],
    // Up to the ace is a straight flush like any other.
    ["A♠ K♠ Q♠ J♠ 10♠ 7♥ 6♥ 5♥ 4♥ 3♥ 10♣ 9♣ 8♣", SSSLogicType.SAN_TONG_HUA_SHUN],
    ["A♠ K♦ Q♠ J♠ 10♠ 7♥ 6♥ 5♣ 4♥ 3♥ 7♣ 6♦ 5♠", SSSLogicType.SAN_SHUN_ZI],
    ["A♠ K♦ Q♠ J♠ 10♠ 5♥ 4♣ 3♥ 2♥ A♥ 3♣ 2♦ A♣", SSSLogicType.SAN_SHUN_ZI],
    ["A♠ K♦ Q♠ J♠ 9♠ 7♥ 6♥ 5♣ 4♥ 3♥ 7♣ 6♦ 5♠", undefined],
  ])("%s", (hand, kind) => expect(kindOf(hand)).toBe(kind));

  // In the second hand each 3 would need a straight of its own, but there is only one 4 and no 2.
  it.each([
    ["2♠ 3♠ 4♠ 5♠ 7♠ 8♠ 9♠ J♠ Q♠ K♠ 2♥ 6♥ K♥", ["KQJ98", "75432", "K62"]],
    ["A♠ K♦ Q♠ J♠ 10♠ 9♥ 8♥ 7♣ 6♥ 5♥ 4♣ 3♦ 3♠", undefined],
    ["A♠ K♦ Q♠ J♠ 10♠ 9♥ 8♥ 7♣ 6♥ 5♥ 8♣ 7♦ 6♠", ["AKQJT", "98765", "876"]],
  ])("arranges %s into three rows of its kind", (hand, rows) => {
    expect(specialHand(cardsOf(hand))?.map(({ cards }) => ranksOf(cards))).toEqual(rows);
  });
});
