import { BundleInfo } from "#client/config/bundle-info";
import { isDeveloping } from "#client/dev/developing";
import { DialogAsyncHelper, DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Handlers, HandlersOf } from "#client/login/handlers";
import { LoginAPI } from "#client/login/login-api";
import type { Delivery } from "#client/messages/delivery";
import { SMessageController } from "#client/messages/s-message-controller";
import { LoginInfo } from "#client/session/login-info";
import { LoadingScene } from "#client/start/loading-scene";
import { waitingTimes } from "#client/start/waiting-times";
import { keyboard, type Timer } from "#engine";
import { NetId, NoviceGuideType } from "#protocol/const";
import type { GoldRoomCNF } from "./gold-room/gold-room-level";
import { GoldRoomListLayer } from "./gold-room/gold-room-list-layer";
import { HallAPI } from "./hall-api";
import { openHallDialog } from "./hall-dialogs";
import { HallMessageListener } from "./hall-message-listener";
import { isOffered } from "./offered";
import { Question } from "./question";

/** The music begins when the lobby stands still. */
const MUSIC_SECONDS = 0.5;
/** A player who does nothing for so long has time for pop-ups. */
const IDLE_SECONDS = 1;

type NovicePack = NonNullable<typeof LoginInfo.novice_pack>;

const openDialogs = (): number => DialogAsyncHelper.getDialogCount() + DialogHelper.getDialogCount();

/** The lobby. */
export class Hall extends HallMessageListener {
  static override readonly handlers: Handlers = {
    [NetId.S2C_GOLD_ROOM_CNF]: "netGlodRoomCNF",
    [NetId.S2C_BIND_INVITE]: "netBindInvite",
    [NetId.S2C_GIFT_PACK_NOVICE_INF]: "netGiftPackNoviceInf",
  } satisfies HandlersOf<Hall>;

  #keys: Timer | null = null;

  override start(): void {
    super.start();
    waitingTimes.endOf("登录完成到大厅耗时");
    waitingTimes.total("进loading到大厅总耗时");
    HallAPI.promotion();
    HallAPI.signInInfo();
    HallAPI.giftPackDailyInfo();
    HallAPI.enterHall();
    HallAPI.notifyGameFlag();
    HallAPI.broadClient();
    LoginInfo.m_login = true;
    LoginInfo.happyPack_state = false;
    if (!this.#followLink()) void this.#welcomeNovice();
    this.scheduleOnce(() => GameSound.playMusic("res/sounds/dating_mp3", BundleInfo.NEWHALL), MUSIC_SECONDS);
    this.schedule(this.#openGate, IDLE_SECONDS);
  }

  /** Pop-ups wait until the player looks at nothing else. */
  #openGate = (): void => {
    if (openDialogs() > 0) return;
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
    if (code === "Escape" && openDialogs() === 0) void LoadingScene.backToLogin();
    // The connection drops and is made again.
    if (code === "KeyS" && isDeveloping()) SMessageController.getInstance().socket?.close();
  }

  /** The link that brought the player here names a friend, and may lead to their room: true when it does. */
  #followLink(): boolean {
    const { wx_roomid: room, invitedByID, invitedByGoodID, userData } = LoginInfo;
    if (invitedByID && !userData?.invite_id && isOffered("Invite")) {
      HallAPI.bindInviter(invitedByID, invitedByGoodID, "ot_link");
      LoginInfo.invitedByID = LoginInfo.invitedByGoodID = 0;
    }
    if (!room) return false;
    this.node.need("", Question).ask(NetId.S2C_JOIN_ROOM_RECV, () => LoginAPI.joinRoom(room));
    return true;
  }

  /** The room of the link can't be had: the player is here to stay. */
  override netJoinRoomRecv(...[reply, controller]: Parameters<HallMessageListener["netJoinRoomRecv"]>): void {
    super.netJoinRoomRecv(reply, controller);
    LoginInfo.wx_roomid = 0;
    void this.#welcomeNovice();
  }

  override netGiftPackNoviceInf(pack: NovicePack | null, controller: Delivery): void {
    controller.continue();
    LoginInfo.novice_pack = pack;
    if (!LoginInfo.wx_roomid) void this.#welcomeNovice();
  }

  /** A player with a pack for beginners is shown around, or at least gets it. */
  async #welcomeNovice(): Promise<void> {
    const { count = 0, leadCount = 0 } = LoginInfo.novice_pack ?? {};
    LoginInfo.novice_pack = null;
    if (!isOffered("NoviceGuide")) {
      if (count > 0) void openHallDialog("NewNovicePack");
      return;
    }
    if (count <= 0 && leadCount <= 0) return;
    LoginInfo.guideState = true;
    (await openHallDialog("NoviceGuide"))?.setGuideType(NoviceGuideType.eHallTip, count);
  }

  netGlodRoomCNF(reply: GoldRoomCNF, controller: Delivery): void {
    controller.continue();
    void GoldRoomListLayer.show(reply);
  }

  netBindInvite({ msg }: { msg?: string }, controller: Delivery): void {
    controller.continue();
    if (msg) void showToast(msg);
  }
}
