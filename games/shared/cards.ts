/** What any game needs of a hand, be it of poker cards, zipai or tiles. Every card is a number. */

/** How many of `cards` are this one. */
export const copiesOf = <Card>(cards: readonly Card[], card: Card): number =>
  cards.filter((other) => other === card).length;

/**
 * The hand without `taken`, one card for each occurrence, order kept; nothing when the hand lacks one of them.
 * A play that a hand cannot make is thus never mistaken for a smaller one.
 */
export function without(hand: readonly number[], taken: readonly number[]): number[] | undefined {
  const rest = [...hand];
  for (const card of taken) {
    const at = rest.indexOf(card);
    if (at < 0) return undefined;
    rest.splice(at, 1);
  }
  return rest;
}

/** The same cards, in whatever order. */
export const areSame = (cards: readonly number[], others: readonly number[]): boolean =>
  cards.length === others.length && without(cards, others) !== undefined;
