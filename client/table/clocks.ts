import { director, type Timer } from "#engine";
import { Readiness } from "./readiness";
import { Seats } from "./seats";
import { TablePart } from "./table-part";
import { tableTime } from "./table-time";
import { TimeClock } from "./time-clock";

/** Whose turn it is. */
export interface Turn {
  chairs: readonly number[];
  /** When their time is over, by the table's time, and how much it was in all; 0 without a limit. */
  ends: number;
  seconds: number;
}

export const nobodysTurn: Turn = { chairs: [], ends: 0, seconds: 0 };

/** The turn of these chairs, with so many seconds left. */
export const turnOf = (chairs: readonly number[], left: number, seconds = left): Turn => ({
  chairs,
  ends: tableTime.elapsed() + left * 1000,
  seconds,
});

const LOOK_MS = 200;

/** Shows whose turn it is, and for how long: with a light around the seat and a clock beside it. */
export class Clocks extends TablePart {
  #clocks: readonly TimeClock[] = [];
  #timeUp: Timer | null = null;

  override start(): void {
    this.#clocks = this.table.node.componentsBelow(TimeClock);
    this.show(nobodysTurn);
  }

  override end(): void {
    this.#timeUp?.stop();
  }

  override resetUI(): void {
    this.show(nobodysTurn);
  }

  /**
   * When the time is over and nobody plays for who still thinks, words take the clock's place. The player's own one stays,
   * at 0: it stands among the buttons, and none may move under a finger.
   */
  show(turn: Turn): void {
    const { chairs, ends, seconds } = turn;
    const seats = chairs.map((chair) => this.table.part(Seats).getRelativeSelfPosition(chair));
    for (const [seat, player] of this.table.part(Seats).players) player.turn = seats.includes(seat);
    // Nobody waits in a replay.
    const isTimed = seconds > 0 && !this.table.isReplay();
    const left = ends - tableTime.elapsed();
    for (const clock of this.#clocks) {
      if (isTimed && seats.includes(clock.pos) && (left > 0 || clock.pos === 0))
        clock.showTimer(ends, seconds);
      else clock.hideTimer();
    }
    this.table.part(Readiness).waitFor(isTimed && left <= 0 ? chairs : []);
    this.#timeUp?.stop();
    // During a vote the time at the table stands still.
    const later = Math.max(left, LOOK_MS);
    this.#timeUp = isTimed && left > 0 ? director.clock.after(later, () => this.show(turn)) : null;
  }
}
