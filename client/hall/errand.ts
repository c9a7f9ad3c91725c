import { HallAPI, newOrder } from "#client/online/hall-api";
import { askForScene } from "#client/online/question";
import { NetId } from "#protocol/const";

/** Something that the player buys in order to do something else with it at once: no award is shown for it. */
export const Errand = {
  last: { order: "", next: () => {} },

  buy(product: number, next: () => void): void {
    const order = newOrder();
    Errand.last = { order, next };
    askForScene(NetId.S2C_EXCHANGE, () => HallAPI.exchange(product, order));
  },

  /** Whether the order was an errand; the player goes on with what it was for then. */
  isDone(order: string | undefined): boolean {
    const { last } = Errand;
    if (!order || order !== last.order) return false;
    last.next();
    return true;
  },
};
