import type { Vec2 } from "../core/geometry";

/** Pixels between the things on a sheet, so that none bleeds into its neighbour. */
export const GAP = 2;

/** Finds room on a sheet: things lie in rows, one after the other. When tall ones come first, rows waste less. */
export class Rows {
  /** Where the lowest row ends. */
  bottom = 0;

  /** The next free place in the last row. */
  #x = 0;
  #y = 0;

  constructor(
    private readonly width: number,
    private readonly height: number,
  ) {}

  /** The upper left corner for something of that size, or null when the sheet has no room for it. */
  place(width: number, height: number): Vec2 | null {
    const fits = this.#x + width <= this.width;
    const [x, y] = fits ? [this.#x, this.#y] : [0, this.bottom + GAP];
    if (x + width > this.width || y + height > this.height) return null;
    this.#x = x + width + GAP;
    this.#y = y;
    this.bottom = Math.max(this.bottom, y + height);
    return { x, y };
  }
}
