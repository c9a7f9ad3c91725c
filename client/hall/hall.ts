import { BundleInfo } from "#client/config/bundle-info";
import { isDeveloping } from "#client/dev/developing";
import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameSound } from "#client/framework/game-sound";
import { Offers } from "#client/hall/offers";
import { Rooms } from "#client/hall/rooms";
import { SMessageController } from "#client/messages/s-message-controller";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { PlayerNews } from "#client/online/player-news";
import { Question } from "#client/online/question";
import { type PartClass, SceneListener } from "#client/online/scene-listener";
import { LoginInfo } from "#client/session/login-info";
import { LoadingScene } from "#client/start/loading-scene";
import { Reconnection } from "#client/start/reconnection";
import { RoomDoor } from "#client/start/room-door";
import { ServerQuestions } from "#client/start/server-questions";
import { waitingTimes } from "#client/start/waiting-times";
import { director, keyboard, type Timer } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { Verdict } from "#protocol/bodies/login";
import { NetId, NoviceGuideType } from "#protocol/const";
import { FirstQuestions } from "./first-questions";
import { GoldRoomListLayer } from "./gold-room/gold-room-list-layer";
import { openHallDialog } from "./hall-dialogs";
import { Arrivals } from "./invite/arrivals";
import { isOffered } from "./offered";
import { PaidOrders } from "./pay/paid-orders";
import { RecordedGames } from "./records/recorded-games";

/** The music begins when the lobby stands still. */
const MUSIC_SECONDS = 0.5;
/** A player who does nothing for so long has time for pop-ups. */
const IDLE_SECONDS = 1;

/** The lobby. */
export class Hall extends SceneListener {
  static override readonly parts: readonly PartClass[] = [
    Reconnection,
    FirstQuestions,
    PlayerNews,
    RoomDoor,
    Rooms,
    Offers,
    ServerQuestions,
    RecordedGames,
    Arrivals,
  ];

  override get handlers(): Handlers {
    return {
      [NetId.S2C_JOIN_ROOM_RECV]: (message) => this.netJoinRoomRecv(message),
      [NetId.S2C_GOLD_ROOM_CNF]: (reply) => void this.#showLevels(reply),
      [NetId.S2C_GIFT_PACK_NOVICE_INF]: (message) => this.netGiftPackNoviceInf(message),
    };
  }

  #keys: Timer | null = null;

  override start(): void {
    super.start();
    waitingTimes.endOf("登录完成到大厅耗时");
    waitingTimes.total("进loading到大厅总耗时");
    PaidOrders.askAgain();
    LoginInfo.m_login = true;
    LoginInfo.happyPack_state = false;
    LoginInfo.dispatch.on(this, LoginInfo.Event.RETURNED, () => {
      this.part(FirstQuestions).bindInviter();
      this.#followLink();
      void this.part(Arrivals).look();
    });
    if (!this.#followLink()) {
      void this.#welcomeNovice();
      this.#givePack();
    }
    this.scheduleOnce(() => GameSound.playMusic("res/sounds/dating_mp3", BundleInfo.NEWHALL), MUSIC_SECONDS);
    this.schedule(this.#openGate, IDLE_SECONDS);
  }

  /** Pop-ups wait until the player looks at nothing else. */
  #openGate = (): void => {
    if (DialogHelper.front) return;
    LoginInfo.shouldExecute = true;
    this.unschedule(this.#openGate);
  };

  override onEnable(): void {
    this.#keys = keyboard.pressed.add((code) => this.onKeyDown(code));
  }

  override onDisable(): void {
    this.#keys?.stop();
  }

  override onDestroy(): void {
    super.onDestroy();
    LoginInfo.shouldExecute = false;
    GameSound.stopMusic();
  }

  onKeyDown(code: string): void {
    if (code === "Escape") this.#back();
    // The connection drops and is made again.
    if (code === "KeyS" && isDeveloping()) SMessageController.getInstance().socket?.close();
  }

  #back(): void {
    const { front } = DialogHelper;
    if (front) front.onBack();
    // A second press may still mean a dialog that is on its way out.
    else if (director.scene!.componentsBelow(Dialog).every(({ passes }) => passes))
      void LoadingScene.backToLogin();
  }

  /** The link that brought the player here may lead to a friend's room: true when it does. */
  #followLink(): boolean {
    const { wx_roomid: room } = LoginInfo;
    if (!room) return false;
    this.node.need("", Question).ask(NetId.S2C_JOIN_ROOM_RECV, () => LoginAPI.joinRoom(room));
    return true;
  }

  /** The room of the link can't be had: the player is here to stay. */
  netJoinRoomRecv(reply: Verdict): void {
    this.part(Rooms).netJoinRoomRecv(reply);
    LoginInfo.wx_roomid = 0;
    void this.#welcomeNovice();
  }

  netGiftPackNoviceInf(pack: BodyOf<typeof NetId.S2C_GIFT_PACK_NOVICE_INF> | null): void {
    LoginInfo.novice_pack = pack;
    if (!LoginInfo.wx_roomid) void this.#welcomeNovice();
  }

  async #showLevels(reply: BodyOf<typeof NetId.S2C_GOLD_ROOM_CNF>): Promise<void> {
    const layer = await GoldRoomListLayer.show(reply);
    if (layer) layer.destroyCb = () => this.isValid && this.#givePack();
  }

  /** Whoever wanted to play first is back. */
  #givePack(): void {
    if (LoginInfo.packWaits) void openHallDialog("NewNovicePack");
    LoginInfo.packWaits = false;
  }

  /** A player with a pack for beginners is shown around, or at least gets it. */
  async #welcomeNovice(): Promise<void> {
    const { count = 0, leadCount = 0 } = LoginInfo.novice_pack ?? {};
    LoginInfo.novice_pack = null;
    if (!isOffered("NoviceGuide")) {
      if (count > 0) void openHallDialog("NewNovicePack");
      return;
    }
    // Once for each login is enough.
    if (LoginInfo.guideState || (count <= 0 && leadCount <= 0)) return;
    LoginInfo.guideState = true;
    (await openHallDialog("NoviceGuide"))?.setGuideType(NoviceGuideType.eHallTip, count);
  }
}
