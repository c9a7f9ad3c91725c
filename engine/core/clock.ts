import { guarded } from "./log";

/** Something under way that can be called off: a timer, a sound, the listening to an event. Stopping twice does nothing. */
export interface Timer {
  stop(): void;
}

/**
 * The one source of time. Frames, tweens, schedules, time-outs, heart-beats and the server's own timers all
 * come from here, so that a test can turn a whole match by hand. Times are milliseconds.
 */
export interface Clock {
  /** Time of day, since 1970. May jump when the device's clock is set. */
  now(): number;
  /** Time that only ever moves on; measure durations with it. */
  elapsed(): number;
  /** Runs once after `ms`, never before the caller has returned. */
  after(ms: number, run: () => void): Timer;
  /** Runs every `ms` until stopped. */
  every(ms: number, run: () => void): Timer;
  /** Runs at each frame of the screen (not while the page is hidden), with the milliseconds since the last one. */
  eachFrame(run: (ms: number) => void): Timer;
}

/** Completes after `ms` on the given clock. */
export const wait = (clock: Clock, ms: number): Promise<void> =>
  new Promise((resolve) => clock.after(ms, resolve));

/** One frame of a usual screen. */
export const FRAME_MS = 1000 / 60;

/** The device's own time, in a browser and in Node. */
export class SystemClock implements Clock {
  now(): number {
    return Date.now();
  }

  elapsed(): number {
    return performance.now();
  }

  after(ms: number, run: () => void): Timer {
    const id = setTimeout(() => guarded("A timer failed", run), ms);
    return { stop: () => clearTimeout(id) };
  }

  every(ms: number, run: () => void): Timer {
    const id = setInterval(() => guarded("A timer failed", run), ms);
    return { stop: () => clearInterval(id) };
  }

  eachFrame(run: (ms: number) => void): Timer {
    let last = this.elapsed();
    const frame = () => {
      const now = this.elapsed();
      const passed = now - last;
      last = now;
      guarded("A frame failed", () => run(passed));
    };
    if (typeof requestAnimationFrame === "undefined") return this.every(FRAME_MS, frame);
    let id = requestAnimationFrame(function next() {
      id = requestAnimationFrame(next);
      frame();
    });
    return { stop: () => cancelAnimationFrame(id) };
  }
}
