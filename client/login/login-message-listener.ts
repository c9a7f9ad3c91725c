/*
 * Connects server messages to methods and keeps what they carry in shared state such as LoginInfo,
 * PropInfo, TaskInfo and HostConfig, from where the rest of the client can read it. When the
 * component starts, it registers the methods named in `handlers` and then lifts the pause, so the
 * queued messages find their listeners. Handlers that take the Delivery release the queue
 * themselves, mostly as their first step; netLogin doesn't take it and holds the queue until its
 * promise settles. A room reply is stored before the change of scene, because the table picks it
 * up from LoginInfo.
 */
import { SceneName } from "#client/config/bundle-info";
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { SceneController } from "#client/framework/scene-controller";
import type { Delivery } from "#client/messages/delivery";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginInfo } from "#client/session/login-info";
import type {
  JoinRoomInfo,
  LoginData,
  MonthCards,
  OwnMonthCards,
  OwnProp,
  PrayProp,
  Skins,
  UserData,
} from "#client/session/player-records";
import { PropInfo } from "#client/session/prop-info";
import { TaskInfo, type UserActionTask } from "#client/session/task-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { Component, guarded } from "#engine";
import { ErrNo, GameSwitchID, gameFamilies, getPropType, NetId, PROP_NTYPE } from "#protocol/const";
import { type Handlers, type HandlersOf, handlersOf } from "./handlers";
import { loadRemoteServerConfig } from "./remote-server-config";

/** What the server sends after the login: the games and features of the day, and a few numbers. */
type ChannelConfig = Parameters<typeof HostConfig.setAllGameCfg>[0] &
  Parameters<typeof GameSwitchConfig.setGameSwitchItems>[0] & {
    /**
     * Like the two settings below it, this counts only when it isn't zero: a missing or zero value
     * leaves the present one in force.
     */
    game_continue_time?: number;
    game_expression_time?: number;
    relief_cfg?: { relief_limit?: number };
    /**
     * Of the gifts and of the currencies, netChannelRoomCNF reads the first entry alone.
     */
    invite_award?: { bind_gift?: readonly { award_num?: number; award_name?: string }[] };
    ot_bind_config?: { currencies?: readonly { max: number; currency_id: number }[] };
  };

/** The family's answers to who creates, joins or comes back to a room. */
const roomReplies = Object.fromEntries(
  gameFamilies
    .flatMap(({ created, joined, rejoined }) => [created, joined, rejoined])
    .map((id) => [id, "netJoinRoom"] as const),
);

/**
 * Hears the server in every scene: the answers to a login, and the player's records, which may come at any time. The
 * lobby's listener derives from this one, and every table from the lobby's; each declares its own `handlers`.
 */
export class LoginMessageListener extends Component {
  /**
   * The room replies are spread first, so an id that is also listed below would go to the method
   * named there.
   */
  static readonly handlers: Handlers = {
    ...roomReplies,
    [NetId.S2C_ERROR]: "netServerError",
    [NetId.S2C_REGISTER]: "netRegister",
    [NetId.S2C_LOGIN]: "netLogin",
    [NetId.S2C_JOIN_ROOM_NEED]: "netJoinRoomEnd",
    [NetId.S2C_AUTO_OPERATE]: "netAutoOperate",
    [NetId.S2C_LOAD_USER_DATA]: "netSyncUserData",
    [NetId.S2C_CHANNEL_ROOM_CNF]: "netChannelRoomCNF",
    [NetId.S2C_NOTIFY_GAME_FALG]: "netNotifyGameFlag",
    [NetId.S2C_GET_REDDOT]: "netGetReddot",
    [NetId.S2C_GIFT_PACK_NOVICE_INF]: "netGiftPackNoviceInf",
    [NetId.S2C_MOON_CARD_INFO]: "netMoonCardInfo",
    [NetId.S2C_USER_MOON_CARD]: "netUserMoonCard",
    [NetId.S2C_USER_PROP_UPDATE]: "netUserPropUpdate",
    [NetId.S2C_USER_PROP_INFO]: "netUserPropInfo",
    [NetId.S2C_CONFIG_GAME_EMOJI]: "netConfigGameEmoji",
    [NetId.S2C_GET_TASK_INFO]: "netGetTaskInfo",
  } satisfies HandlersOf<LoginMessageListener>;

  override start(): void {
    this.listenMessage();
  }

  /** Takes over all messages and lets those go on that have waited for this scene. */
  listenMessage(): void {
    // The listeners must be in place before the pause ends. Setting `pauseDispatchMessage` to
    // false also releases the message that led to this scene and starts the queue again.
    const delegate = SMessageControllerDelegate.getInstance();
    for (const [id, handler] of handlersOf(this)) delegate.on(this, id, handler);
    delegate.listenSocketOpen(this, this.socketOpen);
    delegate.listenSocketClose(this, this.socketClose);
    SMessageController.getInstance().pauseDispatchMessage = false;
  }

  // --- the connection ---

  socketOpen(): void {}

  socketClose(reason: string): void {
    // Other reasons for a closed socket pass without a word here.
    if (reason === "CONNECT_FAIL") void showToast("网络连接失败，请检查您的网络!");
  }

  // --- the login ---

  /** The server refuses a request; `data` says why. */
  netServerError({ data }: { data?: { msg?: string } }, controller: Delivery): void {
    // Releasing first means that the toast doesn't hold up the next message.
    controller.continue();
    if (data?.msg) void showToast(data.msg);
  }

  netRegister({ msg }: { code: string; msg: string }, controller: Delivery): void {
    controller.continue();
    if (msg) void showToast(msg);
  }

  /**
   * A login that is OK but brings no data isn't a success: it falls through to the later branches,
   * which look at the text and at the code. With ErrNo.KICK nothing is stored or shown, and the
   * saved login stays as it is.
   */
  async netLogin({ code, msg, data }: { code: string; msg: string; data?: LoginData }): Promise<void> {
    if (code === ErrNo.OK && data) {
      LoginInfo.loginData = data;
      // `code` stands after the spread, so the saved copy has an empty one, while LoginInfo keeps
      // the data just as it came.
      ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, JSON.stringify({ ...data, code: "" }));
    } else if (msg.includes("服务器维护中")) {
      // The queue stands still during this wait, since the promise of netLogin hasn't settled. The
      // toast asks for a new login only after the configuration has been fetched.
      await loadRemoteServerConfig();
      void showToast("连接异常，请重新登陆");
    } else if (code !== ErrNo.KICK) {
      // An empty record replaces the saved login, so the refused one isn't kept for later.
      ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "");
      void showToast(msg);
    }
  }

  /** The last message of a login. */
  netJoinRoomEnd(_: { room_id: number }, controller: Delivery): void {
    console.log("加入房间结束");
    controller.continue();
  }

  /** What a link carried that brought the player here. The lobby joins the room when it opens. */
  useLaunchData(query: Readonly<Record<string, string>> | null): void {
    // Without a query all four fields are undefined, and nothing below changes any state.
    const { roomid, inviteID, inviteGoodID, scene } = query ?? {};
    if (roomid) {
      const { localScene } = SceneController.getInstance();
      // The room is only noted in these two scenes. "12" becomes 12, and text without leading
      // digits becomes 0, the same value that netJoinRoom sets once a room has been found.
      if (localScene === SceneName.LOADING || localScene === SceneName.HALL)
        LoginInfo.wx_roomid = Number.parseInt(roomid, 10) || 0;
      else void showToast("您当前正在游戏无法跳转房间");
    }
    if (inviteID) LoginInfo.invitedByID = Number(inviteID);
    if (inviteGoodID) LoginInfo.invitedByGoodID = Number(inviteGoodID);
    // Comes after `inviteID` and writes the same field, so `scene` wins when a link has both.
    if (scene) LoginInfo.invitedByID = Number(scene);
  }

  // --- rooms ---

  /** Into the game's scene, whose table takes the reply. A player who is refused stays where they are. */
  async netJoinRoom(reply: JoinRoomInfo, controller: Delivery): Promise<void> {
    // Must come before the wait for the scene below: the promise of this method settles only when
    // that is over, and until then the reply would hold the queue.
    controller.continue();
    // A reply without a code counts as accepted.
    const { code = ErrNo.OK, msg } = reply;
    if (code !== ErrNo.OK) {
      if (msg) void showToast(msg);
      return;
    }
    // Set before the scene changes, so that the reply is there when the table opens.
    LoginInfo.roomInfo = reply;
    LoginInfo.wx_roomid = 0;
    const { roomInfo, cnf } = reply;
    // The types come from `roomInfo` if there is one, else from `cnf`, where the main type is
    // called `game_type`, else from the reply itself. A reply with only `cnf: { game_type: 3,
    // sub_type: 2 }` leads to main type 3 and sub type 2.
    const { main_type, sub_type } = roomInfo ?? (cnf ? { ...cnf, main_type: cnf.game_type } : reply);
    const entered = await GameSceneController.toGameAsync(main_type ?? 0, sub_type ?? 0);
    // Another reply may have been stored during the wait. The comparison makes sure that a failed
    // entry clears its own reply and not the newer one.
    if (!entered && LoginInfo.roomInfo === reply) LoginInfo.roomInfo = null;
  }

  /** Comes beside the queue, also while no table listens. */
  netAutoOperate({ index, status }: { index: number; status: number }): void {
    // Needs no `continue()`: a message that goes past the queue gets a Delivery of its own, which
    // holds nothing up.
    LoginInfo.autoOpIndex = index;
    LoginInfo.autoOpStatus = status;
  }

  // --- records ---

  netSyncUserData(data: UserData, controller: Delivery): void {
    controller.continue();
    LoginInfo.userData = data;
    // An empty or missing `skin` is parsed as "null", which gives null, and the skins known so far
    // stay.
    const skins = guarded("The player's skins can't be read", () => JSON.parse(data.skin || "null"));
    if (skins) PropInfo.propSkin = skins as Skins;
  }

  netChannelRoomCNF(config: ChannelConfig, controller: Delivery): void {
    controller.continue();
    HostConfig.setAllGameCfg(config);
    GameSwitchConfig.setGameSwitchItems(config);
    // `||` rather than `??`, so a zero from the server keeps the old value, too.
    LoginInfo.game_continue_time = config.game_continue_time || LoginInfo.game_continue_time;
    PropInfo.game_expression_time = config.game_expression_time || PropInfo.game_expression_time;
    HostConfig.pochanGold = config.relief_cfg?.relief_limit || HostConfig.pochanGold;
    const gift = config.invite_award?.bind_gift?.[0];
    // Number and name become one text: 5 and "金币" give "5金币". If either is missing, the award
    // stays as it was.
    if (gift?.award_num && gift.award_name) LoginInfo.inviteAward = `${gift.award_num}${gift.award_name}`;
    const award = config.ot_bind_config?.currencies?.[0];
    if (!award) return;
    // A currency takes precedence over the gift text set above, and here the award is a bare
    // number. Without a currency the early return keeps the text.
    LoginInfo.inviteAward = award.max;
    LoginInfo.currency_id = award.currency_id;
  }

  netNotifyGameFlag(flags: { flags: readonly number[] }, controller: Delivery): void {
    controller.continue();
    LoginInfo.notifyGameFlag = flags;
  }

  netGetReddot({ cnf }: { cnf?: { name: string; state: number }[] }, controller: Delivery): void {
    controller.continue();
    // A message without a list leaves the earlier dots in place, while an empty list clears them.
    if (cnf) LoginInfo.redDot = cnf;
  }

  /** A player with a pack for beginners is shown around. */
  netGiftPackNoviceInf(pack: { count: number; leadCount: number } | null, controller: Delivery): void {
    controller.continue();
    if (!pack) return;
    LoginInfo.novice_pack = pack;
    // Either number is enough: `count` 0 with `leadCount` 2 is still an offer. The state is only
    // ever switched on here, so a later pack with nothing in it doesn't end the guide.
    const offered = pack.count > 0 || pack.leadCount > 0;
    if (!LoginInfo.guideState && offered && !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eNotice))
      LoginInfo.guideState = true;
  }

  netMoonCardInfo(cards: MonthCards, controller: Delivery): void {
    controller.continue();
    LoginInfo.moonCardInfo = cards;
  }

  netUserMoonCard(cards: OwnMonthCards, controller: Delivery): void {
    controller.continue();
    LoginInfo.updateLoginInfoUserMoonCardDatas(cards);
  }

  netUserPropUpdate({ user_prop_data }: { user_prop_data?: readonly OwnProp[] }, controller: Delivery): void {
    controller.continue();
    // Assigns the whole list, even when it is missing, whereas netUserPropInfo hands its entries
    // to `addProp`.
    PropInfo.allPropInfo = user_prop_data;
  }

  netUserPropInfo({ user_prop_data }: { user_prop_data?: readonly OwnProp[] }, controller: Delivery): void {
    controller.continue();
    PropInfo.addProp(user_prop_data ?? []);
  }

  netConfigGameEmoji({ emoji_list = [] }: { emoji_list?: readonly PrayProp[] }, controller: Delivery): void {
    controller.continue();
    // Keeps the entries whose id is of the type PROP_PRAY. Without a list the result is empty and
    // replaces what was there.
    PropInfo.prayInfo = emoji_list.filter(({ prop_id }) => getPropType(prop_id) === PROP_NTYPE.PROP_PRAY);
  }

  netGetTaskInfo({ task_info = [] }: { task_info?: readonly UserActionTask[] }, controller: Delivery): void {
    controller.continue();
    // Other tasks are dropped. When none has this key, the task info is still initialised, with an
    // empty list.
    const byUsing = task_info.filter(({ task_key }) => task_key === "user_actions_daily_award");
    TaskInfo.initUserActionTaskInfo(byUsing);
  }
}
