/*
 * Checks the order in which rows are shown and players' hands revealed. Ordinary rows are sorted
 * place by place, special hands as a whole, and both are traced back to their players by `index`.
 */
import { describe, expect, it } from "vitest";
import { revealsOf } from "./comparison";
import { cardsOf } from "./fixtures";
import { groupOf, inDisplayOrder, type SSSCardGroup } from "./groups";
import { rankOf, SSSLogicType } from "./rows";

const hand = (...rows: string[]) => ({ group: rows.map((row) => groupOf(cardsOf(row))) });
/**
 * Only the back row carries the kind, which is where `isSpecial` looks. The cards stay as written,
 * so a test can see whether they get sorted.
 */
const special = (kind: SSSLogicType, ...rows: string[]): { group: SSSCardGroup[] } => ({
  group: rows.map((row, place) => ({ cards: cardsOf(row), cardsType: place ? 0 : kind })),
});

describe("a comparison", () => {
  it.each([
    ["9♠ K♠ 9♥ K♥ 9♦", SSSLogicType.HU_LU, [9, 9, 9, 13, 13]],
    ["5♠ K♠ 5♥ K♥ 2♦", SSSLogicType.TWO_PAIRS, [13, 13, 5, 5, 2]],
    ["3♠ 4♥ A♠ 5♥ 2♦", SSSLogicType.SHUN, [14, 5, 4, 3, 2]],
    ["A♠ 4♥ K♠ 5♥ 2♦", SSSLogicType.SAN_SHUN_ZI, [2, 4, 5, 13, 14]],
  ])("shows %s of kind %i in order", (cards, cardsType, ranks) =>
    expect(inDisplayOrder({ cards: cardsOf(cards), cardsType }).map(rankOf)).toEqual(ranks),
  );

  // The null and the empty entry reveal nothing but still count, so the last hand has index 3.
  // Middle rows differ only in the last card, 5 against 6.
  it("reveals rows from the weakest on and keeps special hands apart", () => {
    const order = revealsOf([
      hand("A♠ A♥ A♦ 3♠ 3♥", "K♠ K♥ 9♦ 8♣ 5♠", "Q♠ Q♥ 2♦"),
      null,
      special(SSSLogicType.SAN_TONG_HUA, "K♣ 2♣ 9♣ 5♣ 4♣", "A♣ 7♦ 8♦ J♦ K♦", "3♣ 6♣ 7♣"),
      hand("4♠ 4♥ 4♦ 5♦ 5♥", "K♣ K♦ 9♥ 8♠ 6♠", "Q♣ Q♦ 2♠"),
      {},
    ]);
    expect(order.weislic.map(({ index }) => index)).toEqual([3, 0]);
    expect(order.zhongslic.map(({ index }) => index)).toEqual([0, 3]);
    // Equal cards: the suit of the first one decides.
    expect(order.touslic.map(({ index }) => index)).toEqual([3, 0]);
    expect(order.tesslic.map(([back]) => [back.index, back.cards])).toEqual([[2, cardsOf("K♣ 2♣ 9♣ 5♣ 4♣")]]);
  });

  it("orders several special hands by kind and then by their back rows", () => {
    const { tesslic } = revealsOf([
      special(SSSLogicType.LIU_DUI_BAN, "9♣ 3♣", "2♦", "4♦"),
      special(SSSLogicType.SAN_TONG_HUA, "K♣ 2♦", "2♦", "4♦"),
      special(SSSLogicType.SAN_TONG_HUA, "Q♣ 2♣", "2♦", "4♦"),
    ]);
    // Sorted cards are compared by their numbers, not ranks: 2♦ is 2 and 2♣ is 18, so hand 1 comes
    // before hand 2 despite its king.
    expect(tesslic.map(([back]) => back.index)).toEqual([1, 2, 0]);
    expect(tesslic[0]![0].cards).toEqual(cardsOf("2♦ K♣"));
  });
});
