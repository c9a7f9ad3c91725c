import { Component, director, type Label } from "#engine";

/** Shows the device's date and time: 03:07 14:05:09. */
export class SystemTime extends Component {
  lbTime!: Label;

  override start(): void {
    this.schedule(() => this.#show(), 1);
    this.#show();
  }

  #show(): void {
    const now = new Date(director.clock.now());
    const parts = [now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes(), now.getSeconds()];
    const [month, day, ...time] = parts.map((part) => String(part).padStart(2, "0"));
    this.lbTime.string = `${month}:${day} ${time.join(":")}`;
  }
}
