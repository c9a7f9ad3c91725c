import { Drawn } from "#client/framework/drawing";
import { LoginInfo } from "#client/session/login-info";
import { type Operations, TablePart } from "#client/table/table-part";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { cardLook } from "./card-look";
import type { ZipaiTable } from "./zipai-table";

/** How the player wants their cards: sorted again, with other faces, in another size. */
export class OwnCards extends TablePart<ZipaiTable> {
  override get operations(): Operations {
    return {
      liPai: () => this.table.hand.sort(),
    };
  }

  override start(): void {
    const { dispatch, Event } = LoginInfo;
    dispatch.on(this.table, Event.ZIPAI_CHANGGE_CARDS, () => this.#redraw());
    dispatch.on(this.table, Event.ZIPAI_CHANGGE_CARDS_ZPDAXIAO, () => this.#resize());
    this.#resize();
  }

  /** A card takes its picture whenever it's told what it is. */
  #redraw(): void {
    const { node } = this.table;
    for (const card of node.componentsBelow(HandPoker)) card.data = Number(card.data);
    for (const drawn of node.componentsBelow(Drawn)) drawn.redraw();
  }

  #resize(): void {
    this.table.hand.scale = cardLook.scale;
  }
}
