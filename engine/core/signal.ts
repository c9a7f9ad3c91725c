import type { Timer } from "./clock";
import { guarded } from "./log";

/** One event of one thing, with typed arguments: `director.resized.add(() => ...)`. */
export class Signal<Args extends unknown[] = []> {
  #listeners = new Set<(...args: Args) => void>();

  /** Listens until the result is stopped. The same function is added once. */
  add(listener: (...args: Args) => void): Timer {
    this.#listeners.add(listener);
    return { stop: () => this.remove(listener) };
  }

  /** Ends what `add` began with the same function. */
  remove(listener: (...args: Args) => void): void {
    this.#listeners.delete(listener);
  }

  /** Tells the listeners at once. One that fails is reported, and the others still hear. */
  emit(...args: Args): void {
    for (const listener of [...this.#listeners]) guarded("A listener failed", () => listener(...args));
  }
}
