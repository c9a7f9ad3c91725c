/*
 * Counts down in a label to the end of the Turn last shown, and hides its node when that has no
 * seconds.
 */
import type { Turn } from "#client/table/clocks";
import { tableTime } from "#client/table/table-time";
import { Component, Label } from "#engine";

/** How long a match by the clock still goes on. */
export class MatchClock extends Component {
  #ends = 0;
  #seconds = 0;

  show({ ends, seconds }: Turn): void {
    this.#ends = ends;
    this.#seconds = seconds;
    this.node.active = seconds > 0;
    this.update();
  }

  override update(): void {
    const running = Math.ceil((this.#ends - tableTime.elapsed()) / 1000);
    // Held between zero and the full time: 65 reads 1:05, and 0 brings the words instead.
    const left = Math.max(0, Math.min(this.#seconds, running));
    const seconds = String(left % 60).padStart(2, "0");
    this.node.need("", Label).string = left ? `剩余 ${Math.floor(left / 60)}:${seconds}` : "最后一局";
  }
}
