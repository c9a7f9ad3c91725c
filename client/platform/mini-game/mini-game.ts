import { HostConfig } from "#client/config/host-config";
import { settings } from "#client/config/settings";
import { answered } from "../patience";
import type { Bill, LinkQuery, Payment, Platform } from "../platform";
import { adverts } from "./adverts";
import { recorder } from "./recorder";
import { isAllowed, type MiniGameRuntime, type Shown } from "./runtime";
import { voiceRoom } from "./voice-room";

/** What the host calls its devices, and how the servers know them. */
const NAMES: Readonly<Record<string, string>> = { ios: "wechat_ios", windows: "wechat_PC" };

/** What one yuan buys of the host's own money. */
const unitsPerYuan = (): number => (HostConfig.s_gameName === "oteqw" ? 10 : 100);

/** The client inside another program, which runs it as one of its mini-games. */
export function miniGame(runtime: MiniGameRuntime): Platform {
  const device = runtime.getSystemInfoSync().platform;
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

  const setClipboardText = (data: string) =>
    answered(
      runtime.setClipboardData({ data }).then(() => true),
      false,
    );

  /** Apple lets nobody else take money: the player gets a link in a conversation. */
  const payByMessage = ({ order, price }: Bill): Payment => {
    runtime.openCustomerServiceConversation({
      ...{ sessionFrom: "shop", sendMessagePath: `shop.${order}` },
      ...{ showMessageCard: true, sendMessageTitle: `我要充值${price}元` },
    });
    return "unknown";
  };

  return {
    name: NAMES[device] ?? "wechat_android",
    isIOS: device === "ios",
    origin: "",
    sharesPictures: false,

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
        ...{ withShareTicket: to === "group" || !!room, isPrivateMessage: to === "group" },
        ...{ isUpdatableMessage: !!room, activityId: room?.activity ?? "" },
        templateInfo: {
          parameterList: [
            { name: "member_count", value: String(room?.seated ?? "") },
            { name: "room_limit", value: String(room?.seats ?? "") },
          ],
        },
      };
      await answered(runtime.updateShareMenu(wishes), null, 5);
      runtime.shareAppMessage({ title: des || null, imageUrl: img, query });
      return "asked";
    },
    keepScreenOn: () => void runtime.setKeepScreenOn({ keepScreenOn: true }),
    restart: () => void runtime.restartMiniProgram(),

    async signIn() {
      const login = await answered(runtime.login(), null);
      if (!login) return null;
      const knows = await isAllowed(runtime, "scope.userInfo");
      const user = knows ? await answered(runtime.getUserInfo(), null) : null;
      const { userInfo, encryptedData, iv } = user ?? {};
      return JSON.stringify({ code: login.code, ...(user && { userinfo: userInfo, encryptedData, iv }) });
    },

    async pay(bill) {
      if (device === "ios") return payByMessage(bill);
      const order = {
        ...{ mode: "game", env: 0, offerId: settings.offer, currencyType: "CNY", platform: "android" },
        ...{ buyQuantity: bill.price * unitsPerYuan(), zoneId: 1, outTradeNo: bill.order },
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
    onReturn: (heard) => {
      returned = heard;
    },
    async groupOf(shareTicket) {
      const info = await answered(runtime.getShareInfo({ shareTicket }), null);
      return info?.encryptedData ?? null;
    },
    help: () => void runtime.openCustomerServiceConversation({}),

    advert: adverts(runtime),
    recorder: recorder(runtime),
    voiceRoom: voiceRoom(runtime),

    async place() {
      const place = await answered(runtime.getFuzzyLocation({ type: "wgs84" }), null);
      return place && { lon: place.longitude, lat: place.latitude };
    },
  };
}
