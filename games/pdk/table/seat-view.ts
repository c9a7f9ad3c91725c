import type { Label, Node } from "#engine";
import { type SeatLook, SheddingSeatView } from "#games/shared/poker/table/shedding-seat-view";

export interface PdkSeatLook extends SeatLook {
  /** the multiplier that the player has chosen; 0 for none */
  bet: number;
  isShutOut: boolean;
}

/** What a seat has done, and bet. */
export class PdkSeatView extends SheddingSeatView {
  bet!: Label;
  /** 被关 */
  shutOut!: Node;

  override show(look: PdkSeatLook): void {
    super.show(look);
    this.bet.string = look.bet ? BETS[look.bet]! : "";
    this.bet.node.active = look.bet > 0;
    this.shutOut.active = look.isShutOut;
  }
}

const BETS: Readonly<Record<number, string>> = { 1: "不加倍", 2: "加倍", 4: "超级加倍" };
