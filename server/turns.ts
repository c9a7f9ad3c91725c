import type { Clock, Timer } from "#engine/core/clock";

/** So many ms messages may take in one turn, before newcomers and pages are let in: a client's own, and all together. */
const MOST = { own: 0.5, all: 5 };

/** Hears a client that waits, once at least. */
type Hear = () => void;

/**
 * Divides the server's time among its clients. Node lets one newcomer in at each turn, so turns have to be short, however
 * many ask for something. Who has more to ask waits in one queue for all, and nobody there is heard twice before the others.
 */
export class Turns {
  /** The first has waited for the longest time. */
  readonly #queue = new Set<Hear>();
  /** the ms that messages have taken: each client's own, and all together */
  readonly #own = new Map<Hear, number>();
  #all = 0;
  #next: Timer | null = null;

  constructor(private readonly clock: Clock) {}

  /** Does what a client asks. Only the time that this takes is the client's. */
  use(client: Hear, run: () => void): void {
    this.#next ??= this.clock.after(0, this.#begin);
    const began = this.clock.elapsed();
    try {
      run();
    } finally {
      const ms = this.clock.elapsed() - began;
      this.#all += ms;
      this.#own.set(client, (this.#own.get(client) ?? 0) + ms);
    }
  }

  /** Whether the client has to wait with what else it asks. */
  isOver(client: Hear): boolean {
    return this.#all > MOST.all || (this.#own.get(client) ?? 0) > MOST.own;
  }

  wait(client: Hear): void {
    this.#next ??= this.clock.after(0, this.#begin);
    this.#queue.add(client);
  }

  /** Gives back whether the client has waited. */
  leave(client: Hear): boolean {
    return this.#queue.delete(client);
  }

  #begin = (): void => {
    this.#next = this.#queue.size ? this.clock.after(0, this.#begin) : null;
    this.#forget();
    for (const client of [...this.#queue]) {
      if (this.#all > MOST.all) break;
      this.#queue.delete(client);
      client();
    }
    // Whoever asks something now has as much time: they needn't wait behind a crowd.
    this.#forget();
  };

  #forget(): void {
    this.#own.clear();
    this.#all = 0;
  }
}
