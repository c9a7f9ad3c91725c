import { TimeClock } from "#client/table/time-clock";
import type { ZipaiTurn } from "../messages";
import { playSound } from "./calls";

/** So few seconds are left when the alarm sounds. */
const ALARM_SECONDS = 3;

/** The player's own clock. Once a turn, it warns who has to play a card. */
export class PlayClock extends TimeClock {
  /** The turn in which the player has to play a card, where the game wants them to be warned. */
  turn: ZipaiTurn | null = null;
  #warned: ZipaiTurn | null = null;

  protected override timeReduce(): void {
    super.timeReduce();
    if (this.leftTime !== ALARM_SECONDS || !this.turn || this.turn === this.#warned) return;
    this.#warned = this.turn;
    playSound("timeup_alarm");
  }
}
