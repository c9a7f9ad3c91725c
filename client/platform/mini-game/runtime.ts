import { answered } from "../patience";

/** How the player came to the game: from a link or an entry of the host, which has a number. */
export interface Shown {
  scene?: number;
  query?: Readonly<Record<string, string>>;
  shareTicket?: string;
}

/** What somebody may be asked for, by the host's names. */
export type Scope = "scope.userInfo" | "scope.userFuzzyLocation" | "scope.record";

/** What friends see of the game in a chat. */
export interface SharedCard {
  title: string | null;
  imageUrl: string;
  query: string;
}

export interface RewardedAdvert {
  load(): Promise<unknown>;
  show(): Promise<unknown>;
  onClose(heard: (result?: { isEnded: boolean }) => void): void;
}

export interface RecorderManager {
  start(options: Readonly<Record<string, number | string>>): void;
  stop(): void;
  onStart(heard: () => void): void;
  onStop(heard: (recording: { tempFilePath: string }) => void): void;
  onError(heard: () => void): void;
}

/** What the client uses of a mini-game's runtime. What is asked for and refused fails. */
export interface MiniGameRuntime {
  getSystemInfoSync(): { platform: string; windowWidth: number };
  /** Where the host's own menu lies over the game. */
  getMenuButtonBoundingClientRect(): { left: number; bottom: number };
  getLaunchOptionsSync(): Shown;
  onShow(heard: (shown: Shown) => void): void;
  setKeepScreenOn(how: { keepScreenOn: true }): unknown;
  vibrateLong(): unknown;
  /** What is left, in percent. */
  getBatteryInfo(): Promise<{ level: number }>;
  setClipboardData(text: { data: string }): Promise<unknown>;
  restartMiniProgram(): unknown;

  login(): Promise<{ code: string }>;
  getSetting(): Promise<{ authSetting: Readonly<Partial<Record<Scope, boolean>>> }>;
  authorize(wish: { scope: Scope }): Promise<unknown>;
  getUserInfo(): Promise<{ userInfo: object; encryptedData: string; iv: string }>;
  /** Whether the player still has to read how the game treats what it knows of them; old runtimes don't ask. */
  getPrivacySetting?(): Promise<{ needAuthorization: boolean }>;
  requirePrivacyAuthorize?(): Promise<unknown>;
  /** Asks the player for it. */
  getUserProfile(why: { desc: string }): Promise<unknown>;
  getFuzzyLocation(how: { type: "wgs84" }): Promise<{ longitude: number; latitude: number }>;

  /** What its menu offers besides the game's own buttons. */
  showShareMenu(how: { menus: readonly string[] }): unknown;
  /** Keeps what is on the screen in a file. */
  toTempFilePath(how: { destWidth: number; destHeight: number }): Promise<{ tempFilePath: string }>;
  updateShareMenu(how: Readonly<Record<string, unknown>>): Promise<unknown>;
  shareAppMessage(message: SharedCard): unknown;
  /** What the menu sends to friends, and shows to all of them. */
  onShareAppMessage(card: () => SharedCard): void;
  onShareTimeline(card: () => SharedCard): void;
  /** The host's own room for what it knows of friends: the game can tell it something and never hears back. */
  getOpenDataContext(): { postMessage(told: { message: string }): void };
  getShareInfo(how: { shareTicket: string }): Promise<{ encryptedData: string; iv: string }>;
  openCustomerServiceConversation(options: Readonly<Record<string, unknown>>): unknown;

  /** Asks whether the player wants to hear of something by the host's messages; its answer is by their type. */
  requestSubscribeSystemMessage(wish: {
    msgTypeList: readonly string[];
  }): Promise<Readonly<Record<string, unknown>>>;

  requestMidasPayment(order: Readonly<Record<string, unknown>>): Promise<unknown>;
  createRewardedVideoAd(unit: { adUnitId: string }): RewardedAdvert;

  onAudioInterruptionEnd(heard: () => void): void;

  joinVoIPChat(room: Readonly<Record<string, unknown>>): Promise<unknown>;
  updateVoIPChatMuteConfig(how: Readonly<Record<string, unknown>>): unknown;
  exitVoIPChat(): unknown;
  onVoIPChatInterrupted(heard: () => void): void;
  onVoIPChatSpeakersChanged(
    heard: (report: { errCode: number; openIdList?: readonly string[] }) => void,
  ): void;

  getRecorderManager(): RecorderManager;
  uploadFile(upload: {
    url: string;
    filePath: string;
    name: string;
    formData: Readonly<Record<string, string>>;
    success(answer: { data: string }): void;
    fail(): void;
  }): unknown;
}

/** Whether the player has allowed it before. */
export async function isAllowed(runtime: MiniGameRuntime, scope: Scope): Promise<boolean> {
  const setting = await answered(runtime.getSetting(), null);
  return !!setting?.authSetting[scope];
}
