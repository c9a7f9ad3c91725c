/*
 * Answers a mini-game's calls inside one closure: questions go through `grant` to whoever plays
 * the host, while sign-in, payment and group data come from the desk. The methods share a few
 * variables, so earlier calls shape later ones: agreeing to the privacy guide opens the way to the
 * profile, and `updateShareMenu` decides what the next sent card brings back. Listeners start as
 * functions that do nothing, so an event may fire before the game has registered for it.
 * Recordings wait in a map under made-up paths until `uploadFile` looks them up.
 */
import type { MiniGameRuntime, RewardedAdvert, Scope, SharedCard, Shown } from "../mini-game/runtime";
import { type Ask, grant } from "./answers";
import { desk, type TrialPlayer } from "./desk";

/** Where the stand-in gets voices from. Stopping gives the file. */
export type Microphone = () => Promise<() => Promise<Blob>>;

/** The host's own menu in the upper right corner. */
export const MENU = { width: 87, height: 32, margin: 8 };
/**
 * Read once when the module loads, so resizing the window later changes nothing. The fallback also
 * serves where there is no window or its width is 0.
 */
const PAGE_WIDTH = globalThis.innerWidth || 844;

/** Plays a mini-game's runtime. What needs a server asks the one that the page comes from. */
export function trialRuntime({
  ask,
  microphone,
  player,
  shown = {},
  device = "android",
}: {
  ask: Ask;
  microphone: Microphone;
  player: TrialPlayer;
  shown?: Shown;
  device?: string;
}): MiniGameRuntime & {
  /** The menu that hosts have at the screen's edge. */
  openMenu(): void;
} {
  // Scopes are added and not taken away. A refused one is simply missing from `getSetting`, not
  // listed as false.
  const allowed = new Set<Scope>();
  // Entries stay as long as the runtime does. The recorder counts on that, because it names a file
  // by the size of this map.
  const files = new Map<string, Blob>();
  let shows = (_: Shown) => {};
  let soundIsBack = () => {};
  let isPrivacyRead = false;
  let sharesToGroup = false;
  let groups = 0;
  // Stands in until the game has registered its cards, so that the menu can be opened before.
  const nothing = (): SharedCard => ({ title: null, imageUrl: "", query: "" });
  let offered: readonly string[] = [];
  const menu = { toFriend: nothing, toAll: nothing };
  /** Whoever has the microphone on speaks all the time. */
  let speakers = (_: { errCode: number; openIdList: readonly string[] }) => {};
  let openId = "";
  // `Object` turns a missing `muteConfig` into an empty object, which counts as a microphone that
  // is on.
  const speak = ({ muteConfig }: Readonly<Record<string, unknown>>) =>
    speakers({ errCode: 0, openIdList: Object(muteConfig).muteMicrophone ? [] : [openId] });

  const advert = (unit: string): RewardedAdvert => {
    const heard: ((result: { isEnded: boolean }) => void)[] = [];
    const close = (isEnded: boolean) => {
      // The game's sound comes back before the listeners hear how the advert ended.
      soundIsBack();
      for (const hear of heard) hear({ isEnded });
    };
    return {
      load: async () => {},
      async show() {
        // `show` doesn't wait for the outcome. The game learns it through `onClose`, and a refusal
        // becomes `isEnded: false` there instead of a rejected `show`.
        const end = grant(ask, `广告 ${unit}：看完了吗？`, () => close(true));
        end.catch(() => close(false));
      },
      onClose: (hear) => void heard.push(hear),
    };
  };

  /** Whoever plays the host sends it to one group after the other, and follows the link there. */
  const send = ({ title, imageUrl, query }: SharedCard) => {
    // The query "a=1&b=2" becomes { a: "1", b: "2" }; of a repeated key the last value stays.
    const link = Object.fromEntries(new URLSearchParams(query));
    return grant(ask, `转发${imageUrl && "图片和"}“${title ?? ""}”，并点开链接？`, () =>
      shows(
        sharesToGroup
          ? { scene: 1044, query: link, shareTicket: `group${++groups}` }
          : { scene: 1007, query: link },
      ),
    );
  };

  return {
    getSystemInfoSync: () => ({ platform: device, windowWidth: PAGE_WIDTH }),
    getMenuButtonBoundingClientRect: () => ({
      left: PAGE_WIDTH - MENU.margin - MENU.width,
      bottom: MENU.margin + MENU.height,
    }),
    getLaunchOptionsSync: () => shown,
    // There is room for one listener: registering again replaces the last one, and `send` calls
    // whichever is there at that moment.
    onShow: (heard) => {
      shows = heard;
    },
    setKeepScreenOn: () => {},
    vibrateLong: () => globalThis.navigator?.vibrate?.(400),
    getBatteryInfo: () => grant(ask, "电量", () => ({ level: 64 })),
    setClipboardData: ({ data }) => grant(ask, `复制“${data}”？`, () => {}),
    restartMiniProgram: () => globalThis.location?.reload(),

    login: () => grant(ask, "微信登录", async () => ({ code: await desk.signIn(player) })),
    getSetting: async () => ({ authSetting: Object.fromEntries([...allowed].map((scope) => [scope, true])) }),
    authorize: ({ scope }) => grant(ask, `允许使用 ${scope}？`, () => void allowed.add(scope)),
    getPrivacySetting: async () => ({ needAuthorization: !isPrivacyRead }),
    requirePrivacyAuthorize: () =>
      grant(ask, "同意游戏的隐私保护指引？", () => {
        isPrivacyRead = true;
      }),
    async getUserProfile() {
      // Thrown in an async method, so the caller gets a rejected promise, and the question below
      // isn't asked.
      if (!isPrivacyRead) throw new Error("The player has not agreed to how it's used");
      await grant(ask, "允许使用您的昵称和头像？", () => void allowed.add("scope.userInfo"));
    },
    getUserInfo: async () => ({ userInfo: { nickName: player.name }, encryptedData: "", iv: "" }),
    getFuzzyLocation: () => grant(ask, "允许使用您的位置？", () => ({ longitude: 112.94, latitude: 28.23 })),

    showShareMenu: ({ menus }) => {
      offered = menus;
    },
    toTempFilePath: () => grant(ask, "截屏", () => ({ tempFilePath: "photo" })),
    updateShareMenu: async ({ isPrivateMessage }) => {
      sharesToGroup = !!isPrivateMessage;
    },
    // The caller gets no promise, so a refusal has to end here or it would be an unhandled
    // rejection.
    shareAppMessage: (card) => void send(card).catch(() => {}),
    onShareAppMessage: (card) => {
      menu.toFriend = card;
    },
    onShareTimeline: (card) => {
      menu.toAll = card;
    },
    openMenu() {
      // Runs only as the answer to a refused `send`, and only if the game has offered
      // "shareTimeline". The last `catch` below takes the second refusal.
      const toAll = () => grant(ask, `把“${menu.toAll().title}”分享到朋友圈？`, () => {});
      send(menu.toFriend())
        .catch(offered.includes("shareTimeline") ? toAll : () => {})
        .catch(() => {});
    },
    getOpenDataContext: () => ({ postMessage: ({ message }) => void ask(`好友排行 ${message}`) }),
    getShareInfo: async ({ shareTicket }) => ({ encryptedData: await desk.group(shareTicket), iv: "" }),
    /** Whoever sends the card of an order gets a link to pay it. */
    openCustomerServiceConversation({ sendMessagePath = "", sendMessageTitle = "" }) {
      // "x/shop.A7" gives the order "A7". Without "shop." there is no second part, `order` is
      // undefined and the talk is a plain one.
      const [, order] = String(sendMessagePath).split("shop.");
      // Drops what stands before the first digit, and `parseFloat` ignores what follows the
      // number: "卡30元" gives 30. A title without digits gives NaN.
      const price = Number.parseFloat(String(sendMessageTitle).replace(/^\D+/, ""));
      const talk = order
        ? grant(ask, `发送“${sendMessageTitle}”，并支付？`, () => desk.pay(order, price))
        : grant(ask, "联系客服？", () => {});
      talk.catch(() => {});
    },

    requestSubscribeSystemMessage: ({ msgTypeList }) =>
      grant(ask, "接收新功能通知？", () => Object.fromEntries(msgTypeList.map((type) => [type, "accept"]))),

    // The quantity is in hundredths of a yuan: 600 is asked about, and paid at the desk, as 6.
    requestMidasPayment: ({ outTradeNo, buyQuantity }) =>
      grant(ask, `支付${Number(buyQuantity) / 100}元？`, () =>
        desk.pay(String(outTradeNo), Number(buyQuantity) / 100),
      ),
    createRewardedVideoAd: ({ adUnitId }) => advert(adUnitId),

    onAudioInterruptionEnd: (heard) => {
      soundIsBack = heard;
    },
    joinVoIPChat: (room) =>
      grant(ask, "加入实时语音？", () => {
        openId = String(room.openId);
      }),
    updateVoIPChatMuteConfig: speak,
    onVoIPChatSpeakersChanged: (heard) => {
      speakers = heard;
    },
    exitVoIPChat: () => {},
    onVoIPChatInterrupted: () => {},

    getRecorderManager: () => recorderManager(ask, microphone, files),
    uploadFile: ({ url, filePath, name, formData, success, fail }) => {
      const body = new FormData();
      for (const [field, value] of Object.entries(formData)) body.append(field, value);
      // The path has to be one that the recorder handed to `onStop`, since nothing else fills the
      // map.
      body.append(name, files.get(filePath)!, "voice");
      // `fetch` also resolves for error statuses, hence the look at `ok`; the `catch` is there for
      // requests that got no answer.
      fetch(url, { method: "POST", body })
        .then(async (answer) => (answer.ok ? success({ data: await answer.text() }) : fail()))
        .catch(fail);
    },
  };
}

function recorderManager(
  ask: Ask,
  microphone: Microphone,
  files: Map<string, Blob>,
): ReturnType<MiniGameRuntime["getRecorderManager"]> {
  let [started, stopped, failed] = [() => {}, (_: { tempFilePath: string }) => {}, () => {}];
  let running: Promise<() => Promise<Blob>> | null = null;
  return {
    onStart: (heard) => (started = heard),
    onStop: (heard) => (stopped = heard),
    onError: (heard) => (failed = heard),
    start() {
      // Kept as a promise, so that `stop` can wait for a microphone that is still being opened.
      running = grant(ask, "录音", microphone);
      running.then(
        () => started(),
        () => failed(),
      );
    },
    async stop() {
      // A recording that was refused and one that was never started both end up without a function
      // to stop, and are told as failed.
      const stop = await running?.catch(() => null);
      running = null;
      if (!stop) return failed();
      const tempFilePath = `voice${files.size}`;
      files.set(tempFilePath, await stop());
      stopped({ tempFilePath });
    },
  };
}
