import { type Clock, FRAME_MS, type Timer } from "./clock";
import { guarded } from "./log";

interface Entry {
  due: number;
  order: number;
  run: () => void;
}

/** A clock that tests turn by hand. Things due at the same moment run in the order in which they were asked for. */
export class VirtualClock implements Clock {
  /** By so many milliseconds it goes on whenever somebody looks: between two looks at a real one time passes, too. */
  drift = 0;
  #time = 0;
  #order = 0;
  #entries = new Set<Entry>();

  /** `start` is the time of day at which the clock begins. */
  constructor(private readonly start = Date.UTC(2027, 0, 1)) {}

  now(): number {
    return this.start + this.elapsed();
  }

  elapsed(): number {
    this.#time += this.drift;
    return this.#time;
  }

  after(ms: number, run: () => void): Timer {
    const entry = { due: this.#time + Math.max(0, ms), order: this.#order++, run };
    this.#entries.add(entry);
    return { stop: () => void this.#entries.delete(entry) };
  }

  every(ms: number, run: () => void): Timer {
    let timer: Timer;
    const again = () => {
      timer = this.after(Math.max(ms, 0.001), again);
      run();
    };
    timer = this.after(ms, again);
    return { stop: () => timer.stop() };
  }

  eachFrame(run: (ms: number) => void): Timer {
    return this.every(FRAME_MS, () => run(FRAME_MS));
  }

  /** Turns the clock on by `ms` and runs all that falls due, at its own time. */
  advance(ms: number): void {
    const end = this.#time + ms;
    while (this.#step(end));
    this.#time = Math.max(this.#time, end);
  }

  /** As `advance`, but lets promises go on after each step: for roads that wait for one another. */
  async run(ms: number): Promise<void> {
    const end = this.#time + ms;
    await settle();
    while (this.#step(end)) await settle();
    this.#time = Math.max(this.#time, end);
  }

  /** Turns the clock until `reached` holds; fails after `limit` ms of its time, telling `what` did not happen. */
  async until(reached: () => unknown, what = String(reached), limit = 60_000): Promise<void> {
    const end = this.#time + limit;
    await settle();
    while (!reached()) {
      if (!this.#step(end)) throw new Error(`Not reached within ${limit} ms: ${what}`);
      await settle();
    }
  }

  #step(end: number): boolean {
    let next: Entry | undefined;
    for (const entry of this.#entries) {
      if (!next || entry.due < next.due || (entry.due === next.due && entry.order < next.order)) next = entry;
    }
    if (!next || next.due > end) return false;
    this.#entries.delete(next);
    this.#time = Math.max(this.#time, next.due);
    guarded("A timer failed", next.run);
    return true;
  }
}

/** Lets everything that only waits for promises go on. */
const settle = (): Promise<void> => new Promise((resolve) => setImmediate(resolve));
