import { tween } from "#engine";
import { Dialog } from "./dialog";

const OPEN_SECONDS = 0.2;
const OPEN_SCALE = 0.9;

/** Base of the dialogs that open with a little movement: their child "content", or all of them when there is none. */
export class KivraDialog extends Dialog {
  #animated = false;

  /** Whether opening is animated. Closing is immediate: a player who closes something wants to be elsewhere. */
  setAnimationInfo(open: boolean, _close = false): this {
    this.#animated = open;
    return this;
  }

  /** The opening. Subclasses with a start of their own call it first. */
  override start(): void {
    if (!this.#animated) return;
    const content = this.node.find("content") ?? this.node;
    const { scale } = content;
    content.scale = scale * OPEN_SCALE;
    tween(content).to(OPEN_SECONDS, { scale }, "backOut").start();
  }
}
