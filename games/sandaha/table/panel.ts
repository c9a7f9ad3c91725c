import { Drawing } from "#client/framework/drawing";
import type { BidView, BottomView, ScoreView, TrumpView } from "./views";

/** Draws its facts anew only when they have changed: a finger may be on it. */
class Panel<Facts> extends Drawing<Facts> {
  #shown = "null";

  override show(facts: Facts | null): void {
    const text = JSON.stringify(facts);
    if (text === this.#shown) return;
    this.#shown = text;
    super.show(facts);
  }
}

export class ScorePanel extends Panel<ScoreView> {}
export class BottomPanel extends Panel<BottomView> {}
export class BidPanel extends Panel<BidView> {}
export class TrumpPanel extends Panel<TrumpView> {}
