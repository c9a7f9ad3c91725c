import type { MeshGeometry } from "pixi.js";
import { expect, it, vi } from "vitest";
import { arc, box, fan, roundBox } from "./shapes";

// Pixi asks for the kind of browser as soon as it is loaded.
vi.hoisted(() => vi.stubGlobal("navigator", { userAgent: "" }));

/** Pieces that cover one another count twice: then a mask would have holes. */
function area({ positions, indices }: MeshGeometry): number {
  let sum = 0;
  for (let i = 0; i < indices.length; i += 3) {
    const [a, b, c] = Array.from(indices.slice(i, i + 3), (corner) =>
      positions.slice(2 * corner, 2 * corner + 2),
    );
    sum += Math.abs((b![0]! - a![0]!) * (c![1]! - a![1]!) - (c![0]! - a![0]!) * (b![1]! - a![1]!)) / 2;
  }
  return sum;
}

it.each([
  ["a box", box(-50, -30, 100, 60), 6000],
  ["a circle", fan(arc(0, 0, 50, 0, 2 * Math.PI)), Math.PI * 2500],
  ["most of a circle", fan([0, 0, ...arc(0, 0, 50, 0, -1.7 * Math.PI)]), Math.PI * 2500 * 0.85],
  ["round corners", roundBox(100, 60, 20), 6000 - (4 - Math.PI) * 400],
  ["corners that leave nothing straight", roundBox(60, 60, 100), Math.PI * 900],
])("%s is covered, and nothing twice", (_, shape, expected) => {
  expect(area(shape) / expected).toBeCloseTo(1, 2);
});
