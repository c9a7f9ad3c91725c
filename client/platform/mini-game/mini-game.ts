import { HostConfig } from "#client/config/host-config";
import { settings } from "#client/config/settings";
import { answered } from "../patience";
import type { Bill, LinkQuery, Payment, Platform, ShareMessage } from "../platform";
import { adverts } from "./adverts";
import { identity } from "./identity";
import { recorder } from "./recorder";
import type { MiniGameRuntime, SharedCard, Shown } from "./runtime";
import { voiceRoom } from "./voice-room";

/** What the host calls its devices, and how the servers know them. */
const NAMES: Readonly<Record<string, string>> = { ios: "wechat_ios", windows: "wechat_PC" };

/** As large as friends see it. */
const PHOTO = { destWidth: 500, destHeight: 400 };

/** The host's messages about what is new in a game. */
const NEWS = "SYS_MSG_TYPE_WHATS_NEW";

/** What one yuan buys of the host's own money. */
const unitsPerYuan = (): number => (HostConfig.s_gameName === "oteqw" ? 10 : 100);

/** The client inside another program, which runs it as one of its mini-games. */
export function miniGame(runtime: MiniGameRuntime): Platform {
  const { platform: device, windowWidth } = runtime.getSystemInfoSync();
  let shown: Shown | null = null;
  let launch: LinkQuery | null = null;
  let returned = () => {};
  const come = (how: Shown) => {
    shown = how;
    launch = how.query ?? null;
  };
  come(runtime.getLaunchOptionsSync());
  runtime.onShow((how) => {
    come(how);
    returned();
  });

  // The runtime adds a handler at every call: there is one of each.
  let shared = (): ShareMessage => ({ des: "" });
  const card = (otherwise: string) => (): SharedCard => {
    const { des, img = "", query = "" } = shared();
    return { title: des || otherwise, imageUrl: img || settings.sharePicture, query };
  };
  runtime.showShareMenu({ menus: ["shareAppMessage", "shareTimeline"] });
  runtime.onShareAppMessage(card("一起来玩"));
  runtime.onShareTimeline(card("这个游戏好好玩"));

  const setClipboardText = (data: string) =>
    answered(
      runtime.setClipboardData({ data }).then(() => true),
      false,
    );

  const paysByMessage = device === "ios";
  /** Apple lets nobody else take money: the player gets a link in a conversation. */
  const payByMessage = ({ order, price }: Bill): Payment => {
    runtime.openCustomerServiceConversation({
      sessionFrom: "shop",
      sendMessagePath: `shop.${order}`,
      showMessageCard: true,
      sendMessageTitle: `我要充值${price}元`,
    });
    return "unknown";
  };

  return {
    name: NAMES[device] ?? "wechat_android",
    isIOS: device === "ios",
    origin: "",
    foundBy: "title",
    sharesPictures: true,
    async photograph() {
      return (await answered(runtime.toTempFilePath(PHOTO), null, 5))?.tempFilePath ?? "";
    },

    getLaunchInfo() {
      const query = launch;
      launch = null;
      return query;
    },
    setClipboardText,
    /** There are no pages beside a mini-game. The player can open the address elsewhere. */
    openUrl: (address) => void setClipboardText(address),
    followsRooms: true,
    async share({ des, img = "", query = "", to, room }) {
      // What the last message wanted doesn't hold for this one: everything is said each time.
      const wishes = {
        withShareTicket: to === "group" || !!room,
        isPrivateMessage: to === "group",
        isUpdatableMessage: !!room,
        activityId: room?.activity ?? "",
        templateInfo: {
          parameterList: [
            { name: "member_count", value: String(room?.seated ?? "") },
            { name: "room_limit", value: String(room?.seats ?? "") },
          ],
        },
      };
      await answered(runtime.updateShareMenu(wishes), null, 5);
      runtime.shareAppMessage({ title: des || null, imageUrl: img || settings.sharePicture, query });
      return "asked";
    },
    keepScreenOn: () => void runtime.setKeepScreenOn({ keepScreenOn: true }),
    restart: () => void runtime.restartMiniProgram(),

    ...identity(runtime),
    greets: "newcomers",

    paysByMessage,
    async pay(bill) {
      if (paysByMessage) return payByMessage(bill);
      const order = {
        mode: "game",
        env: 0,
        offerId: settings.offer,
        currencyType: "CNY",
        platform: "android",
        buyQuantity: bill.price * unitsPerYuan(),
        zoneId: 1,
        outTradeNo: bill.order,
      };
      return runtime.requestMidasPayment(order).then(
        () => "paid",
        () => "refused",
      );
    },

    arrival() {
      const how = shown;
      shown = null;
      return how && { scene: how.scene ?? 0, query: how.query ?? {}, ticket: how.shareTicket ?? "" };
    },
    menuSize() {
      const { left, bottom } = runtime.getMenuButtonBoundingClientRect();
      return { width: windowWidth - left, height: bottom };
    },
    onReturn: (heard) => {
      returned = heard;
    },
    async groupOf(shareTicket) {
      const info = await answered(runtime.getShareInfo({ shareTicket }), null);
      // Nobody can read it without the other.
      return info && JSON.stringify({ encryptedData: info.encryptedData, iv: info.iv });
    },
    onSoundBack: (heard) => runtime.onAudioInterruptionEnd(heard),
    onShareMenu: (message) => {
      shared = message;
    },
    rank({ uid, gold }) {
      const message = JSON.stringify({ type: "update", gold, upUid: uid });
      runtime.getOpenDataContext().postMessage({ message });
    },
    async subscribe() {
      const answer = await answered(runtime.requestSubscribeSystemMessage({ msgTypeList: [NEWS] }), null);
      return answer?.[NEWS] === "accept";
    },
    help: () => void runtime.openCustomerServiceConversation({}),

    advert: adverts(runtime),
    recorder: recorder(runtime),
    voiceRoom: voiceRoom(runtime),

    vibrate: () => void runtime.vibrateLong(),
    async battery() {
      const { level = -1 } = (await answered(runtime.getBatteryInfo(), null)) ?? {};
      return level < 0 ? null : level / 100;
    },
    async place() {
      const place = await answered(runtime.getFuzzyLocation({ type: "wgs84" }), null);
      return place && { lon: place.longitude, lat: place.latitude };
    },
  };
}
