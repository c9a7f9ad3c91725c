/**
 * A hand without its suits, for playing thousands of rounds in a blink: the number of cards, then the sets of ranks that
 * it holds at least once, twice, three and four times, one bit for each rank. The rest stays empty.
 */
export type Holding = number[];

/** Places in a {@link Holding}; the sets stand at 1 to 4. */
export const SIZE = 0;

/** The ranks that run: three to ace. */
export const RUNNING = 0b111_1111_1111_1000;
export const JOKERS = 0b11 << 16;

export const lowest = (ranks: number): number => 31 - Math.clz32(ranks & -ranks);
export const highest = (ranks: number): number => 31 - Math.clz32(ranks);
/** All ranks above one. */
export const above = (rank: number): number => -2 << rank;
/** `length` neighbouring ranks from `rank` upwards. */
export const row = (rank: number, length: number): number => ((1 << length) - 1) << rank;

/** Where `length` neighbours begin within `ranks`. */
export function rowsIn(ranks: number, length: number): number {
  let starts = ranks;
  for (let i = 1; i < length; i++) starts &= ranks >> i;
  return starts;
}

export function holdingOf(ranks: Iterable<number>): Holding {
  const holding: Holding = [0, 0, 0, 0, 0, 0, 0, 0, 0];
  for (const rank of ranks) {
    let copy = 1;
    while (holding[copy]! & (1 << rank)) copy++;
    holding[copy]! |= 1 << rank;
    holding[SIZE]!++;
  }
  return holding;
}

/** Takes out `copies` cards of each of the ranks. */
export function take(holding: Holding, ranks: number, copies: number): void {
  for (let held = 1; held <= 4; held++)
    holding[held] = (holding[held]! & ~ranks) | (holding[held + copies]! & ranks);
  for (let left = ranks; left; left &= left - 1) holding[SIZE]! -= copies;
}
