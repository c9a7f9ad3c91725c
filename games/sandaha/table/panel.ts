/*
 * Gives the table's panels and marks their node classes, each tied to the view it draws; all but
 * the card count inherit their behaviour from Drawn unchanged.
 */
import { Drawn } from "#client/framework/drawing";
import { Tween } from "#engine";
import { fadeOut } from "#games/shared/poker/table/fading";
import type { BidView, BottomView, ScoreView, SuitView, TrumpView, VoteView } from "./views";

export class ScorePanel extends Drawn<ScoreView> {}
export class BottomPanel extends Drawn<BottomView> {}
export class BidPanel extends Drawn<BidView> {}
export class TrumpPanel extends Drawn<TrumpView> {}
export class VotePanel extends Drawn<VoteView> {}
/** How many cards a long play has. It goes out together with them. */
export class CountMark extends Drawn<number> {
  #count: number | null = null;

  override show(count: number | null): void {
    // A repeated null must not restart the fade, nor a repeated count redraw.
    if (count === this.#count) return;
    this.#count = count;
    const { node } = this;
    if (count === null) fadeOut(node, () => super.show(null));
    else {
      // A count may arrive mid-fade: the running tween would go on hiding the node.
      Tween.stopAll(node);
      Object.assign(node, { active: true, opacity: 255 });
      super.show(count);
    }
  }
}
export class SuitMark extends Drawn<SuitView> {}
