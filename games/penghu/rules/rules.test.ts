/*
 * Checks which hu findPenghuHu names for a hand and a last card, and what it pays. Seats are put
 * together from a hand and open melds, and the same hand is often tried with the card played,
 * turned or drawn, because the source changes both name and points. The last test passes the same
 * function to findWaits, as a price for each card that may come.
 */
import { describe, expect, it } from "vitest";
import { dahuType, CardGroupType as T } from "../../shared/zipai/codes";
import { findWaits } from "../../shared/zipai/hu";
import type { OfferedCard, ZipaiSeat } from "../../shared/zipai/seat";
import { callPoints, findPenghuHu } from "./rules";

const same = (typ: T, card: number, copies = 3) => ({ typ, cards: new Array<number>(copies).fill(card) });
/**
 * Nothing is declared here: declarations reach findPenghuHu through its terms, as wuDui and wuFu.
 */
const seat = (hand: readonly number[], ...melds: ZipaiSeat["melds"][number][]): ZipaiSeat => ({
  hand,
  melds,
});
const peng = [1, 2, 3].map((card) => same(T.T_PENG, card));

describe("Penghu hu", () => {
  // What counts is how many groups of equal cards there are and where the last card comes from. A
  // third 24 makes the third group beside two melds and the fourth beside three. In the first row
  // 24, 24 and 3 are left over and form no group, while 3, 3 and 19 in the second do, being one
  // number.
  it.each([
    { from: "turned", of: seat([4, 5, 6, 17, 18, 19, 8, 9, 10, 20, 21, 24, 24, 3]), card: 22, hu: undefined },
    {
      from: "turned",
      of: seat([4, 5, 6, 17, 18, 19, 8, 9, 10, 20, 21, 3, 3, 19]),
      card: 22,
      hu: "HU_PING_HU",
    },
    {
      from: "turned",
      of: seat([4, 5, 6, 17, 18, 19, 8, 9, 10, 3, 3, 19, 24, 24]),
      card: 24,
      hu: "HU_PENG_HU",
    },
    { from: "drawn", of: seat([4, 5, 6, 17, 18, 19, 8, 9, 10, 3, 3, 19, 24, 24]), card: 24, hu: "HU_SAO_HU" },
    { from: "played", of: seat([4, 5, 6, 17, 18, 19, 24, 24], ...peng.slice(1)), card: 24, hu: "HU_SAN_DA" },
    {
      from: "drawn",
      of: seat([4, 5, 6, 17, 18, 19, 24, 24], ...peng.slice(1)),
      card: 24,
      hu: "HU_SAO_SAN_DA",
    },
    { from: "played", of: seat([4, 5, 6, 24, 24], ...peng), card: 24, hu: "HU_SI_QING" },
    { from: "drawn", of: seat([4, 5, 6, 24, 24], ...peng), card: 24, hu: "HU_SAO_SI_QING" },
    { from: "turned", of: seat([4, 5, 6, 9, 9], ...peng), card: 3, hu: "HU_PAO_HU" },
    {
      from: "drawn",
      of: seat([4, 5, 6, 9, 9, 17, 18, 19], peng[0]!, same(T.T_CAN, 10)),
      card: 10,
      hu: "HU_TI_LONG_LIANG_HU",
    },
  ] as const)("with $card $from: $hu", ({ from, of, card, hu }) => {
    const found = findPenghuHu(of, {}, { card, from });
    // A row without a hu expects undefined, which passes through here unchanged.
    expect(found?.hu_type).toBe(hu && dahuType[hu]);
  });

  it("pays more for more groups of equal cards, and for what was declared", () => {
    const four = seat([4, 5, 6, 24, 24], ...peng);
    const xi = (terms: object, from: OfferedCard["from"]) =>
      findPenghuHu(four, terms, { card: 24, from })?.xi;
    // Drawing the card adds 2 to the 10, and the declaration another 6.
    expect([xi({}, "played"), xi({}, "drawn"), xi({ wuDui: true }, "drawn")]).toEqual([10, 12, 18]);
    expect([xi({ dearSiQing: true }, "played"), xi({ dearSiQing: true }, "drawn")]).toEqual([12, 14]);
    const five = seat([24, 24], ...peng, same(T.T_WEI, 8));
    // Five groups still go by the name for four, unless wuFu was declared.
    expect(findPenghuHu(five, {}, { card: 24, from: "played" })?.hu_type).toBe(dahuType.HU_SI_QING);
    expect(findPenghuHu(five, { wuFu: true }, { card: 24, from: "played" })?.hu_type).toBe(dahuType.HU_WU_FU);
    // The melds include the one just called: the first two calls bring 1 point each, the third 4
    // and the fourth 8.
    expect([1, 2, 3, 4].map((n) => callPoints(T.T_PENG, [...peng, same(T.T_PENG, 4)].slice(0, n)))).toEqual([
      1, 1, 4, 8,
    ]);
  });

  it("takes seven pairs, with three equal cards only where the room allows it", () => {
    const pairs = [1, 1, 4, 4, 7, 7, 18, 18, 21, 21, 24, 24, 26];
    const won: OfferedCard = { card: 26, from: "drawn" };
    expect(findPenghuHu(seat([...pairs, 9]), { qidui_can: 1 }, won)?.hu_type).toBe(dahuType.HU_QI_DUI);
    // Five pairs, the 26 with its match, and two of the three 1s make seven pairs; the third 1 is
    // the spare card, as the 9 is above. With `qidui_can` 1 this is refused, and a T_PENG doesn't
    // serve even without that option.
    const triple = seat(pairs.slice(2), same(T.T_CAN, 1));
    expect(findPenghuHu(triple, { qidui_can: 0 }, won)?.hu_type).toBe(dahuType.HU_QI_DUI);
    expect(findPenghuHu(triple, { qidui_can: 1 }, won)).toBeUndefined();
    expect(findPenghuHu(seat(pairs.slice(2), same(T.T_PENG, 1)), {}, won)).toBeUndefined();
  });

  it("gives the waits with what they pay", () => {
    const worth = (of: ZipaiSeat, won: OfferedCard) => findPenghuHu(of, {}, won)?.xi;
    // The fourth 1, 2 or 3 joins its meld for 5 points. An 8 goes with the two 24s, being the same
    // number, for only 2. A 24 is worth the 12 of a drawn card, not the 10 of a played one.
    expect(findWaits(seat([4, 5, 6, 24, 24], ...peng), worth)).toEqual({ 1: 5, 2: 5, 3: 5, 8: 2, 24: 12 });
  });
});
