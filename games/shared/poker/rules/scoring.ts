/** Everybody settles with each of the others for the difference between their counts. What comes out adds up to nothing. */
export function settled(counts: readonly number[]): number[] {
  const all = counts.reduce((sum, count) => sum + count, 0);
  return counts.map((count) => counts.length * count - all);
}
