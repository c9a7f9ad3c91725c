import { SMessageController } from "#client/messages/s-message-controller";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { director, guarded, storage, type Timer } from "#engine";
import { encodeRequest, LONGEST_REQUEST } from "#protocol/codec";
import { NetId } from "#protocol/const";

const KEY = "WECHATORDERINFOS";

/** An order that a player may have paid, or a store's receipt: that counts whoever sends it. */
type Paid = { uid: number; order: string } | { receipt: string };

const read = (): Paid[] =>
  guarded("The paid orders can't be read", () => JSON.parse(storage.get(KEY) || "[]")) ?? [];
const write = (orders: readonly Paid[]): void => storage.set(KEY, JSON.stringify(orders));

/** Most stores tell the server at once, some a little later, and a few when everybody has forgotten it. */
const [FIRST_MS, MOST_MS] = [5000, 300_000];
let pause = FIRST_MS;
let next: Timer | null = null;

/** What was paid on this device and has not come yet. It outlives the program: money must not get lost. */
export const PaidOrders = {
  add(order: string): void {
    pause = FIRST_MS;
    write([...read(), { order, uid: LoginInfo.userData!.uid }]);
  },

  /** Stores hand out their receipts when they like, also before anybody has logged in. */
  addReceipt(receipt: string): void {
    if (!receipt) return;
    write([...read(), { receipt }]);
    if (LoginInfo.userData) PaidOrders.askAgain();
  },

  /** The server has answered for it. */
  remove({ order, receipt }: { order?: string; receipt?: string }): void {
    const isSettled = (one: Paid) => ("order" in one ? one.order === order : one.receipt === receipt);
    const orders = read();
    if (orders.some(isSettled)) write(orders.filter((one) => !isSettled(one)));
  },

  /** Whether it is still to come. */
  has: (order: string): boolean => read().some((one) => "order" in one && one.order === order),

  /** Asks for whatever the player still has to get, and again and again until it has come. */
  askAgain(): void {
    next?.stop();
    const open = read()
      .filter((one) => "receipt" in one || one.uid === LoginInfo.userData?.uid)
      .map((one) => ("receipt" in one ? { order: "", code: one.receipt } : { order: one.order }))
      // What is too long for the server would only cost the connection, each time.
      .filter((body) => encodeRequest(NetId.C2S_CHARGE_EXCHANGE, body).length <= LONGEST_REQUEST);
    if (!open.length) return;
    // Without a connection there is nothing to say to the player: it's asked for soon.
    for (const body of open) SMessageController.getInstance().sendMsg(NetId.C2S_CHARGE_EXCHANGE, body);
    next = director.clock.after(pause, PaidOrders.askAgain);
    pause = Math.min(2 * pause, MOST_MS);
  },

  /** The same, and for whatever the server knows besides: it may have been paid on another device. */
  askForAll(): void {
    PaidOrders.askAgain();
    SMessageController.getInstance().sendMsg(NetId.C2S_CHARGE_EXCHANGE, {});
  },

  /** Listens to the stores of the host, once for the whole program. */
  listen(): void {
    platform().onReceipt?.(PaidOrders.addReceipt);
  },
};
