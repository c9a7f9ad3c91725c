import { readRecord } from "#client/framework/read-record";
import { storage } from "#engine";
import type { Platform } from "../platform";
import { Bridge, type NativeApp } from "./bridge";
import { appleSignIn, storeSignIn } from "./sign-in";
import { storeOrder } from "./stores";

/** What the app says when something has worked; anything else is a failure. */
const SUCCESS = "1";
/** Whoever pays may have to look for their card. */
const PAY_SECONDS = 600;
/** What a store wants to hear again when the server has delivered; it outlives the program. */
const TRANSACTION = "vivOtransSuc";

/** The client in an app of its own. `global` is where the app looks for the functions that it calls. */
export function native(
  kind: "android" | "ios",
  app: NativeApp,
  global: Record<string, unknown> = globalThis as never,
): Platform {
  const bridge = new Bridge(app);
  bridge.install(global);
  bridge.always("VivOTransSuc", (transaction) => storage.set(TRANSACTION, transaction));

  const common = {
    name: kind,
    isIOS: kind === "ios",
    origin: "",
    sharesPictures: false,

    getLaunchInfo: () => null,
    setClipboardText: async (text) => bridge.now("setClipboardText", text) === SUCCESS,
    openUrl: (address) => void bridge.now("openUrl", address),
    async share({ des, content, img, query }) {
      bridge.now("sdkShare", JSON.stringify({ type: 1, scene: 0, content, img, query, des }));
      return "asked";
    },
    keepScreenOn: () => void bridge.now("setKeepScreenOn", SUCCESS),
    restart: () => void bridge.now("restart"),

    ...(app.files && {
      update: {
        files: app.files,
        version: bridge.now("getAppVersion"),
        born: app.born ?? 0,
        address: bridge.now("getHostIP"),
        restart: () => void bridge.now("restart"),
        end: () => void bridge.now("exit"),
      },
    }),

    async battery() {
      const level = Number.parseInt(bridge.now("getBatteryLevel"), 10);
      return level >= 0 ? level / 100 : null;
    },
    async place() {
      const { longitude: lon, latitude: lat } = readRecord(bridge.now("getLastKnownLocation"));
      return typeof lon === "number" && typeof lat === "number" ? { lon, lat } : null;
    },
  } satisfies Platform;

  if (kind === "ios")
    return {
      ...common,
      foundBy: "title",
      ...appleSignIn(bridge),
      /** Only a receipt tells that something was paid, now or some days later. */
      async pay({ order, price }) {
        bridge.now("appinPurchase", JSON.stringify({ order, productid: `com.org.${price}` }));
        return "unknown";
      },
      onReceipt: (heard) => bridge.always("ApplePayCallback", heard),
    };
  const store = bridge.now("getZFChannel", "11");
  return {
    ...common,
    withoutMahjong: store === "xiaomi",
    ...storeSignIn(bridge, store),
    async pay(bill) {
      const order = storeOrder(bill, bridge);
      if (!order) return "refused";
      const reply = await bridge.later("pay", order, "pay", PAY_SECONDS);
      return reply === SUCCESS ? "paid" : "unknown";
    },
    onReceipt: (heard) => bridge.always("huawei_budan", heard),
    settled() {
      const transaction = storage.get(TRANSACTION);
      if (transaction) bridge.now("nitofyVivoComplety", transaction);
      storage.remove(TRANSACTION);
    },
  };
}
