/**
 * How the table is seen: everything that a designer tunes. `placement.ts` works out every tile from it. Lengths on
 * the felt are points of the screen (1280 × 720) as they look in its middle; lists go by local seat.
 */
export const TABLE_VIEW = {
  /** The middle of the felt, from the middle of the screen. */
  middle: { x: 0, y: 58 },
  /** How far above it the lines that lead away from the player meet. */
  horizon: 1329,
  /** How much is seen of a length that leads away from the player. */
  tilt: 0.82,

  /** A tile in the size in which the pictures of its body and its face are drawn. */
  tile: { width: 88, length: 113, thickness: 54 },
  /** Its size among the discards. */
  size: 0.41,

  /** The others' hands, with their melds: distance from the middle, and length from the first to the drawn tile. */
  hand: { distance: [0, 420, 264, 420], length: [0, 360, 430, 360] },
  /** Room before the drawn tile, in tiles. */
  drawnGap: 0.25,

  /**
   * Discards lie in lines, from the seat's left, the first line nearest to the middle. When all lines are full, a
   * second layer starts.
   */
  discards: { from: -162, distance: [92, 206, 92, 206], columns: [10, 10, 10, 10], lines: [4, 4, 3, 4] },
  /** Flowers and special tiles lie in the corner to the right of the seat's discards. */
  pile: { from: 226, distance: [206, 206, 206, 206], columns: [6, 2, 6, 2], lines: [2, 4, 2, 4] },

  /**
   * The own hand and melds face the player. `classic` is the size for the table; `New` is larger and starts at the
   * left, for panels that scale it.
   */
  own: {
    classic: { first: -516.75, last: 536.75, y: -290, face: 0.9, body: "table_shoupai_self" },
    New: { first: -53, last: 1276, y: 10, face: 1.2, body: "Erect_0_0" },
  },
  /** How much of its top edge is seen above the face of an own tile. */
  ownRim: 16,
};
