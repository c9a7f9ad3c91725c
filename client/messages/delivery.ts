/**
 * A message on its way through its handlers. No other message is handed out until the last of them has ended: one that
 * returns a promise, when that has settled.
 */
export class Delivery {
  /** One for the round through the handlers, and one for each that is still busy. */
  #busy = 1;
  #isOver = false;

  constructor(private readonly release: () => void = () => {}) {}

  /** For a handler that goes on while the next message may come already. Twice or too late does no harm. */
  readonly continue = (): void => {
    if (this.#isOver) return;
    this.#isOver = true;
    this.release();
  };

  /** A handler is busy until then. */
  waitFor(work: Promise<unknown>): void {
    this.#busy += 1;
    void work.then(() => this.end());
  }

  /** All handlers have been called, or a busy one has ended. */
  end(): void {
    this.#busy -= 1;
    if (this.#busy === 0) this.continue();
  }
}
