/** What is woven into the table cloths: patterns that repeat, hardly lighter than their ground. */
import type { Picture, Recipe } from "#engine";
import { toMeasure } from "./basics";

/** How much of a cloth one picture covers; the pieces of all patterns fit into it. */
export const WEAVE = 336;

interface Weave {
  width: number;
  height: number;
  path: string;
  opacity?: number;
}

const ring = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;

/** Five petals around a point. */
const blossom = (x: number, y: number) =>
  [0, 1, 2, 3, 4]
    .map((i) => (i * 2 * Math.PI) / 5)
    .map((turn) => ring(x + 9 * Math.sin(turn), y - 9 * Math.cos(turn), 6))
    .join("");

const CLOUD =
  "M14 38c-9 0-11-12-2-13 0-11 15-13 18-4 6-6 17-1 14 7 9 0 9 10 1 10ZM20 32c-4-2-2-8 3-7M33 32c-4-3 0-9 5-6";

const WEAVES = {
  lattice: {
    width: 56,
    height: 56,
    opacity: 0.05,
    path: "M28 4 52 28 28 52 4 28ZM28 16 40 28 28 40 16 28Z",
  },
  waves: {
    width: 56,
    height: 56,
    path: "M0 0A28 28 0 0 0 56 0M10 0A18 18 0 0 0 46 0M-28 28A28 28 0 0 0 28 28M-18 28A18 18 0 0 0 18 28M28 28A28 28 0 0 0 84 28M38 28A18 18 0 0 0 74 28",
  },
  clouds: { width: 84, height: 56, path: CLOUD },
  bamboo: {
    width: 84,
    height: 84,
    path: "M18 8C32 14 40 28 38 46 24 40 16 26 18 8ZM66 14C64 28 56 38 44 46 42 32 50 20 66 14ZM40 48C50 54 56 66 54 80 42 74 36 62 40 48Z",
  },
  blossoms: { width: 84, height: 84, path: blossom(22, 24) + blossom(64, 64) },
  coins: { width: 56, height: 56, path: ring(28, 28, 28) + ring(0, 0, 28) + ring(56, 0, 28) },
  shells: { width: 56, height: 84, path: "M28 0V14L56 28V56L28 70V84M28 14L0 28V56L28 70" },
} as const satisfies Record<string, Weave>;
export type WeaveName = keyof typeof WEAVES;

const weave = toMeasure((name: WeaveName): Recipe => {
  const { width, height, path, opacity = 0.1 }: Weave = WEAVES[name];
  return {
    width: WEAVE,
    height: WEAVE,
    draw: (pen) => {
      // Pieces that reach over their box go on beyond the edges.
      for (let x = -width; x <= WEAVE; x += width)
        for (let y = -height; y <= WEAVE; y += height)
          pen.path(path, { x, y, edge: `rgba(255, 246, 223, ${opacity})`, edgeWidth: 1.5 });
    },
  };
});

export const weaveOf = (name: WeaveName = "lattice"): Picture => weave(name);
