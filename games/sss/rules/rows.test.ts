/*
 * Checks which kind `readRow` finds in a row, and that its strengths put rows of different kinds
 * and sizes in one order. Cards are written as text and read by `cardsOf`. Strengths are only
 * compared with each other, so their numbers may change as long as the order stays.
 */
import { describe, expect, it } from "vitest";
import { cardsOf } from "./fixtures";
import { readRow, SSSLogicType, type SSSOrder } from "./rows";

const { ERROR, WU_LONG, DOUBLE, TWO_PAIRS, THREE, SHUN, TONG_HUA, HU_LU, TIE_ZHI, TONG_HUA_SHUN, WU_TONG } =
  SSSLogicType;

describe("rows", () => {
  it.each([
    ["K♠ K♥ 5♦", DOUBLE],
    ["7♣ 7♦ 7♥", THREE],
    // A front row knows neither straights nor flushes.
    ["A♠ 2♠ 3♠", WU_LONG],
    ["A♠ 2♥ 3♦ 4♣ 5♠", SHUN],
    ["A♠ 2♠ 3♠ 4♠ 5♠", TONG_HUA_SHUN],
    ["10♠ J♥ Q♦ K♣ A♠", SHUN],
    ["10♥ J♥ Q♥ K♥ A♥", TONG_HUA_SHUN],
    ["K♠ A♥ 2♦ 3♣ 4♠", WU_LONG],
    ["2♦ 4♦ 6♦ 8♦ 10♦", TONG_HUA],
    // Two packs: a flush may hold a pair, a full house may have one suit.
    ["9♦ 9♦ 6♦ 8♦ 10♦", TONG_HUA],
    ["9♦ 9♦ 9♦ 8♦ 8♦", HU_LU],
    ["3♠ 9♣ 9♦ 9♥ 9♠", TIE_ZHI],
    ["9♠ 9♣ 9♦ 9♥ 9♠", WU_TONG],
    ["9♠ 9♣ 9♦ 8♥ 7♠", THREE],
    ["9♠ 9♣ 8♦ 8♥ 7♠", TWO_PAIRS],
    ["9♠ 9♣ 8♦ 2♥ 7♠", DOUBLE],
    ["9♠ 9♣ 8♦ 2♥", ERROR],
    ["9♠ 9♣ 8♦ 2♥ 7♠ 6♠", ERROR],
  ])("%s is kind %i", (cards, kind) => expect(readRow(cardsOf(cards)).kind).toBe(kind));

  const a5Smallest: SSSOrder = { a5Smallest: true };
  // The flag tells whether the second row wins. Three cards can meet five because their digits are
  // filled up with zeros: K-K-5 becomes D5000 and loses to K-K-9-4-2 with D9420. A-2-3-4-5 has the
  // top 14, above the 13 of a straight up to the king, but 1 with `a5Smallest`.
  it.each<[first: string, second: string, second_beats_first: boolean, order?: SSSOrder]>([
    ["K♠ K♥ 5♦", "K♣ K♦ 9♠ 4♥ 2♣", true],
    ["A♠ K♥ Q♦", "10♠ J♥ Q♠ K♣ A♦", true],
    ["7♠ 7♥ 7♦", "9♠ 9♥ 8♦ 8♣ K♣", false],
    ["A♠ K♥ 9♦ 5♣ 3♠", "A♥ K♦ 8♣ 6♠ 4♠", false],
    ["A♠ K♥ 9♦ 5♣ 3♠", "A♥ K♦ 9♣ 6♠ 2♠", true],
    ["K♠ Q♥ J♦ 10♣ 9♠", "A♥ 2♦ 3♣ 4♠ 5♠", true],
    ["K♠ Q♥ J♦ 10♣ 9♠", "A♥ 2♦ 3♣ 4♠ 5♠", false, a5Smallest],
    ["2♠ 3♥ 4♦ 5♣ 6♠", "A♥ 2♦ 3♣ 4♠ 5♠", false, a5Smallest],
    ["A♥ 2♥ 3♥ 4♥ 5♥", "2♠ 3♠ 4♠ 5♠ 6♠", true, a5Smallest],
    ["A♥ 2♦ 3♣ 4♠ 5♠", "10♠ J♥ Q♠ K♣ A♦", true],
    ["A♦ K♦ Q♦ J♦ 9♦", "3♥ 3♥ 2♥ 4♥ 5♥", true],
    ["K♦ K♦ 5♦ 3♦ 2♦", "Q♥ Q♥ J♥ J♥ 5♥", true],
    ["K♠ K♥ 2♦ 2♣ 3♠", "Q♠ Q♥ J♦ J♣ A♠", false],
    ["2♠ 2♥ 2♦ A♣ K♠", "3♠ 3♥ 3♦ 4♣ 5♠", true],
  ])("%s against %s", (first, second, beaten, order) => {
    const [a, b] = [first, second].map((cards) => readRow(cardsOf(cards), order).strength);
    expect(b! > a!).toBe(beaten);
    // A draw would pass for "not beaten" in the line above, so equal strengths are ruled out
    // separately.
    expect(b!).not.toBe(a!);
  });

  it("draws rows of the same cards, whatever their suits", () => {
    const strength = (cards: string) => readRow(cardsOf(cards)).strength;
    expect(strength("10♠ J♥ Q♦ K♣ A♠")).toBe(strength("10♥ J♠ Q♣ K♦ A♦"));
    expect(strength("A♠ K♥ 9♦ 5♣ 3♠")).toBe(strength("A♥ K♦ 9♣ 5♠ 3♥"));
  });
});
