import { showToast } from "#client/framework/dialogs/tell";
import { Errand } from "#client/hall/errand";
import { titleOf } from "#client/hall/shop/titles";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { Component, director, Node } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { ShopProduct } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";
import { PaidOrders } from "./paid-orders";
import { TrialPayment } from "./trial-payment";

/** What comes sooner needs no word before. */
const QUICK_MS = 2000;

/**
 * Takes the player through one payment: the server writes an order, the store of the host takes the money and tells the
 * server, and then what was paid is asked for until it has come.
 */
class Cashier extends Component {
  #product!: ShopProduct;

  /** The number of what the player wants to have in the end. */
  #wanted = 0;

  /** What the player does with it. */
  #next: (() => void) | null = null;

  /** The order is still to come. */
  get isOrdering(): boolean {
    return this.node.need("", Question).isOpen;
  }

  begin(product: ShopProduct, exchange: number, next: (() => void) | null): void {
    this.#product = product;
    this.#next = next;
    this.#wanted = exchange || product.id;
    SMessageControllerDelegate.getInstance().on(this, NetId.S2C_SHOP_ORDER, this.#ordered);
    const question = this.node.addComponent(Question);
    question.ask(NetId.S2C_SHOP_ORDER, () => HallAPI.shopOrder(product.id, exchange));
  }

  #ordered = ({ code, msg, order, sign = "" }: BodyOf<typeof NetId.S2C_SHOP_ORDER>): void => {
    // A lost connection may bring a second answer.
    SMessageControllerDelegate.getInstance().off(this);
    if (code === ErrNo.OK && order) {
      if (this.#next) Errand.begin(order, this.#next);
      void this.#pay(order, sign);
      return;
    }
    void showToast(msg || "下单失败，请稍后重试...!");
    this.node.destroy();
  };

  /** From here on the order is as good as paid, whatever becomes of the program. */
  async #pay(order: string, sign: string): Promise<void> {
    const { id: product, price } = this.#product;
    const bill = { order, sign, product, price, title: titleOf(this.#product) };
    PaidOrders.add(order);
    const payment = await (platform().pay?.(bill) ?? TrialPayment.pay(bill));
    if (payment === "refused") {
      PaidOrders.remove({ order });
      void showToast("支付失败");
    } else {
      LoginInfo.dispatch.emit(LoginInfo.Event.PAID, this.#wanted);
      director.clock.after(QUICK_MS, () => {
        if (PaidOrders.has(order)) void showToast("正在确认付款，成功后自动到账");
      });
    }
    PaidOrders.askAgain();
    this.node.destroy();
  }
}

/** Pays with money. With an `exchange`, the diamonds buy that product at once; `next` is what it's wanted for. */
export function toPay(product: ShopProduct, exchange = 0, next: (() => void) | null = null): void {
  const before = director.scene!.find("cashier", Cashier);
  // A second press is the same wish.
  if (before?.isOrdering) return;
  before?.node.destroy();
  director.scene!.addChild(new Node("cashier")).addComponent(Cashier).begin(product, exchange, next);
}
