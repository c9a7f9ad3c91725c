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
  touch: Node | null = null;
  /** The turning ring with its figure and its line of text. */
  percent: Node | null = null;

  /** Shows a text in place of the count; an empty one leaves the line as it is. */
  override setData(text = "", opacity = MASK_OPACITY): this {
    this.touch!.opacity = opacity;
    if (text) this.#showLine(text);
    return this;
  }

  /**
   * Counts from 1 to 100 percent in ten seconds. Then it calls back every tenth of a second, until somebody closes the
   * spinner and tells the player what went wrong.
   */
  setProgress(onTimeOut?: () => void): void {
    this.#animate();
    const number = this.#number;
    let count = 0;
    this.#label.string = COUNTING;
    number.string = "0%)";
    number.node.active = true;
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

  get #label(): Label {
    return this.percent!.need("layout/label", Label);
  }
  get #number(): Label {
    return this.percent!.need("layout/number", Label);
  }

  #showLine(text: string): void {
    this.#label.string = text;
    this.#number.node.active = false;
  }

  #animate(): void {
    const ring = this.percent!.need("circle");
    const figure = this.percent!.need("taoxin");
    for (const node of [ring, figure]) Tween.stopAll(node);
    tween(ring).set({ angle: 0 }).to(1.3, { angle: -360 }).forever().start();
    tween(figure).set({ scaleX: -1 }).to(0.8, { scaleX: 1 }).forever().start();
  }
}
