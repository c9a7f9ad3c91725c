import { Offers } from "#client/hall/offers";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import type { BodyOf } from "#protocol/bodies";
import type { NetId } from "#protocol/const";
import type { GameTable } from "./game-table";
import { Readiness } from "./readiness";

type Notice = BodyOf<typeof NetId.S2C_POPUP_FOR_RELIEF>;

/** In which the player reads how the round has ended. */
const SECONDS = 3;

/** Nothing is offered over the cards. Friends' rooms have no need for gold: the lobby offers it again. */
export class TableOffers extends Offers {
  /** It came while the round was still being shown. */
  #waiting: Notice | null = null;
  /** The player still reads the result. */
  #next: Notice | null = null;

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

  /** Shows at once what the player is still to be offered. False when there is nothing, or they need it no more. */
  showNext(): boolean {
    const notice = this.#next;
    this.#next = null;
    if (!notice) return false;
    super.netPopupForRelief(notice);
    return popUpQueue.isShowing;
  }

  /** Cards come: who still needs something then is offered it after the round. */
  roundComes(): void {
    this.#waiting = null;
    this.#next = null;
    popUpQueue.end();
  }

  async #offer(notice: Notice): Promise<void> {
    this.#next = notice;
    if ((await (this.listener as GameTable).wait(SECONDS)) && this.#next === notice) this.showNext();
  }
}
