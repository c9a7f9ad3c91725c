/*
 * Plays one random evening for each variant, kind of room and seed, as a vitest case of its own.
 * The environment chooses the variants and seeds, and where a diary is written.
 */
import { writeFileSync } from "node:fs";
import { it, onTestFailed } from "vitest";
import { playAtRandom } from "./random-player";
import { firstVariants, variants } from "./variants";

/**
 * "3,7-9" gives 3, 7, 8 and 9: a part without a dash is a range of one.
 */
const seeds = (process.env.SEEDS ?? "1").split(",").flatMap((part) => {
  const [first, last = first] = part.split("-").map(Number);
  return Array.from({ length: last! - first! + 1 }, (_, i) => first! + i);
});
const isWhole = process.env.CONTRACT === "whole";
/**
 * FIRST, if not empty, keeps even a whole run to the first variants.
 */
const cases = (isWhole && !process.env.FIRST ? variants : firstVariants).flatMap((variant) =>
  variant.game.rooms.flatMap((kind) => seeds.map((seed) => [variant.name, kind, seed, variant] as const)),
);
it.each(cases)(
  "%s, %s, random player %i",
  async (name, kind, seed, variant) => {
    const diary: string[] = [];
    onTestFailed(() => console.info(diary.join("\n")));
    const before = performance.now();
    try {
      await playAtRandom(variant, kind, seed, diary);
    } catch (error) {
      diary.push(String((error as Error).message).slice(0, 30000));
      throw error;
    } finally {
      diary.push(`${Math.round(performance.now() - before)} ms`);
      // Written after passes and failures alike; the folder must exist already.
      if (process.env.DIARY) writeFileSync(`${process.env.DIARY}/${name}-${kind}-${seed}`, diary.join("\n"));
    }
  },
  300_000,
);
