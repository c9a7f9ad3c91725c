import type { Label } from "#engine";
import { fadeIn, fadeOut } from "./fading";
import { type SeatLook, SheddingSeatView } from "./shedding-seat-view";

/** A play that lies in front of a seat, with its name where the cards alone don't tell enough. */
export interface NamedLook extends SeatLook {
  name?: string;
}

export class NamedSeatView extends SheddingSeatView {
  /** on a plate of its own */
  caption!: Label;
  /** So many seconds the call of a play stands where its name will be. */
  called = 0;
  #name = "";

  override show(look: NamedLook): void {
    super.show(look);
    const { name = "" } = look;
    const plate = this.caption.node.parent!;
    const isNew = name !== this.#name;
    this.#name = name;
    // It goes out together with the cards, as it is.
    if (name) {
      this.caption.string = name;
      plate.x = this.cards.node.x + this.cards.getOutCardMidPointX() * this.scale;
    }
    if (!isNew) return;
    if (name) fadeIn(plate, this.called);
    else fadeOut(plate);
  }
}
