import { ClipPlayer, Component, Label, Sprite } from "#engine";
import { tableTime } from "./table-time";

/** Frames may run ahead of the time by as much. A number that is read then would not have changed yet. */
const FRAME_SECONDS = 0.02;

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
    this.updateTime();
    this.#calm();
    if (this.leftTime === 0) {
      this.#urge();
      return;
    }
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
    this.updateTime();
    if (this.leftTime > 0) return;
    this.unschedule(this.#tick);
    this.#urge();
  }

  /** The time is up, and nobody plays for who still thinks: the others wait. */
  #urge(): void {
    this.node.getComponent(ClipPlayer)?.play("pulse", true);
  }

  #calm(): void {
    this.unschedule(this.#tick);
    this.node.getComponent(ClipPlayer)?.stop();
  }

  protected updateTime(): void {
    const { leftTime } = this;
    this.node.need("time", Label).string = String(leftTime);
    this.node.need("ring", Sprite).fillRange = -leftTime / this.#seconds;
  }

  #tick = (): void => this.timeReduce();
}
