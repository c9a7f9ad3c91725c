import { readRecord } from "#client/framework/read-record";
import type { NativeApp } from "../native/bridge";
import { type Ask, grant } from "./answers";
import { desk, type TrialPlayer } from "./desk";

/** What the app answers at once. */
const AT_ONCE: Readonly<Record<string, string>> = {
  setClipboardText: "1",
  getLastKnownLocation: JSON.stringify({ longitude: 112.94, latitude: 28.23 }),
  getlogininfo: JSON.stringify({ openid: "trial", openkey: "", pf: "", pfkey: "", platform: "" }),
};

/**
 * Plays the app around the client. `global` is where the client has put the functions that apps call. An app for Apple's
 * devices has no `store` of its own.
 */
export function trialApp({
  ask,
  player,
  store = "",
  global = globalThis as never,
}: {
  ask: Ask;
  player: TrialPlayer;
  store?: string;
  global?: Record<string, unknown>;
}): NativeApp {
  const say = (name: string, ...texts: string[]) => (global[name] as (...texts: string[]) => void)(...texts);
  const reply = (method: string) => (text: string) => say("NativeCallback", method, text);

  /** What takes its time, by the method that asks for it. */
  const later: Readonly<Record<string, (text: string) => Promise<unknown>>> = {
    login: () =>
      grant(ask, "用本机账号登录？", async () => {
        const token = JSON.stringify({ code: await desk.signIn(player) });
        if (store) reply("login")(token);
        else say("AppleLoginCallback", token);
      }),
    pay(text) {
      const order = readRecord(text);
      const [number, price] = [order.cpOrderNumber ?? order.order, order.amount ?? order.orderAmount];
      return grant(ask, `在${store}支付${price}元？`, async () => {
        const receipt = await desk.pay(String(number), Number(price));
        if (store === "vivo") say("VivOTransSuc", receipt);
        reply("pay")("1");
      });
    },
    appinPurchase(text) {
      const { order, productid } = readRecord(text);
      const price = Number(String(productid).split(".").at(-1));
      return grant(ask, `支付${price}元？`, async () =>
        say("ApplePayCallback", await desk.pay(String(order), price)),
      );
    },
  };

  return {
    call(method, text) {
      if (method === "getZFChannel") return store;
      // Refused: the app says so in an empty reply.
      later[method]?.(text).catch(() => reply(method)(""));
      return AT_ONCE[method] ?? "";
    },
  };
}
