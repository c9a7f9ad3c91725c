import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { hideSpinner, NO_CONNECTION, showSpinner, showToast } from "#client/framework/dialogs/tell";
import { SMessageController } from "#client/messages/s-message-controller";
import type { Handlers } from "#client/online/handlers";
import { Login } from "#client/online/login";
import { type AccountInfo, LoginAPI } from "#client/online/login-api";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import type { BodyOf } from "#protocol/bodies";
import { ErrNo, NetId } from "#protocol/const";
import { useLaunchData } from "./launch-data";

const WRONG: readonly string[] = [ErrNo.ACCOUNT, ErrNo.PASSWORD];

/** The launch screen's talk with the server. Who only looks at it needs no connection: there is one from typing on. */
export class LaunchLogin extends Login {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_REGISTER]: (reply) => this.#netRegister(reply),
    };
  }

  /** The login has ended: what comes now is for the next scene. */
  ended: () => void = () => {};
  /** Who asks for an account, until the server refuses it. */
  #newcomer: AccountInfo | null = null;
  /** They have asked for the same before, and the connection was lost. */
  #asksAgain = false;
  /** The server knows the player: the connection is needed from now on. */
  #loggedIn = false;
  #outdated: (() => void) | null = null;

  /** Who registers is here to play: the login follows by itself. */
  register(newcomer: AccountInfo): void {
    const { account, password } = newcomer;
    this.#asksAgain = this.#newcomer?.account === account && this.#newcomer.password === password;
    this.#newcomer = newcomer;
    this.connect(() => LoginAPI.regist(account, password));
  }

  #netRegister({ code, msg }: BodyOf<typeof NetId.S2C_REGISTER>): void {
    const newcomer = this.#newcomer;
    const tell = () => void (msg && showToast(msg));
    if (newcomer && code === ErrNo.OK) LoginAPI.requestLogin(newcomer);
    else if (newcomer && this.#asksAgain) {
      // The account that is there already may be their own. If it isn't, the password doesn't fit.
      this.#outdated = tell;
      LoginAPI.requestLogin(newcomer);
      return;
    } else {
      this.#newcomer = null;
      this.#disconnect();
    }
    tell();
  }

  /**
   * Asks for a login or a registration on a new connection. `outdated` is called when the account or its password is not
   * good any more; without it the player reads so.
   */
  connect(request: () => void, outdated: (() => void) | null = null): void {
    this.#loggedIn = false;
    this.#outdated = outdated;
    void showSpinner("网络连接失败，请退出重试..");
    request();
  }

  /** An answer that came before the end, but hasn't been seen, would lead into a lobby without a connection. */
  #disconnect(): void {
    hideSpinner();
    const controller = SMessageController.getInstance();
    controller.shutDown();
    controller.forgetConnection();
  }

  override netLogin(reply: BodyOf<typeof NetId.S2C_LOGIN>): Promise<void> {
    const account = reply.code === ErrNo.OK && reply.data?.account;
    this.#loggedIn = !!account;
    if (account) {
      ClientRecord.saveRecord(ClientRecordKey.LOGIN_ACCOUNT, account);
      // A table at which the player still sits comes next, and must know what they had in mind.
      useLaunchData(platform().getLaunchInfo());
    } else this.#disconnect();
    if (this.#outdated && WRONG.includes(reply.code)) {
      ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "");
      this.#outdated();
      return Promise.resolve();
    }
    return super.netLogin(reply);
  }

  override netServerError(error: BodyOf<typeof NetId.S2C_ERROR>): void {
    this.#disconnect();
    super.netServerError(error);
  }

  override netJoinRoomEnd(message: BodyOf<typeof NetId.S2C_JOIN_ROOM_NEED>): void {
    super.netJoinRoomEnd(message);
    SMessageController.getInstance().pauseDispatchMessage = true;
    this.ended();
  }

  /** The connection was lost and made again while the lobby or a table loads. */
  override socketOpen(): void {
    const { loginData } = LoginInfo;
    if (this.#loggedIn && loginData) LoginAPI.requestLogin(loginData);
  }

  /** A login or registration has failed. Only the player knows whether to try again. */
  override socketClose(_reason: string): void {
    if (this.#loggedIn) return;
    this.#disconnect();
    void showToast(NO_CONNECTION);
  }
}
