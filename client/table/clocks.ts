import { Seats } from "./seats";
import { TablePart } from "./table-part";
import { TimeClock } from "./time-clock";

/** Whose turn it is, and for how long. */
export class Clocks extends TablePart {
  #clocks: readonly TimeClock[] = [];

  override start(): void {
    this.#clocks = this.table.node.componentsBelow(TimeClock);
    this.hideTimer();
  }

  override resetUI(): void {
    this.hideTimer();
  }

  /** The seats' turns, in place of those before. A seat without a limit has 0 seconds. */
  showTimer(seats: readonly number[], seconds: number): void {
    this.hideTimer();
    for (const seat of seats) {
      this.table.part(Seats).players.get(seat)!.turn = true;
      if (seconds > 0) for (const clock of this.#clocks) if (clock.pos === seat) clock.showTimer(seconds);
    }
  }

  hideTimer(): void {
    for (const clock of this.#clocks) clock.hideTimer();
    for (const player of this.table.part(Seats).players.values()) player.turn = false;
  }
}
