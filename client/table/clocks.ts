import { SMessageController } from "#client/messages/s-message-controller";
import type { Handlers } from "#client/online/handlers";
import { director, type Timer } from "#engine";
import { NetId } from "#protocol/const";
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

/** When so many seconds are over that were left when the server said so. The message may have waited since. */
export const endOf = (left: number): number =>
  tableTime.elapsed(SMessageController.getInstance().came) + left * 1000;

/** The turn of these chairs, with so many seconds left. */
export const turnOf = (chairs: readonly number[], left: number, seconds = left): Turn => ({
  chairs,
  ends: endOf(left),
  seconds,
});

const LOOK_MS = 200;
/** A clock that is wrong by more has slept, with the rest of the device. */
const SLEPT_MS = 2000;

/** Shows whose turn it is, and for how long: with a light around the seat and a clock beside it. */
export class Clocks extends TablePart {
  #clocks: readonly TimeClock[] = [];
  #timeUp: Timer | null = null;
  #turn = nobodysTurn;
  /** What the server has said last of the end of the player's own time, and which it was by the table's count. */
  #told = { ends: 0, counted: 0 };

  override get handlers(): Handlers {
    return {
      [NetId.S2C_HEARTBEAT]: (answer) => {
        if (answer?.left_time !== undefined) this.#correct(endOf(answer.left_time));
      },
    };
  }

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
    const { chairs, seconds } = turn;
    this.#turn = turn;
    const ends = this.#ends;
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

  get #ends(): number {
    return this.#turn.ends === this.#told.counted ? this.#told.ends : this.#turn.ends;
  }

  #correct(ends: number): void {
    const { chairs, ends: counted, seconds } = this.#turn;
    const isOwn = seconds > 0 && chairs.includes(this.table.part(Seats).self.chairID);
    if (!isOwn || Math.abs(ends - this.#ends) < SLEPT_MS) return;
    this.#told = { ends, counted };
    this.show(this.#turn);
  }
}
