import type { Label } from "#engine";
import { type SeatLook, SheddingSeatView } from "./shedding-seat-view";

/** A play that lies in front of a seat, with its name where the cards alone don't tell enough. */
export interface NamedLook extends SeatLook {
  name?: string;
}

export class NamedSeatView extends SheddingSeatView {
  /** on a plate of its own */
  caption!: Label;

  override show(look: NamedLook): void {
    super.show(look);
    const { name = "" } = look;
    const plate = this.caption.node.parent!;
    this.caption.string = name;
    plate.active = name !== "";
    plate.x = this.cards.node.x + this.cards.getOutCardMidPointX() * this.scale;
  }
}
