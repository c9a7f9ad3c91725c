import { Offers } from "#client/hall/offers";
import type { BodyOf } from "#protocol/bodies";
import type { NetId } from "#protocol/const";
import type { GameTable } from "./game-table";
import { Readiness } from "./readiness";

type Notice = BodyOf<typeof NetId.S2C_POPUP_FOR_RELIEF>;

/** Nothing is offered over the cards. Friends' rooms have no need for gold: the lobby offers it again. */
export class TableOffers extends Offers {
  #waiting: Notice | null = null;

  override netPopupForRelief(notice: Notice): void {
    const table = this.listener as GameTable;
    if (!notice.items?.length || (table.isGold() && table.part(Readiness).isOver))
      super.netPopupForRelief(notice);
    else if (table.isGold()) this.#waiting = notice;
  }

  roundEnds(): void {
    const notice = this.#waiting;
    this.#waiting = null;
    if (notice) super.netPopupForRelief(notice);
  }
}
