/*
 * Writes the time of the director's clock on a label, once at the start and then every second.
 */
import { Component, director, type Label } from "#engine";

/** Shows the device's time: 03:07 14:05:09, or where that is enough 14:05. */
export class SystemTime extends Component {
  /**
   * Must be set before `start`, which writes on it at once.
   */
  lbTime!: Label;
  isShort = false;

  override start(): void {
    this.schedule(() => this.#show(), 1);
    this.#show();
  }

  #show(): void {
    const now = new Date(director.clock.now());
    // January is 0 for `getMonth`, hence the 1.
    const parts = [now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()];
    const [month, day, hours, minutes, seconds] = parts.map((part) => String(part).padStart(2, "0"));
    const time = `${hours}:${minutes}`;
    this.lbTime.string = this.isShort ? time : `${month}:${day} ${time}:${seconds}`;
  }
}
