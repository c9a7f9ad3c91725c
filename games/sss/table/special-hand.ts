import { Drawing } from "#client/framework/drawing";
import { tween } from "#engine";
import type { PileView } from "./pile";

const SECONDS = 1.3;
const FADE = 0.1;

/** A special hand, large over the table, for as long as its name is told. */
export class SSSSpecial extends Drawing<PileView> {
  open(view: PileView): void {
    this.show(view);
    tween(this.content!)
      .set({ opacity: 0 })
      .to(FADE, { opacity: 255 })
      .delay(SECONDS)
      .to(FADE, { opacity: 0 })
      .call(() => this.show(null))
      .start();
  }
}
