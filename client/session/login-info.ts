import { UserConfig } from "#client/config/user-config";
import { Dispatch } from "#client/framework/dispatch";
import { director, type Timer } from "#engine";
import type { ShopProduct } from "#protocol/bodies/economy";
import type { AdvertOffer } from "#protocol/bodies/lobby";
import type { LoginData, MonthCards, OwnMonthCards, UserData } from "#protocol/bodies/login";
import type { Replay } from "#protocol/bodies/records";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { AllGameID } from "#protocol/const";
import { announceFields } from "./listen";

const Event = {
  /** Another player has logged in: whoever keeps something of the last one forgets it. */
  NEW_PLAYER: "NEW_PLAYER",
  /** The player has come back to the running game by a link or an entry of the host. */
  RETURNED: "RETURNED",
  /** The player has paid for a product of the shop, as far as the device knows. It is still to come. */
  PAID: "PAID",
  /** A month card has ended: ask for the player's cards again. */
  MONTH_CARD_ENDED: "MONTH_CARD_ENDED",

  // The fields of the same names were assigned, or something in them has changed
  USER_DATA: "USER_DATA",
  GUIDE_STATE: "GUIDE_STATE",
  REDDOT_STATE: "REDDOT_STATE",
  monthCardRedDot: "monthCardRedDot",

  /** The player has gone elsewhere: the offer of another game with the last company is over. */
  AGAINGAME_HIDE_NODE: "AGAINGAME_HIDE_NODE",

  // The player changed the look of a table. The first two are also the keys of the records that hold the choice.
  ZIPAI_CHANGGE_CARDS: "ZIPAI_CHANGGE_CARDS",
  ZIPAI_CHANGGE_CARDS_ZPDAXIAO: "ZIPAI_CHANGGE_CARDS_ZPDAXIAO",
  ZIPAI_CHANGGE_BIPAI_CARDS: "ZIPAI_CHANGGE_BIPAI_CARDS",
  ZIPAI_CHANGE_TABLE_BG: "ZIPAI_CHANGE_TABLE_BG",
} as const;

/** What each event tells. */
interface SessionEvents {
  NEW_PLAYER: [];
  RETURNED: [];
  PAID: [product: number];
  MONTH_CARD_ENDED: [];
  USER_DATA: [data: UserData];
  GUIDE_STATE: [runs: boolean];
  /** All dots, or the state of the one that has changed. */
  REDDOT_STATE: [dots: PlayerSession["redDot"] | number];
  monthCardRedDot: [shown: boolean];
  AGAINGAME_HIDE_NODE: [];
  ZIPAI_CHANGGE_CARDS: [];
  ZIPAI_CHANGGE_CARDS_ZPDAXIAO: [];
  ZIPAI_CHANGGE_BIPAI_CARDS: [];
  ZIPAI_CHANGE_TABLE_BG: [];
}

/** What is known of one player. The next player begins with the values below. */
class PlayerSession {
  userData: UserData | null = null;
  /** The corner badges of the games. */
  notifyGameFlag: { flags: readonly number[] } | null = null;
  redDot: { name: string; state: number }[] | null = null;

  // --- on the way to a table ---

  /** The answer that let the player into a room, until the table takes it. */
  roomInfo: RoomReply | null = null;
  /** The recorded game to watch, until the table takes it. */
  recordInfo: Replay | null = null;
  /** The match among whose rounds the player has found it, by its number in the records; 0 for another way. */
  watchedMatch = 0;
  /** A table renews its connection itself: requests that fail meanwhile need no word to the player. */
  m_isReload = false;

  // --- after a gold game ---

  /** What an advert brings after the last game, and until what time of day. */
  settlement_data: (AdvertOffer & { ends: number }) | null = null;
  /** The pack after a relegation was offered: the next match is asked for in another way. */
  happyPack_state = false;
  /** Seconds in which a result asks to go on. */
  game_continue_time = 10;

  // --- the lobby ---

  /** With it the device sends voices. */
  voiceToken = "";

  /** The novice guide has been shown since the login. */
  guideState = false;
  novice_pack: { count: number; leadCount: number } | null = null;
  /** A new player wanted to play first: the pack for beginners is there when they come back to the lobby. */
  packWaits = false;
  /** The pop-ups of the day's first login are still to come. */
  tangchung_login = true;
  /** Opens the gate for the lobby's pop-ups. */
  shouldExecute = false;
  /** Closing the sign-in dialog leads to the free gold. */
  m_login = false;
  goldGameBtnCanClick = true;
  /** The gold levels of each game. */
  goldRoomList = new Map<AllGameID, object>();

  // --- the shop ---

  products: readonly ShopProduct[] | null = null;
  /** Mini-games on Apple's phones show it to who has finished more games than this. */
  ios_show_shop_num = 0;
  /** What an invited player brings, and the currency. */
  inviteAward: string | number = "";
  currency_id = 0;

  // --- month cards ---

  /** Those that can be bought. */
  moonCardInfo: MonthCards | null = null;
  userMoonCard: OwnMonthCards | null = null;
  /** A card has a task that is not done. */
  monthCardRedDot = false;
}

/** Tasks that a month card sets every day. */
const CARD_TASKS = ["moon_card_task_key_czyk", "moon_card_task_key_zxyk"];
const DAY_MS = 24 * 60 * 60 * 1000;
/** The server has taken the card back by then. */
const CARD_GRACE_MS = 10_000;

/** The session: what lobby, tables and dialogs know of the player and tell one another. Lives as long as the program. */
class Session extends PlayerSession {
  readonly Event = Event;
  readonly dispatch = new Dispatch<SessionEvents>();

  // What a shared link carried; it holds for whoever logs in
  /** The room to join; null or 0 when none. */
  wx_roomid: number | null = null;
  invitedByID = 0;
  invitedByGoodID = 0;
  /** A link was followed, or a code scanned. */
  invitedByWay: "ot_link" | "ot_qrcode" = "ot_link";

  #loginData: LoginData | null = null;
  #cardEnd: Timer | null = null;

  constructor() {
    super();
    announceFields<Session>(this, this.dispatch, {
      userData: Event.USER_DATA,
      guideState: Event.GUIDE_STATE,
      redDot: Event.REDDOT_STATE,
      monthCardRedDot: Event.monthCardRedDot,
    });
  }

  /** The last login. Another player's starts a new session. */
  get loginData(): LoginData | null {
    return this.#loginData;
  }
  set loginData(data: LoginData | null) {
    if (this.#loginData && data && data.uid !== this.#loginData.uid) this.forgetPlayer();
    this.#loginData = data;
  }

  forgetPlayer(): void {
    this.#loginData = null;
    this.#cardEnd?.stop();
    Object.assign(this, new PlayerSession());
    this.dispatch.emit(Event.NEW_PLAYER);
  }

  /** Changes a red dot that the server has sent. */
  redDotValue(name: string, state: number): void {
    const dot = this.redDot?.find((dot) => dot.name === name);
    if (!dot) return;
    dot.state = state;
    this.dispatch.emit(Event.REDDOT_STATE, state);
  }

  // --- month cards ---

  get userBoughtMoonCardIDArr(): number[] {
    return this.userMoonCard?.info?.map((card) => card.moon_card_id) ?? [];
  }

  /** The card that gives more at the daily sign-in; 0 when there is none. */
  get hasSignYueKaRightsMoonCardID(): number {
    return this.#cardWith("moon_card_key_sign");
  }

  /** Whether the player may block the emojis of others: as long as the card holds that gives the right. */
  get canPinBiMotions(): boolean {
    const id = this.#cardWith("moon_card_key_forbid_emoji");
    const now = director.clock.now() / 1000;
    return !!this.userMoonCard?.info?.some((card) => card.moon_card_id === id && card.expire_time > now);
  }

  #cardWith(privilege: string): number {
    const gives = ({ privilege: all }: MonthCards["info"][number]) =>
      all.some(({ key }) => key === privilege);
    return this.moonCardInfo?.info.findLast(gives)?.id ?? 0;
  }

  updateLoginInfoUserMoonCardDatas(cards: OwnMonthCards): void {
    const { info = [], task_info = [] } = cards;
    this.userMoonCard = cards;
    this.monthCardRedDot = task_info
      .slice(0, info.length)
      .some((task) => CARD_TASKS.includes(task?.moon_card_task_key) && task.cur_v < task.total_v);
    this.#waitForEnd(Math.min(...info.map((card) => card.expire_time)) * 1000);
    const settings = UserConfig.getConfig();
    if (this.canPinBiMotions || !settings.isPinBiMotions) return;
    settings.isPinBiMotions = false;
    UserConfig.saveConfig();
  }

  /** The cards are asked for at every login, so only an end within a day is worth a timer. */
  #waitForEnd(time: number): void {
    this.#cardEnd?.stop();
    const left = time - director.clock.now();
    if (left <= 0 || left >= DAY_MS) return;
    const ended = () => this.dispatch.emit(Event.MONTH_CARD_ENDED);
    this.#cardEnd = director.clock.after(left + CARD_GRACE_MS, ended);
  }
}

export const LoginInfo = new Session();
