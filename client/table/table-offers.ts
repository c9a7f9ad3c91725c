import { Offers } from "#client/hall/offers";
import type { BodyOf } from "#protocol/bodies";
import type { NetId } from "#protocol/const";
import type { GameTable } from "./game-table";
import { Readiness } from "./readiness";

type Notice = BodyOf<typeof NetId.S2C_POPUP_FOR_RELIEF>;

/** In which the player reads how the round has ended. */
const SECONDS = 3;

/** Nothing is offered over the cards. Friends' rooms have no need for gold: the lobby offers it again. */
export class TableOffers extends Offers {
  #waiting: Notice | null = null;

  override netPopupForRelief(notice: Notice): void {
    const table = this.listener as GameTable;
    if (!notice.items?.length) super.netPopupForRelief(notice);
    else if (table.isGold() && table.part(Readiness).isOver) void this.#offer(notice);
    else if (table.isGold()) this.#waiting = notice;
  }

  roundEnds(): void {
    const notice = this.#waiting;
    this.#waiting = null;
    if (notice) void this.#offer(notice);
  }

  /** Whoever has gone on meanwhile is offered it after the next round, if they still need it. */
  async #offer(notice: Notice): Promise<void> {
    const table = this.listener as GameTable;
    const { roomInfo } = table;
    if ((await table.wait(SECONDS)) && table.roomInfo === roomInfo) super.netPopupForRelief(notice);
  }
}
