/**
 * How the table is seen: everything that a designer tunes. `placement.ts` works out every tile from it. Lengths on
 * the felt are points of the screen (1280 × 720) as they look in its middle; lists go by local seat.
 */
export interface TableView {
  /** How far above the middle the lines that lead away from the player meet. */
  horizon: number;
  /** How much is seen of a length that leads away from the player. */
  tilt: number;
  /** The size of a tile among the discards. */
  size: number;
  /**
   * The others' hands, with their melds: distance from the middle, and length from the first to the drawn tile. Those at
   * the sides lie so much `farther` from the player, whose buttons need the near corner.
   */
  hand: { distance: readonly number[]; length: readonly number[]; farther: number };
  /**
   * Discards lie in lines around the middle, from the seat's left, the first line nearest to the middle. When all lines
   * are full, a second layer starts. Two players have the table for themselves, and longer lines.
   */
  discards: {
    distance: readonly number[];
    columns: readonly number[];
    columnsOfTwo: readonly number[];
    lines: readonly number[];
  };
}

/** From the player's chair: what is far looks smaller. */
const deep: TableView = {
  horizon: 1329,
  tilt: 0.82,
  size: 0.47,
  hand: { distance: [0, 420, 282, 420], length: [0, 430, 480, 430], farther: 26 },
  discards: {
    distance: [100, 198, 94, 198],
    lines: [3, 4, 3, 4],
    columns: [8, 8, 8, 8],
    columnsOfTwo: [19, 8, 12, 8],
  },
};

/** From above: all tiles are equally large. */
const flat: TableView = {
  horizon: Number.POSITIVE_INFINITY,
  tilt: 0.9,
  size: 0.435,
  hand: { distance: [0, 416, 230, 416], length: [0, 420, 400, 420], farther: 16 },
  discards: {
    distance: [90, 188, 78, 188],
    lines: [3, 4, 3, 4],
    columns: [8, 8, 8, 8],
    columnsOfTwo: [19, 8, 12, 8],
  },
};

export const TABLE_VIEWS = { deep, flat };
export type ViewName = keyof typeof TABLE_VIEWS;

/** The middle of the felt, from the middle of the screen. */
export const MIDDLE = { x: 0, y: 40 };

/** A tile in the size in which the pictures of its body and its face are drawn. */
export const TILE = { width: 88, length: 113, thickness: 54 };

/** Room before the drawn tile, in tiles. */
export const DRAWN_GAP = 0.25;

/** Melds are a little smaller than the hand, so that each stands for itself. */
export const MELD_SIZE = 0.88;

/** The own hand and melds face the player. */
export const OWN_ROW = { first: -516.75, last: 536.75, y: -290, size: 0.9 };
