import { queryObjects } from "node:v8";
import { vi } from "vitest";
import { Node } from "#engine";

/** All that listens or waits is a function somewhere. */
const KINDS = [Function, Node];
/** The first ones fetch what the others use, and it takes some until the longest hand has been there: a share of them all. */
const FIRST = { least: 3, share: 0.3 };
/** More or less of them is chance: news run over the screen, or somebody has a longer hand. */
const CHANCE = 100;

/** Does something many times, and tells what there is more of afterwards: things that should have gone. */
export async function growth(step: () => Promise<void>, times: number): Promise<readonly string[]> {
  // Node calls this way of counting experimental.
  const warn = vi.spyOn(process, "emitWarning").mockReturnValue();
  const first = Math.max(FIRST.least, times * FIRST.share);
  for (let i = 0; i < first; i++) await step();
  const before = count();
  for (let i = 0; i < times; i++) await step();
  const after = count();
  warn.mockRestore();
  return KINDS.flatMap(({ name }, i) =>
    after[i]! > before[i]! + CHANCE ? [`${name}: ${before[i]}, ${after[i]} after ${times} times`] : [],
  );
}

/** Whatever is still held by anybody. */
const count = (): readonly number[] => KINDS.map((kind) => queryObjects(kind, { format: "count" }));
