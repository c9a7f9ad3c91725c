import { type RichText, tween } from "#engine";
import { Dialog } from "./dialog";

const RISE = { by: 150, seconds: 1 };
const FADE_SECONDS = 0.5;

/** A short text that rises and fades. One that is asked for meanwhile takes its place on the way. */
export class Toast extends Dialog {
  static override __path = "prefabs/dialog/toast/Toast";
  static override __bundle = "resources";

  override zOrder = 101;
  des!: RichText;

  override get passes(): boolean {
    return true;
  }

  override setData(text = ""): this {
    this.des.string = text;
    return this;
  }

  override start(): void {
    tween(this.node)
      .by(RISE.seconds, { y: RISE.by })
      .to(FADE_SECONDS, { opacity: 0 })
      .call(() => this.node.destroy())
      .start();
  }
}
