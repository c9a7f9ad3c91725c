import { readRecord } from "#client/framework/read-record";
import type { NativeApp } from "../native/bridge";
import { type Ask, grant } from "./answers";
import { desk, type TrialPlayer } from "./desk";

/** What the app answers at once. */
const AT_ONCE: Readonly<Record<string, string>> = {
  setClipboardText: "1",
  getBatteryLevel: "18",
  getLastKnownLocation: JSON.stringify({ longitude: 112.94, latitude: 28.23 }),
  getlogininfo: JSON.stringify({ openid: "trial", openkey: "", pf: "", pfkey: "", platform: "" }),
};

/** These stores do nothing before they are told to begin, which is once the player has agreed to the terms. */
const BEGUN_BY: Readonly<Record<string, string>> = {
  vivo: "initvivoSdk",
  oppo: "initoppoSdk",
  ysdk: "initySdk",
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

  let isReady = !BEGUN_BY[store];
  /** A player has one account for each service, and the same one of a service on all their devices. */
  const signIn = async (service = "") => {
    const secret = player.secret + service;
    return JSON.stringify({ code: await desk.signIn({ ...player, secret }) });
  };
  const apple = (type: number, whose: string, service?: string) =>
    grant(ask, `用${whose}账号登录？`, async () =>
      say("AppleLoginCallback", JSON.stringify({ token: await signIn(service), type })),
    ).catch(() => say("AppleLoginCallback", ""));

  /** What takes its time, by the method that asks for it. */
  const later: Readonly<Record<string, (text: string) => Promise<unknown>>> = {
    async login(kind) {
      if (!isReady) throw new Error("The player has not agreed to the terms");
      const whose = kind === "qq" ? "QQ" : kind === "wx" ? "微信" : "本机";
      await grant(ask, `用${whose}账号登录？`, async () =>
        reply("login")(await signIn(kind === "qq" ? kind : "")),
      );
    },
    signInWithApple: () => apple(1, "Apple", "apple"),
    signInWithWX: () => apple(2, "微信"),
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
      if (method === BEGUN_BY[store]) isReady = true;
      // Refused: the app says so in an empty reply.
      later[method]?.(text).catch(() => reply(method)(""));
      return AT_ONCE[method] ?? "";
    },
  };
}
