import type { Label } from "#engine";
import { type SeatLook, SheddingSeatView } from "#games/shared/poker/table/shedding-seat-view";

/** A group that lies in front of a seat, with its name: not all of its cards are shown. */
export interface GroupLook extends SeatLook {
  name?: string;
}

export class ThlSeatView extends SheddingSeatView {
  /** on a plate of its own */
  caption!: Label;

  override show(look: GroupLook): void {
    super.show(look);
    const { name = "" } = look;
    const plate = this.caption.node.parent!;
    this.caption.string = name;
    plate.active = name !== "";
    plate.x = this.cards.node.x + this.cards.getOutCardMidPointX() * this.scale;
  }
}
