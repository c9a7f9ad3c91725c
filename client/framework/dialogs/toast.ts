import { type Node, type RichText, type Tween, tween } from "#engine";
import { Dialog } from "./dialog";

const RISE = { by: 150, seconds: 1 };
const FADE_SECONDS = 0.5;
/** How wide it is at least, and what the text leaves free at both ends together. */
const LEAST = 520;
const EDGES = 64;

/** A short text that rises and fades. One that is asked for meanwhile takes its place, and is seen as long. */
export class Toast extends Dialog {
  static override __path = "prefabs/dialog/toast/Toast";
  static override __bundle = "resources";

  override zOrder = 101;
  des!: RichText;
  #fading: Tween<Node> | null = null;

  override get passes(): boolean {
    return true;
  }

  override setData(text = ""): this {
    this.des.string = text;
    // Names in it may be long.
    this.node.width = Math.max(LEAST, this.des.node.width + EDGES);
    this.#fading?.stop();
    this.node.opacity = 255;
    this.#fading = tween(this.node)
      .delay(RISE.seconds)
      .to(FADE_SECONDS, { opacity: 0 })
      .call(() => this.node.destroy())
      .start();
    return this;
  }

  override start(): void {
    tween(this.node).by(RISE.seconds, { y: RISE.by }).start();
  }
}
