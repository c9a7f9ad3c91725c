import { HostConfig } from "#client/config/host-config";
import { webServer } from "#client/config/web-server";
import { readRecord } from "#client/framework/read-record";
import { ServerPath } from "#protocol/const";
import type { Bill } from "../platform";
import type { Bridge } from "./bridge";

/** Where the store tells the server what was paid. */
const notify = () => webServer() + ServerPath.paid;

const usual = ({ order, price, product, title }: Bill) => ({
  cpOrderNumber: order,
  notifyUrl: notify(),
  order_id: order,
  amount: price,
  product_id: product,
  productName: title,
  productDesc: title,
  game: HostConfig.s_gameName,
});

/** What each phone store wants to know of a bill, by the name that the app gives it. */
const STORES: Readonly<Record<string, (bill: Bill, bridge: Bridge) => object>> = {
  oppo: ({ order, price, title }) => ({
    order,
    amount: price,
    productName: title,
    productDesc: title,
    callbackUrl: notify(),
  }),
  vivo: ({ order, price, title, sign }) => ({
    cpOrderNumber: order,
    notifyUrl: notify(),
    orderAmount: price,
    productName: title,
    productDesc: title,
    sign,
  }),
  huawei: usual,
  xiaomi: usual,
  ysdk(bill, bridge) {
    const { openid, openkey, pf, pfkey, platform } = readRecord(bridge.now("getlogininfo", "11"));
    return { ...usual(bill), openid, openkey, pf, pfkey, platform };
  },
};

/** The order as the phone's store takes it; null in a phone without one. */
export function storeOrder(bill: Bill, bridge: Bridge): string | null {
  const order = STORES[bridge.now("getZFChannel", "11")];
  return order ? JSON.stringify(order(bill, bridge)) : null;
}
