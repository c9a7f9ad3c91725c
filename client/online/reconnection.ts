import { hideSpinner, openSpinner, showMessage } from "#client/framework/dialogs/tell";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { LoginInfo } from "#client/session/login-info";
import { LoadingScene } from "#client/start/loading-scene";
import { director, type Timer } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { ErrNo, type NetId } from "#protocol/const";
import { Login } from "./login";
import { LoginAPI } from "./login-api";

/** How long a table waits for the connection before it asks the player. */
const PATIENCE_MS = 10_000;

export const backToLogin = () => void LoadingScene.backToLogin();

/** Logs in again by itself whenever the connection has been made anew. A short drop goes unseen. */
export class Reconnection extends Login {
  override socketOpen(): void {
    SMessageController.getInstance().forgetConnection();
    hideSpinner();
    const { loginData } = LoginInfo;
    if (loginData) LoginAPI.requestLogin(loginData);
  }

  /** Without a login there is nothing to do here: the player logs in again or goes back to the launch screen. */
  override async netLogin(reply: BodyOf<typeof NetId.S2C_LOGIN>): Promise<void> {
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
}

/** At a table the others wait: the player learns of a drop at once, and chooses when it lasts. */
export class TableReconnection extends Reconnection {
  #patience: Timer | null = null;

  override end(): void {
    this.#patience?.stop();
  }

  override socketOpen(): void {
    this.#patience?.stop();
    this.#patience = null;
    super.socketOpen();
  }

  override socketClose(_reason: string): void {
    this.startCheckReconnTimeOut();
    const controller = SMessageController.getInstance();
    if (controller.response) return;
    controller.response = true;
    showReconnecting();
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
}

/** On a new connection; `socketOpen` logs in. */
function connect(): void {
  const controller = SMessageController.getInstance();
  controller.forgetConnection();
  controller.conn();
}

const showReconnecting = () => void openSpinner((spinner) => spinner.setProgressNet());
