/**
 * Tile codes: 16 × group + rank. The suits are groups 0 (W, characters), 1 (B, dots) and 2 (T, bamboos); then come
 * winds, dragons and flowers.
 */
export const MahjongTileCode = {
  NONE: 0,
  W1: 1,
  W2: 2,
  W3: 3,
  W4: 4,
  W5: 5,
  W6: 6,
  W7: 7,
  W8: 8,
  W9: 9,
  B1: 17,
  B2: 18,
  B3: 19,
  B4: 20,
  B5: 21,
  B6: 22,
  B7: 23,
  B8: 24,
  B9: 25,
  T1: 33,
  T2: 34,
  T3: 35,
  T4: 36,
  T5: 37,
  T6: 38,
  T7: 39,
  T8: 40,
  T9: 41,
  F1: 49,
  F2: 50,
  F3: 51,
  F4: 52,
  HZ: 65,
  FC: 66,
  BB: 67,
  C: 81,
  X: 82,
  Q: 83,
  D: 84,
  M: 85,
  L: 86,
  Z: 87,
  J: 88,
} as const;

/** A tile that shows its back: its face is unknown. */
export const HIDDEN_TILE = 255;

/** The group of a tile; below 3 it is a suit. */
export const groupOf = (tile: number): number => tile >> 4;

export const rankOf = (tile: number): number => tile & 0x0f;

/** Only tiles of a suit make runs. */
export const isSuited = (tile: number): boolean => groupOf(tile) < 3;

/** What a tile counts where hands are paid by their last one (扣点): its rank, and ten for an honour. */
export const tilePoints = (tile: number): number => (isSuited(tile) ? rankOf(tile) : 10);

const ranks = (group: number, count: number) => Array.from({ length: count }, (_, i) => 16 * group + i + 1);

/** The 27 kinds of suit tiles. */
export const SUIT_TILES: readonly number[] = [0, 1, 2].flatMap((suit) => ranks(suit, 9));
export const WINDS: readonly number[] = ranks(3, 4);
export const DRAGONS: readonly number[] = ranks(4, 3);

/** All 34 kinds that a hand is made of, in the order in which hands are counted. */
export const KINDS: readonly number[] = [...SUIT_TILES, ...WINDS, ...DRAGONS];

const placeOf = new Map(KINDS.map((tile, place) => [tile, place]));

/** A hand as numbers of equal tiles, the wildcards apart. */
export interface TileCounts {
  /** How many of each of the {@link KINDS}. */
  readonly counts: number[];
  wild: number;
}

/** Counts a hand. Flowers and hidden tiles belong to no hand: they are refused. */
export function countTiles(tiles: readonly number[], laizi: readonly number[] = []): TileCounts {
  const hand: TileCounts = { counts: new Array<number>(KINDS.length).fill(0), wild: 0 };
  for (const tile of tiles) {
    const place = placeOf.get(tile);
    if (place === undefined) throw new RangeError(`tile ${tile} cannot stand in a hand`);
    if (laizi.includes(tile)) hand.wild++;
    else hand.counts[place]!++;
  }
  return hand;
}
