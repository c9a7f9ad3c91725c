import { SceneName } from "#client/config/bundle-info";
import { DialogAsyncHelper } from "#client/framework/dialogs/dialog-opener";
import { hideSpinner, openSpinner, showMessage, showToast } from "#client/framework/dialogs/tell";
import type { TextDialog } from "#client/framework/dialogs/text-dialog";
import { GameSound } from "#client/framework/game-sound";
import { SceneController } from "#client/framework/scene-controller";
import type { Handlers, HandlersOf } from "#client/login/handlers";
import { LoginAPI } from "#client/login/login-api";
import type { LoginMessageListener } from "#client/login/login-message-listener";
import { loadRemoteServerConfig } from "#client/login/remote-server-config";
import type { Delivery } from "#client/messages/delivery";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { LoadingScene } from "#client/start/loading-scene";
import { director, type Timer } from "#engine";
import { ErrNo, NetId } from "#protocol/const";
import { HallAPI } from "./hall-api";
import { hallDialogs, openHallDialog } from "./hall-dialogs";
import { HallInfo } from "./hall-info";
import { OfferListener } from "./offer-listener";
import { type FoundUser, RecordSearch } from "./records/record-search";
import { RecordShowDetail } from "./records/record-show-detail";
import type { Replay, RoundLog } from "./records/room-log";

/** How long a table waits for the connection before it asks the player. */
const PATIENCE_MS = 10_000;

const backToLogin = () => void LoadingScene.backToLogin();

/** What the server asks the player: up to two answers, by their numbers. */
interface ServerQuestion {
  id: number;
  opt_id: string;
  opt?: readonly number[];
  msg: string;
}

/** What lobby and tables have in common: they log in again by themselves whenever the connection is made anew. */
export class HallMessageListener extends OfferListener {
  static override readonly handlers: Handlers = {
    [NetId.S2C_GAME_ROOM_SERVER]: "netGameRoomServer",
    [NetId.S2C_JOIN_ROOM_RECV]: "netJoinRoomRecv",
    [NetId.S2C_ROOM_MATCH]: "netRoomMatch",
    [NetId.S2C_INVITE_JOIN_ROOM]: "netAgainGame",
    [NetId.S2C_SERVER_ASK]: "netServerAsk",
    [NetId.S2C_SIGNATURE]: "netSignature",
    [NetId.S2C_PLAY_GAME_LOG]: "netPlayGameLog",
    [NetId.S2C_ROUND_GAME_LOG]: "netRoundGameLog",
    [NetId.S2C_QUERY_USER_INFO]: "netQuerUserInfo",
  } satisfies HandlersOf<HallMessageListener>;

  #patience: Timer | null = null;

  override onDestroy(): void {
    this.#patience?.stop();
  }

  override socketOpen(): void {
    this.#patience?.stop();
    this.#patience = null;
    SMessageController.getInstance().reset();
    hideSpinner();
    this.reconnectLogin();
  }

  /** In the lobby a short drop goes unseen. At a table the others wait. */
  override socketClose(_reason: string): void {
    if (SceneController.getInstance().localScene === SceneName.HALL) return;
    this.startCheckReconnTimeOut();
    const controller = SMessageController.getInstance();
    if (controller.response) return;
    controller.response = true;
    showReconnecting();
  }

  reconnectLogin(): void {
    const { loginData } = LoginInfo;
    if (loginData) LoginAPI.requestLogin(loginData);
  }

  /** Lets the player choose when the connection doesn't come back. */
  startCheckReconnTimeOut(): void {
    this.#patience ??= director.clock.after(PATIENCE_MS, () => {
      this.#patience = null;
      if (SMessageController.getInstance().isConn()) return;
      hideSpinner();
      SMessageControllerDelegate.getInstance().closeAutoReconnect();
      void showMessage({
        title: "提示",
        text: "网络异常，多次重连失败！",
        leftBtnTitle: "返回登陆",
        leftBtnClick: backToLogin,
        rightBtnTitle: "继续等待",
        rightBtnClick: (dialog) => {
          dialog.close();
          showReconnecting();
          connect();
          this.startCheckReconnTimeOut();
        },
        closeBtnClick: backToLogin,
      });
    });
  }

  /** Without a login there is nothing to do here: the player logs in again or goes back to the launch screen. */
  override async netLogin(...[reply]: Parameters<LoginMessageListener["netLogin"]>): Promise<void> {
    await super.netLogin(reply);
    if (reply.code === ErrNo.OK) return;
    const kicked = reply.code === ErrNo.KICK;
    const controller = SMessageController.getInstance();
    controller.shutDown();
    controller.reset();
    await showMessage({
      text: kicked ? "账号已在其它设备上登录，是否重新登入" : reply.msg,
      leftBtnClick: (dialog) => {
        dialog.close();
        if (kicked) connect();
        else backToLogin();
      },
      ...(kicked && { rightBtnClick: backToLogin }),
      closeBtnClick: backToLogin,
    });
  }

  // --- rooms ---

  /** A number for the room that the player is about to create. */
  async netGameRoomServer({ room_id }: { room_id: number }, controller: Delivery): Promise<void> {
    controller.continue();
    (await openHallDialog("CreateRoom"))?.onCreateRoom(room_id);
  }

  /** Why the player can't have the room. */
  netJoinRoomRecv({ code, msg }: { code: string; msg: string }, controller: Delivery): void {
    controller.continue();
    if (code !== ErrNo.OK) void showToast(msg);
  }

  /** The server looks for a table, or tells why not. */
  async netRoomMatch({ code, msg }: { code: string; msg: string }, controller: Delivery): Promise<void> {
    controller.continue();
    hideSpinner();
    if (code === ErrNo.IN_LIST_MATCH) return;
    if (code === ErrNo.OK) {
      void showToast(msg);
      return;
    }
    if (code === ErrNo.GOLD_NOT_ENOUGH && HallInfo.reliefCount > 0 && hallDialogs.ReliefFund) {
      (await openHallDialog("ReliefFund"))?.setAnimationInfo(true);
      return;
    }
    const atTable = SceneController.getInstance().localScene !== SceneName.HALL;
    const retry = (dialog: TextDialog) => {
      this.toSendRoomMath();
      dialog.close();
    };
    const leave = () => void GameSceneController.toHall();
    void showMessage({
      title: "提示",
      text: msg,
      ...(code === ErrNo.OTHER && { leftBtnClick: retry }),
      ...(code === ErrNo.GOLD_MATCH_TIME_OUT && atTable && { leftBtnClick: leave, closeBtnClick: leave }),
    });
  }

  /** The company of the last game wants to go on. */
  netAgainGame(invitation: object, controller: Delivery): void {
    LoginInfo.dispatch.emit(LoginInfo.Event.AGAINGAME, invitation);
    controller.continue();
  }

  // --- the player ---

  netServerAsk({ id, opt_id, opt = [], msg }: ServerQuestion, controller: Delivery): void {
    controller.continue();
    const closesDown = msg.includes("服务器即将维护");
    const answer = (chosen: number | undefined, then?: () => void) =>
      chosen !== undefined &&
      ((dialog: TextDialog) => {
        HallAPI.serverAsk({ id, opt: chosen, opt_id });
        GameSound.playButtonClick();
        dialog.close();
        then?.();
      });
    const leave = () => void loadRemoteServerConfig().then(backToLogin);
    const [left, right] = [answer(opt[0], closesDown ? leave : undefined), answer(opt[1])];
    void showMessage({
      title: "提示",
      text: closesDown ? "连接异常，请重新登录" : msg,
      ...(left && { leftBtnClick: left }),
      ...(right && { rightBtnClick: right }),
    });
  }

  netSignature({ code, signature }: { code: string; signature: string }, controller: Delivery): void {
    controller.continue();
    if (code === ErrNo.OK && LoginInfo.userData) LoginInfo.userData.signature = signature;
  }

  // --- records ---

  async netPlayGameLog(reply: { rounds?: readonly RoundLog[] }, controller: Delivery): Promise<void> {
    controller.continue();
    (await DialogAsyncHelper.getDialogAsync(RecordShowDetail))?.refreshDetaiData(reply);
  }

  /** For the search that asked; a player who has closed it does not want to see it again. */
  async netQuerUserInfo(reply: FoundUser, controller: Delivery): Promise<void> {
    controller.continue();
    (await DialogAsyncHelper.getDialogAsync(RecordSearch, false))?.showFindResult(reply);
  }

  /** To the game's table, which plays the round back. */
  async netRoundGameLog(reply: Replay, controller: Delivery): Promise<void> {
    controller.continue();
    if (reply.code !== ErrNo.OK) {
      void showToast(reply.msg);
      return;
    }
    LoginInfo.recordInfo = reply;
    const { main_type, sub_type } = reply.roomInfo;
    const entered = await GameSceneController.toGameAsync(main_type, sub_type);
    if (!entered && LoginInfo.recordInfo === reply) LoginInfo.recordInfo = null;
  }
}

/** On a new connection; `socketOpen` logs in. */
function connect(): void {
  const controller = SMessageController.getInstance();
  controller.reset();
  controller.conn();
}

const showReconnecting = () => void openSpinner((spinner) => spinner.setProgressNet());
