import { director } from "#engine";

/** The time at the table: the players' clocks follow it. It stands still during a vote, as it does on the server. */
class TableTime {
  /** The present standstill, or the last one, and how long those before have lasted. */
  #from = Number.POSITIVE_INFINITY;
  #until = Number.POSITIVE_INFINITY;
  #before = 0;

  /** Tests begin with a new clock. */
  forget(): void {
    this.#from = this.#until = Number.POSITIVE_INFINITY;
    this.#before = 0;
  }

  /** At a moment of the device's clock, now if nobody says which. */
  elapsed(at = director.clock.elapsed()): number {
    return at - this.#before - Math.max(0, Math.min(at, this.#until) - this.#from);
  }

  standStill(at: number): void {
    if (at > this.#until) {
      this.#before += this.#until - this.#from;
      this.#from = at;
    } else this.#from = Math.min(this.#from, at);
    this.#until = Number.POSITIVE_INFINITY;
  }

  /** It goes on then, unless somebody has said when already. */
  goOn(at = director.clock.elapsed()): void {
    if (this.#until === Number.POSITIVE_INFINITY) this.#until = Math.max(at, this.#from);
  }
}

export const tableTime = new TableTime();
