/*
 * Checks the numbers of the protocol and the groups into which `MahjongLogic` splits a hand.
 * Readings are compared as text, with groups in the order found and the pair last.
 */
import { describe, expect, it } from "vitest";
import MahjongLogic, { type Decomposition } from "./mahjong-logic";
import { tiles } from "./testing";

/** Groups as text: a wildcard that stands in is marked with a star. */
const shown = (found: Decomposition[]) =>
  found.map((groups) =>
    groups.map((group) => group.map(({ value, laizi }) => value + (laizi ? "*" : "")).join(" ")).join(" | "),
  );

describe("the protocol's numbers", () => {
  // The samples are spread over both lists, so a shift in the numbering before one of them shows.
  it("count on without gaps", () => {
    const { OperationType: op, HuType: hu } = MahjongLogic;
    expect([op.WIK_PENG, op.WIK_AN_GANG, op.WIK_BAN_BAN, op.WIK_NEED, op.WIK_NEED_NO]).toEqual([
      5, 28, 56, 73, 82,
    ]);
    expect([hu.HU_TIAN, hu.HU_QIANG_GANG, hu.HU_258_JIANG, hu.HU_QI_DUI, hu.HU_HAO_HUA]).toEqual([
      1, 15, 69, 86, 110,
    ]);
  });
});

describe("reading a hand as groups", () => {
  // For `w11112223` only the pair of twos leaves a rest that works, w111123, and triplet first or
  // run first gives two readings.
  it.each([
    ["a hand of the wrong length", "w111222333444", []],
    ["a run beside its own pair", "w11123", ["1 2 3 | 1 1"]],
    ["a wildcard in the pair", "w5671 HZ", ["5 6 7 | 1 1*"]],
    ["the same groups in two orders", "w11112223", ["1 1 1 | 1 2 3 | 2 2", "1 2 3 | 1 1 1 | 2 2"]],
    ["wildcards below the end of a suit", "w11 b89 HZ", ["23* 24 25 | 1 1"]],
    ["wildcards that are left over", "w1 HZ HZ HZ HZ", ["1 1*"]],
    ["nothing but wildcards", "HZ HZ", ["65* 65*"]],
    ["no run of winds", "w11 F2 F3 F4", []],
    ["no run of flowers", "w11 C X Q", []],
  ])("finds %s", (_, hand, found) => {
    const logic = new MahjongLogic();
    logic.data = tiles(hand);
    expect(shown(logic.match())).toEqual(found);
    // `match` has to take its pairs out of a copy and leave the hand as it was.
    expect(logic.data).toEqual(tiles(hand));
  });

  it("uses the wildcards that it is given", () => {
    const logic = new MahjongLogic();
    // The new set replaces the default, so the red dragons are real tiles here and pair without a
    // star.
    logic.laizi = new Set(tiles("w9"));
    logic.data = tiles("HZ HZ w129");
    expect(shown(logic.match())).toEqual(["1 2 3* | 65 65"]);
  });

  it.each([
    ["w9 HZ", []],
    ["w9 HZ HZ", ["9 9* 9*", "7* 8* 9"]],
    ["F3 HZ HZ", ["51 51* 51*"]],
    ["w123 HZ HZ HZ", ["1 2 3 | 65* 65* 65*", "1 1* 1* | 2 3 4*"]],
  ])("reads %s as groups of three alone", (hand, found) => {
    const logic = new MahjongLogic();
    const { analyseMap, mahjongSet, allLai } = logic.getAnalyseData(tiles(hand), logic.laizi);
    // `getHu` skips the length check of `match`; sets leave order and repeats out of the
    // comparison.
    expect(new Set(shown(logic.getHu(analyseMap, mahjongSet, allLai)))).toEqual(new Set(found));
  });
});
