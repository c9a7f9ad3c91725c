import { ClipPlayer, Component, Label, Sprite } from "#engine";
import { tableTime } from "./table-time";

/** So few are left when the player's own clock turns red and beats. */
const LAST_SECONDS = 5;

/** A countdown in whole seconds, on a dial. It counts to a moment, so a device that was asleep finds it right. */
export class TimeClock extends Component {
  /** The seat whose time it shows. */
  pos = 0;

  #ends = 0;
  #seconds = 0;
  /** The number that is seen. */
  #shown = 0;

  get leftTime(): number {
    return Math.max(0, Math.ceil((this.#ends - this.now()) / 1000));
  }

  /** The time that it goes by. */
  protected now(): number {
    return tableTime.elapsed();
  }

  /** Counts until `ends`; the dial was full that many seconds before. */
  showTimer(ends: number, seconds: number): void {
    this.node.active = true;
    if (ends === this.#ends && seconds === this.#seconds) return;
    this.#ends = ends;
    this.#seconds = seconds;
    this.#urge(false);
    this.#updateTime();
  }

  /** By the time, not by the frames: where the device stalls these pass less than what is over. */
  override update(): void {
    if (this.leftTime !== this.#shown) this.timeReduce();
  }

  hideTimer(): void {
    this.#urge(false);
    this.#ends = 0;
    this.node.active = false;
  }

  /** One second less. Games add what their clocks do then. */
  protected timeReduce(): void {
    this.#updateTime();
  }

  #urge(urgent: boolean): void {
    const { node } = this;
    const alarm = node.need("alarm");
    if (alarm.active === urgent) return;
    alarm.active = urgent;
    node.need("time").active = !urgent;
    const clips = node.need("", ClipPlayer);
    if (urgent) clips.play("pulse", true);
    else clips.stop();
  }

  #updateTime(): void {
    const { leftTime, node } = this;
    this.#shown = leftTime;
    for (const path of ["time", "alarm/time"]) node.need(path, Label).string = String(leftTime);
    node.need("ring", Sprite).fillRange = -leftTime / this.#seconds;
    this.#urge(this.pos === 0 && leftTime > 0 && leftTime <= LAST_SECONDS);
  }
}
