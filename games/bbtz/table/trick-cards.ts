/*
 * Shows the running trick's score with the cards that bring it, and fades the node in or out when
 * the score leaves or returns to zero.
 */
import { Label, Tween, tween } from "#engine";
import type { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { TrickPoints } from "#games/shared/poker/table/trick-points";
import type { BbtzState } from "./state";

const FADE_SECONDS = 0.15;

/** What lies in the running trick, with the cards that bring it. Without any, nothing is shown. */
export class TrickCards extends TrickPoints {
  cards!: PokerOutCardManager;
  #isShown = false;

  override show(points: BbtzState["points"] | null): void {
    const { node } = this;
    const isShown = !!points?.score;
    // At zero the label keeps its last number, so that one fades out.
    if (isShown) node.need("score", Label).string = `${points.score}分`;
    this.cards.data = points?.cards ?? [];
    // Restarting the fade at every update would make it stutter.
    if (isShown === this.#isShown) return;
    this.#isShown = isShown;
    Tween.stopAll(node);
    node.active = true;
    tween(node)
      .to(FADE_SECONDS, { opacity: isShown ? 255 : 0 })
      .set({ active: isShown })
      .start();
  }
}
