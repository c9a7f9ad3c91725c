import { Label, type Node, Tween, tween } from "#engine";
import { Dialog } from "./dialog";

const MASK_OPACITY = 128;
const COUNTING = "游戏正在加载中(";
const COUNT_SECONDS = 0.1;

/** The spinner: holds off touches while something loads or the connection is made again. */
export class Loading extends Dialog {
  static override __path = "prefabs/dialog/loading/Loading";
  static override __bundle = "resources";

  override zOrder = 100;
  /** Covers the screen and takes all touches. */
  touch!: Node;
  /** The turning ring with its figure and its line of text. */
  percent!: Node;

  /** Somebody waits with a time-out. */
  #isCounting = false;

  /** Only its end ends it. */
  override onBack(): void {}

  /** Shows a text in place of the count; an empty one leaves the line as it is. */
  override setData(text = "", opacity = MASK_OPACITY): this {
    this.touch.opacity = opacity;
    if (text) this.#showLine(text);
    return this;
  }

  /**
   * Counts from 1 to 100 percent in ten seconds. Then it calls back every tenth of a second, until somebody closes the
   * spinner and tells the player what went wrong.
   */
  setProgress(onTimeOut?: () => void): void {
    this.#animate();
    this.#showCount();
    const number = this.#number;
    let count = 0;
    number.string = "0%)";
    Tween.stopAll(number.node);
    tween(number.node)
      .call(() => {
        count += 1;
      })
      .delay(COUNT_SECONDS)
      .call(() => {
        if (count <= 100) number.string = `${count}%)`;
        else onTimeOut?.();
      })
      .forever()
      .start();
  }

  /** The look while the connection is made again. Who waits with a time-out goes on waiting behind it. */
  setProgressNet(): void {
    this.#animate();
    this.#showLine("网络重连中...");
  }

  /** The look of before, for who still waits; false when nobody does. */
  endProgressNet(): boolean {
    if (this.#isCounting) this.#showCount();
    return this.#isCounting;
  }

  get #label(): Label {
    return this.percent.need("layout/label", Label);
  }
  get #number(): Label {
    return this.percent.need("layout/number", Label);
  }

  #showCount(): void {
    this.#isCounting = true;
    this.#label.string = COUNTING;
    this.#number.node.active = true;
  }

  #showLine(text: string): void {
    this.#label.string = text;
    this.#number.node.active = false;
  }

  #animate(): void {
    const ring = this.percent.need("circle");
    const figure = this.percent.need("taoxin");
    for (const node of [ring, figure]) Tween.stopAll(node);
    tween(ring).set({ angle: 0 }).to(1.3, { angle: -360 }).forever().start();
    tween(figure).set({ scaleX: -1 }).to(0.8, { scaleX: 1 }).forever().start();
  }
}
