import { HallAPI, newOrder } from "#client/online/hall-api";
import { askForScene } from "#client/online/question";
import { director, type Scene } from "#engine";
import { NetId } from "#protocol/const";
import { findHallDialog, type HallDialogName } from "./hall-dialogs";

/** Whoever looks at these wants to have something, and to see what it is. */
const SELLING: readonly HallDialogName[] = [
  "BuDan",
  "HappyPack",
  "Shop",
  "dailyDeal",
  "firstGiftPack",
  "monthCard",
];

interface Purpose {
  order: string;
  next: () => void;
  scene: Scene | null;
}

/** Something that the player buys in order to do something else with it at once: no award is shown for it. */
export const Errand = {
  last: { order: "", next: () => {}, scene: null } as Purpose,

  /** The order has this purpose. */
  begin(order: string, next: () => void): void {
    Errand.last = { order, next, scene: director.scene };
  },

  buy(product: number, next: () => void): void {
    const order = newOrder();
    Errand.begin(order, next);
    askForScene(NetId.S2C_EXCHANGE, () => HallAPI.exchange(product, order));
  },

  /**
   * Whether the order was an errand; the player goes on with what it was for then. Money may take its time: whoever has
   * gone elsewhere meanwhile stays there.
   */
  isDone(order: string | undefined): boolean {
    const { last } = Errand;
    if (!order || order !== last.order) return false;
    if (last.scene !== director.scene || SELLING.some((dialog) => findHallDialog(dialog))) return false;
    last.next();
    last.next = () => {};
    return true;
  },
};
