import type { Clock } from "#engine/core/clock";

/** Counts what has happened of late, by name. */
export class Tally {
  #counts = new Map<string, number>();

  constructor(
    private readonly clock: Clock,
    /** for how long something counts */
    private readonly ms: number,
  ) {}

  of(name: string): number {
    return this.#counts.get(name) ?? 0;
  }

  /** Counts one more for each name. What it gives back takes that back before its time. */
  add(...names: string[]): () => void {
    this.#change(names, 1);
    const take = () => this.#change(names.splice(0), -1);
    const timer = this.clock.after(this.ms, take);
    return () => {
      timer.stop();
      take();
    };
  }

  #change(names: readonly string[], by: number): void {
    for (const name of names) {
      const count = this.of(name) + by;
      if (count) this.#counts.set(name, count);
      else this.#counts.delete(name);
    }
  }
}
