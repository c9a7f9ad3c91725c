import { director } from "#engine";

/** The time at the table: the players' clocks follow it. It stands still during a vote, as it does on the server. */
class TableTime {
  #stoodStill = 0;
  #stopped: number | null = null;

  elapsed(): number {
    return (this.#stopped ?? director.clock.elapsed()) - this.#stoodStill;
  }

  standStill(): void {
    this.#stopped ??= director.clock.elapsed();
  }

  goOn(): void {
    if (this.#stopped !== null) this.#stoodStill += director.clock.elapsed() - this.#stopped;
    this.#stopped = null;
  }
}

export const tableTime = new TableTime();
