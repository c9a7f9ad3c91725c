import { BundleInfo } from "#client/config/bundle-info";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import type { BodyOf } from "#protocol/bodies";
import type { ShopProduct } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";
import { PaidOrders } from "./paid-orders";

/** Stands where a payment provider would ask for money: it says that it is a trial, and takes none. */
export class TrialPayment extends LobbyDialog<ShopProduct> {
  static override __path = "dialog/pay/TrialPayment";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_SHOP_ORDER]: (message) => this.netShopOrder(message),
      [NetId.S2C_CHARGE_EXCHANGE]: () => this.close(),
    };
  }

  /** Above whatever sells. */
  override zOrder = 10;
  #product = 0;
  #exchange = 0;

  initData(product: ShopProduct, exchange: number): void {
    this.#product = product.id;
    this.#exchange = exchange;
    this.show(product);
  }

  onBtnPay(): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_SHOP_ORDER, () => HallAPI.shopOrder(this.#product, this.#exchange));
  }

  /** From here on the order is as good as paid, whatever becomes of the connection. */
  netShopOrder({ code, msg, order }: BodyOf<typeof NetId.S2C_SHOP_ORDER>): void {
    if (code !== ErrNo.OK || !order) {
      void showToast(msg || "下单失败，请稍后重试...!");
      this.close();
      return;
    }
    PaidOrders.add(order);
    this.ask(NetId.S2C_CHARGE_EXCHANGE, () => HallAPI.chargeExchange(order));
  }
}

/** Pays with money. With an `exchange`, the diamonds buy that product at once. */
export async function toPay(product: ShopProduct, exchange = 0): Promise<void> {
  (await openDialog(TrialPayment))?.initData(product, exchange);
}
