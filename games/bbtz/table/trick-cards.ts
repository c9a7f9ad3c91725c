import { Label } from "#engine";
import type { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { TrickPoints } from "#games/shared/poker/table/trick-points";
import type { BbtzState } from "./state";

/** What lies in the running trick, with the cards that bring it. Without any, nothing is shown. */
export class TrickCards extends TrickPoints {
  cards!: PokerOutCardManager;

  override show(points: BbtzState["points"] | null): void {
    this.node.active = !!points?.score;
    this.node.need("score", Label).string = `${points?.score ?? 0}分`;
    this.cards.data = points?.cards ?? [];
  }
}
