import { hideSpinner, NO_CONNECTION, showMessage, withdrawMessage } from "#client/framework/dialogs/tell";
import { PaidOrders } from "#client/hall/pay/paid-orders";
import { SMessageController } from "#client/messages/s-message-controller";
import { Login } from "#client/online/login";
import { LoginAPI } from "#client/online/login-api";
import { LoginInfo } from "#client/session/login-info";
import { director } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { ErrNo, NetId } from "#protocol/const";
import { LoadingScene } from "./loading-scene";

export const backToLogin = () => void LoadingScene.backToLogin();

/** So long a server that has failed is left alone. */
const CALM_MS = 3000;

/** Logs in again by itself whenever the connection has been made anew. A short drop goes unseen. */
export class Reconnection extends Login {
  override socketOpen(): void {
    SMessageController.getInstance().forgetConnection();
    hideSpinner();
    withdrawMessage(NO_CONNECTION);
    const { loginData } = LoginInfo;
    if (loginData) LoginAPI.requestLogin(loginData);
  }

  /** Where a login has failed, nobody hears what is asked on this connection: all begin anew on the next one. */
  override netServerError(error: BodyOf<typeof NetId.S2C_ERROR>): void {
    super.netServerError(error);
    const { socket } = SMessageController.getInstance();
    if (error.netId === NetId.C2S_LOGIN) director.clock.after(CALM_MS, () => socket?.close());
  }

  /** Without a login there is nothing to do here: the player logs in again or goes back to the launch screen. */
  override async netLogin(reply: BodyOf<typeof NetId.S2C_LOGIN>): Promise<void> {
    await super.netLogin(reply);
    if (reply.code === ErrNo.OK) {
      PaidOrders.askAgain();
      return;
    }
    const kicked = reply.code === ErrNo.KICK;
    const controller = SMessageController.getInstance();
    controller.shutDown();
    hideSpinner();
    // Whoever watches a recorded game goes on with it.
    controller.forgetConnection();
    await showMessage({
      text: kicked ? "账号已在其它设备上登录，是否重新登入" : reply.msg,
      leftBtnClick: (dialog) => {
        dialog.close();
        if (kicked) connectAnew();
        else backToLogin();
      },
      ...(kicked && { rightBtnClick: backToLogin }),
      closeBtnClick: backToLogin,
    });
  }
}

/** On a new connection; `socketOpen` logs in. */
export function connectAnew(): void {
  const controller = SMessageController.getInstance();
  controller.forgetConnection();
  controller.conn();
}
