import { tween } from "#engine";
import { Dialog } from "./dialog";

const OPEN_SECONDS = 0.2;
const OPEN_SCALE = 0.9;

/**
 * Base of the dialogs that open with a little movement: their child "content", or all of them when there is none. They
 * close at once: a player who closes something wants to be elsewhere.
 */
export class KivraDialog extends Dialog {
  /** The opening. Subclasses with a start of their own call it first. */
  override start(): void {
    const content = this.node.find("content") ?? this.node;
    const { scale } = content;
    content.scale = scale * OPEN_SCALE;
    tween(content).to(OPEN_SECONDS, { scale }, "backOut").start();
  }
}
