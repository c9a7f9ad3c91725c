import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI, newOrder } from "#client/online/hall-api";
import type { ShopProduct } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";
import { askToBuy } from "./purchase";

/** Base of the dialogs that sell something. What the player gets, the lobby shows. */
export abstract class SellingDialog<Facts> extends LobbyDialog<Facts> {
  protected buy(product: ShopProduct, tooPoor?: () => void): void {
    // However often the order is sent, it counts once.
    const order = newOrder();
    const exchange = () => this.ask(NetId.S2C_EXCHANGE, () => HallAPI.exchange(product.id, order));
    void askToBuy(product, exchange, tooPoor);
  }
}
