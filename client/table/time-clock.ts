import { Component, director, Label, Sprite } from "#engine";

/** A countdown in whole seconds, on a dial. A device that was asleep finds it at the right second. */
export class TimeClock extends Component {
  /** The seat whose time it shows. */
  pos = 0;
  #ends = 0;
  #seconds = 0;

  get leftTime(): number {
    return Math.max(0, Math.ceil((this.#ends - director.clock.elapsed()) / 1000));
  }

  showTimer(seconds: number): void {
    this.#seconds = seconds;
    this.#ends = director.clock.elapsed() + seconds * 1000;
    this.node.active = true;
    this.updateTime();
    this.unschedule(this.#tick);
    if (seconds > 0) this.schedule(this.#tick, 1, seconds);
  }

  hideTimer(): void {
    this.unschedule(this.#tick);
    this.node.active = false;
  }

  /** One second less. Games add what their clocks do then. */
  protected timeReduce(): void {
    this.updateTime();
  }

  updateTime(): void {
    const { leftTime } = this;
    this.node.need("time", Label).string = String(leftTime);
    this.node.need("ring", Sprite).fillRange = -leftTime / Math.max(1, this.#seconds);
  }

  #tick = (): void => this.timeReduce();
}
