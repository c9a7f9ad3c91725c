import { ClipPlayer, Component, Label, Sprite } from "#engine";
import { tableTime } from "./table-time";

/** Frames may run ahead of the time by as much. A number that is read then would not have changed yet. */
const FRAME_SECONDS = 0.02;
/** So few are left when the player's own clock turns red and beats. */
const LAST_SECONDS = 5;

/** A countdown in whole seconds, on a dial. It counts to a moment, so a device that was asleep finds it right. */
export class TimeClock extends Component {
  /** The seat whose time it shows. */
  pos = 0;

  #ends = 0;
  #seconds = 0;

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
    this.#calm();
    this.#updateTime();
    if (this.leftTime === 0) return;
    // The number changes at the end of each second, also when it's first shown in the middle of one.
    const rest = ((ends - this.now()) % 1000) / 1000;
    this.schedule(this.#tick, 1, Number.POSITIVE_INFINITY, (rest || 1) + FRAME_SECONDS);
  }

  hideTimer(): void {
    this.#calm();
    this.#ends = 0;
    this.node.active = false;
  }

  /** One second less. Games add what their clocks do then. */
  protected timeReduce(): void {
    this.#updateTime();
    if (this.leftTime === 0) this.unschedule(this.#tick);
  }

  #calm(): void {
    this.unschedule(this.#tick);
    this.#urge(false);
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
    for (const path of ["time", "alarm/time"]) node.need(path, Label).string = String(leftTime);
    node.need("ring", Sprite).fillRange = -leftTime / this.#seconds;
    this.#urge(this.pos === 0 && leftTime > 0 && leftTime <= LAST_SECONDS);
  }

  #tick = (): void => this.timeReduce();
}
