import { readRecord } from "#client/framework/read-record";
import { storage } from "#engine";
import type { Platform } from "../platform";
import type { Bridge } from "./bridge";

/** Whoever signs in for the first time may have to look for their password. */
const SIGN_IN_SECONDS = 300;

/** By which account somebody came the last time, where there are several. */
const LAST = "ysdkLoginType";

/** What each store's own work begins with, once the player has agreed to the terms. */
const BEGIN: Readonly<Record<string, string>> = {
  vivo: "initvivoSdk",
  oppo: "initoppoSdk",
  ysdk: "initySdk",
  xiaomi: "agreeYS",
};

/** In a phone store's app the store knows who holds the phone. It wants to be asked at every start, but for one. */
export function storeSignIn(bridge: Bridge, store: string): Partial<Platform> {
  const hasKinds = store === "ysdk";
  return {
    ...(hasKinds && { accounts: ["qq", "wx"] }),
    ...(["vivo", "huawei", "xiaomi", "ysdk"].includes(store) && { greets: "regulars" }),

    async signIn(by) {
      if (by) storage.set(LAST, by);
      const kind = hasKinds ? (storage.get(LAST) ?? "") : store === "oppo" ? store : "";
      const token = await bridge.later("login", kind, "login", SIGN_IN_SECONDS);
      return token ? { token, channel: bridge.now("getChannel", "11") } : null;
    },

    agreed(before) {
      // This one remembers it by itself.
      if (BEGIN[store] && !(before && store === "xiaomi")) bridge.now(BEGIN[store]);
    },
  };
}

/** The app's number for who vouches for the player, and how the server knows them. */
const CHANNELS: Readonly<Record<number, string>> = { 1: "ostrel_ios", 2: "wechat" };

/** On Apple's devices players choose whose account they come with. */
export const appleSignIn = (bridge: Bridge): Partial<Platform> => ({
  accounts: ["apple", "wx"],

  async signIn(by) {
    const method = by === "wx" ? "signInWithWX" : "signInWithApple";
    const { token, type } = readRecord(
      await bridge.later(method, "111", "AppleLoginCallback", SIGN_IN_SECONDS),
    );
    return typeof token === "string" && token ? { token, channel: CHANNELS[Number(type)] ?? "" } : null;
  },

  onWord: (heard) =>
    bridge.always("AppleLog", (said) => {
      const { message } = readRecord(said);
      if (typeof message === "string" && message) heard(message);
    }),
});
