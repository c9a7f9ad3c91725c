import type { Clock, Timer } from "#engine/core/clock";

interface Waiting {
  due: number;
  run: () => void;
  timer: Timer | null;
}

/** The time in one room. It stands still while the players vote about dismissing the room. */
export class RoomClock implements Pick<Clock, "elapsed" | "after"> {
  #waiting = new Set<Waiting>();
  #stoodStill = 0;
  #stopped: number | null = null;

  constructor(private readonly clock: Clock) {}

  elapsed(): number {
    return (this.#stopped ?? this.clock.elapsed()) - this.#stoodStill;
  }

  after(ms: number, run: () => void): Timer {
    const waiting: Waiting = { due: this.elapsed() + ms, run, timer: null };
    this.#waiting.add(waiting);
    this.#wind(waiting);
    return {
      stop: () => {
        waiting.timer?.stop();
        this.#waiting.delete(waiting);
      },
    };
  }

  standStill(): void {
    this.#stopped ??= this.clock.elapsed();
    for (const { timer } of this.#waiting) timer?.stop();
  }

  goOn(): void {
    if (this.#stopped === null) return;
    this.#stoodStill += this.clock.elapsed() - this.#stopped;
    this.#stopped = null;
    for (const waiting of this.#waiting) this.#wind(waiting);
  }

  /** Calls off all that waits. */
  clear(): void {
    for (const { timer } of this.#waiting) timer?.stop();
    this.#waiting.clear();
  }

  #wind(waiting: Waiting): void {
    if (this.#stopped !== null) return;
    waiting.timer = this.clock.after(waiting.due - this.elapsed(), () => {
      this.#waiting.delete(waiting);
      waiting.run();
    });
  }
}
