/*
 * Checks the counts of lacking tiles, first on chosen hands with known answers, then on seeded
 * random hands against `isComplete` and `sevenPairs`. A lack of 0 must mean the same as being
 * complete.
 */
import { describe, expect, it } from "vitest";
import { seeded, shuffled } from "../../shared/random";
import { isComplete, type Shape, sevenPairs } from "./complete";
import { lacking, lackingPairs } from "./reach";
import { tiles } from "./testing";
import { countTiles, KINDS, SUIT_TILES } from "./tiles";

const HZ = tiles("HZ");

describe("what a hand lacks", () => {
  it.each<[string, Shape, number]>([
    ["w123456 b345678 t22", {}, 0],
    ["w123456 b345678 t2", {}, 1],
    ["w123456 b345678 t23", {}, 1],
    ["w123456 b345678 t33", { pair258: true }, 2],
    ["w123456 b3456 t22 w9", {}, 2],
    ["w12 b345678 t22 HZ", {}, 0],
    ["w147 b258 t369 F1 F2 F3 F4 BB", {}, 9],
    ["w1122334455 b99", { noRuns: true }, 4],
    ["HZ FC BB w11", { dragonRuns: true }, 0],
  ])("%s with %j", (hand, shape, lack) => {
    // In the hand with FC the HZ is a plain dragon, so that the run of dragons is tested and no
    // wildcard fills the gap.
    const counted = countTiles(tiles(hand), hand.includes("FC") ? [] : HZ);
    // Thirteen and fourteen tiles both aim at four groups. Six pairs without runs fill 4 * 2 + 2 =
    // 10 of 14 places, so 4 are lacking.
    const size = tiles(hand).length;
    expect(lacking(counted, Math.floor(size / 3), shape)).toBe(lack);
  });

  it("is nothing exactly for complete hands", () => {
    const random = seeded(5);
    const chosen = [SUIT_TILES.slice(0, 12), KINDS, KINDS.slice(25)];
    for (let i = 0; i < 1800; i++) {
      const kinds = shuffled(chosen[i % 3]!, random).slice(0, 4 + (i % 6));
      const all = kinds.filter((kind) => kind !== HZ[0]);
      const deck = shuffled([...all, ...all, ...all, ...all, ...HZ, ...HZ, ...HZ], random);
      // Only sizes of 3n + 2 can be complete, which makes (size - 2) / 3 a whole number of groups.
      const size = [5, 8, 11, 14][i % 4]!;
      if (deck.length < size) continue;
      const hand = countTiles(deck.slice(0, size), HZ);
      for (const shape of [{}, { noRuns: true }, { pair258: true }, { windRuns: true, dragonRuns: true }])
        expect(lacking(hand, (size - 2) / 3, shape) === 0, `${deck.slice(0, size)}`).toBe(
          isComplete(hand, shape),
        );
      if (size === 14) expect(lackingPairs(hand) === 0).toBe(sevenPairs(hand) !== undefined);
    }
  });
});
