import { director } from "#engine";

let began = 0;
let last = 0;

/** Tells developers in the log how long players wait on the way to the lobby. */
export const waitingTimes = {
  begin(): void {
    began = last = director.clock.elapsed();
  },

  /** The time since the last stretch ended. */
  endOf(stretch: string): void {
    const now = director.clock.elapsed();
    log(stretch, now - last);
    last = now;
  },

  total(name: string): void {
    log(name, director.clock.elapsed() - began);
  },
};

const log = (what: string, ms: number): void => console.log(`【耗时】【${what}】`, Math.round(ms));
