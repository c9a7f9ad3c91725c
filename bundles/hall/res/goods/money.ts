/** Piles of gold and diamonds in eight sizes, as the shop and the daily gifts show them. */
import coin from "icon:fluent-emoji-flat/coin";
import gem from "icon:fluent-emoji-flat/gem-stone";
import { atlas, type Recipe } from "#engine";

const SIZE = { width: 140, height: 110 };
const PIECE = 46;

/** How many lie in each row, from the bottom up. */
const PILES = [[1], [2], [2, 1], [3, 1], [3, 2], [3, 2, 1], [4, 3, 1], [4, 3, 2, 1]] as const;

const pile = (svg: string, rows: readonly number[]): Recipe => ({
  ...SIZE,
  draw: (pen) => {
    const piece = rows.length > 2 ? PIECE * 0.86 : rows.length > 1 ? PIECE : PIECE * 1.5;
    const rise = piece * 0.52;
    const bottom = (SIZE.height + piece + rise * (rows.length - 1)) / 2 - piece;
    // From behind to the front: the upper rows lie further back.
    for (const [row, count] of [...rows.entries()].reverse())
      for (let i = 0; i < count; i++) {
        const x = SIZE.width / 2 + (i - count / 2) * piece * 0.74 - piece * 0.13;
        pen.svg(svg, x, bottom - row * rise, piece, piece);
      }
  },
});

export default atlas(
  Object.fromEntries(
    PILES.flatMap((rows, i) => [
      [`gold_${i + 1}`, pile(coin, rows)],
      [`zuanshi_${i + 1}`, pile(gem, rows)],
    ]),
  ),
);
