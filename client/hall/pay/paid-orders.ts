import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { guarded, storage } from "#engine";

const KEY = "WECHATORDERINFOS";

interface PaidOrder {
  uid: number;
  order: string;
}

const read = (): PaidOrder[] =>
  guarded("The paid orders can't be read", () => JSON.parse(storage.get(KEY) || "[]")) ?? [];
const write = (orders: readonly PaidOrder[]): void => storage.set(KEY, JSON.stringify(orders));

/** What was paid on this device and has not come yet. It outlives the program: money must not get lost. */
export const PaidOrders = {
  add(order: string): void {
    write([...read(), { order, uid: LoginInfo.userData!.uid }]);
  },

  remove(order: string): void {
    const orders = read();
    if (orders.some((one) => one.order === order)) write(orders.filter((one) => one.order !== order));
  },

  /** Asks for whatever the player still has to get. */
  askAgain(): void {
    for (const { uid, order } of read()) if (uid === LoginInfo.userData?.uid) HallAPI.chargeExchange(order);
  },
};
