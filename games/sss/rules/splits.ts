/** Choices among cards, as bits: bit 0 is the first card. */

/** Every choice of `size` of `count` cards, those with the first cards first. */
export function choices(count: number, size: number, from = 0): number[] {
  if (size === 0) return [0];
  const bits: number[] = [];
  for (let card = from; card <= count - size; card++)
    for (const others of choices(count, size - 1, card + 1)) bits.push((1 << card) | others);
  return bits;
}

/** The cards that the bits choose. */
export const pick = (cards: readonly number[], bits: number): number[] =>
  cards.filter((_, card) => bits & (1 << card));

/** All thirteen cards of a hand. */
export const ALL = (1 << 13) - 1;

/** The 1,287 choices of a back or middle row and the 286 of a front row. */
export const FIVES: readonly number[] = choices(13, 5);
export const THREES: readonly number[] = choices(13, 3);

/** Every way to lay thirteen cards into two rows of five; the front row gets the others. */
export const PAIRS: readonly (readonly [number, number])[] = THREES.flatMap((front) => {
  const rest = ALL ^ front;
  const first = rest & -rest;
  return FIVES.filter((five) => five & first && !(five & front)).map((five) => [five, rest ^ five] as const);
});
