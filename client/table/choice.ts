/**
 * What a player has chosen and not done yet: raised cards, a half arranged hand. It counts as long as they hold the same
 * cards. So it's over when these are played, and who comes back after a lost connection goes on where they were.
 */
export class Choice<What> {
  #cards = "";
  #what: What | null = null;

  keep(cards: readonly number[], what: What): void {
    this.#cards = keyOf(cards);
    this.#what = what;
  }

  /** What was chosen from these cards, in whatever order they lie. */
  of(cards: readonly number[]): What | null {
    return keyOf(cards) === this.#cards ? this.#what : null;
  }
}

const keyOf = (cards: readonly number[]): string => [...cards].sort((a, b) => a - b).join();
