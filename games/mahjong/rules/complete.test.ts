/*
 * Tests the shape checks for hands in two ways. The quick answer of `isComplete` is compared over
 * many random hands with the full search of `MahjongLogic`, which lists the ways to read a hand;
 * tables of written hands then cover the shape options and the two special hands.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { isComplete, sevenPairs, thirteenOrphans } from "./complete";
import MahjongLogic from "./mahjong-logic";
import { tiles } from "./testing";
import { countTiles, KINDS, SUIT_TILES } from "./tiles";

const HZ = tiles("HZ");
/**
 * Red dragons count as wildcards here; tests that need them as ordinary tiles call `countTiles`
 * without the second argument.
 */
const counted = (hand: string) => countTiles(tiles(hand), HZ);

describe("a complete hand", () => {
  it("is what the full reading of the hand finds one for", () => {
    const random = seeded(7);
    const logic = new MahjongLogic();
    const results = new Map([
      [true, 0],
      [false, 0],
    ]);
    for (let i = 0; i < 1500; i++) {
      // Few kinds and some wildcards make about as many complete hands as others.
      const kinds = shuffled(i % 2 ? SUIT_TILES.slice(0, 12) : KINDS, random).slice(0, 4 + (i % 6));
      const deck = shuffled([...kinds, ...kinds, ...kinds, ...kinds, ...HZ, ...HZ, ...HZ, ...HZ], random);
      // One pair and groups of three make 3n + 2 tiles. Another size would be refused at once and
      // test nothing.
      logic.data = deck.slice(0, [5, 8, 11][i % 3]);
      const complete = isComplete(countTiles(logic.data, HZ));
      expect(complete, String(logic.data)).toBe(logic.match().length > 0);
      results.set(complete, results.get(complete)! + 1);
    }
    // Both outcomes must be common, or the comparison would prove little.
    expect(Math.min(...results.values())).toBeGreaterThan(200);
  });

  // With `pair258`, w12344 fails since its pair would be w4, while w12355 passes with w5. Honour
  // tiles cannot be that pair either, as the F1 row shows.
  it.each([
    ["w11123", {}, true],
    ["w11123", { noRuns: true }, false],
    ["w12344", { pair258: true }, false],
    ["w12355", { pair258: true }, true],
    ["w123 HZ HZ", { pair258: true }, true],
    ["w12 F1 F1 HZ", { pair258: true }, false],
    ["w11 FC BB HZ", {}, false],
    ["F1 F1 F1 FC FC", { noRuns: true }, true],
  ])("%s under %j: %s", (hand, shape, complete) => expect(isComplete(counted(hand), shape)).toBe(complete));

  it("takes the dragons as a run where the room plays it", () => {
    const hand = countTiles(tiles("w11 HZ FC BB"));
    expect(isComplete(hand)).toBe(false);
    expect(isComplete(hand, { dragonRuns: true })).toBe(true);
  });
});

describe("hands with a shape of their own", () => {
  // An odd tile uses one wildcard first, and each two left over turn a pair into a four: b66 HZ HZ
  // has no odd tile, so both wildcards make one four.
  it.each([
    ["w1122334455 b6677", 0],
    ["w1111334455 b6677", 1],
    ["w1111333355 b6677", 2],
    ["w113344 b556677 t1 HZ", 0],
    ["w111 b33445566 t77 HZ", 1],
    ["w1122334455 b66 HZ HZ", 1],
    ["w1122334455 b667 t1", undefined],
    ["w11223344", undefined],
  ])("%s has seven pairs with %s fours", (hand, fours) => expect(sevenPairs(counted(hand))).toBe(fours));

  // No wildcards here, so HZ is a plain dragon. The last hand has fourteen fitting tiles but two
  // twins, w9 and t9, where only one is allowed.
  it.each([
    ["w19 b19 t19 F1 F2 F3 F4 HZ FC BB BB", true],
    ["w19 b19 t19 F1 F2 F3 F4 HZ FC BB w5", false],
    ["w199 b19 t199 F1 F2 F3 F4 FC BB", false],
  ])("%s are thirteen orphans: %s", (hand, fits) =>
    expect(thirteenOrphans(countTiles(tiles(hand)))).toBe(fits),
  );
});
