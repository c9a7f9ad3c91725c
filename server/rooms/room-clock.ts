import type { Clock, Timer } from "#engine/core/clock";

interface Waiting {
  due: number;
  run: () => void;
  timer: Timer | null;
}

/** Why time stands still: the players vote about dismissing the room, or no friend is connected. */
type Standstill = "vote" | "nobody";

/** The time in one room. It goes on when nothing holds it any more. */
export class RoomClock implements Pick<Clock, "elapsed" | "after"> {
  #holds = new Set<Standstill>();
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

  isHeldBy(why: Standstill): boolean {
    return this.#holds.has(why);
  }
  standStill(why: Standstill): void {
    this.#holds.add(why);
    this.#stopped ??= this.clock.elapsed();
    for (const { timer } of this.#waiting) timer?.stop();
  }

  goOn(why: Standstill): void {
    this.#holds.delete(why);
    if (this.#stopped === null || this.#holds.size) return;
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
