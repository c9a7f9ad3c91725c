import { HostConfig } from "#client/config/host-config";
import { NO_CONNECTION, showToast } from "#client/framework/dialogs/tell";
import { SMessageController } from "#client/messages/s-message-controller";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import type { BodyOf } from "#protocol/bodies";
import { type MessageId, NetId } from "#protocol/const";
import { client } from "./client-version";
import { place } from "./place";

/** Who wants to log in: an account with its password, or what a platform signs its players in with. */
export interface AccountInfo {
  account: string;
  password: string;
  /** the platform's sign-in text; empty for an account */
  code: string;
  /** whose word that is; empty for the client's own channel */
  channel?: string;
}

/** Requests to the game server; the answers come as messages. */
export const LoginAPI = {
  /** The way for every request: when it can't be sent, the player learns it. */
  sendMsg<Id extends MessageId>(netId: Id, data?: BodyOf<Id>): void {
    if (SMessageController.getInstance().sendMsg(netId, data) || LoginInfo.m_isReload) return;
    void showToast(NO_CONNECTION);
  },

  /** Logs in on a new connection. */
  login({ code, ...who }: AccountInfo): void {
    connect(() => LoginAPI.requestLogin({ ...who, token: code }));
  },

  /** Logs in on the present connection. */
  requestLogin({
    account,
    password,
    token = "",
    channel,
  }: Omit<AccountInfo, "code"> & { token?: string }): void {
    const { config } = HostConfig;
    LoginAPI.sendMsg(NetId.C2S_LOGIN, {
      account,
      password,
      token,
      game: config.game,
      client_ver: client.version,
      channel: channel || config.channel,
      ...place,
      plat: platform().name,
      spread_code: spreadCode(),
    });
  },

  regist(account: string, password: string): void {
    const { channel, game } = HostConfig.config;
    connect(() =>
      LoginAPI.sendMsg(NetId.C2S_REGISTER, {
        account,
        password,
        channel,
        game,
        plat: platform().name,
        spread_code: spreadCode(),
      }),
    );
  },

  joinRoom(room_id: number): void {
    LoginInfo.dispatch.emit(LoginInfo.Event.AGAINGAME_HIDE_NODE);
    LoginAPI.sendMsg(NetId.C2S_JOIN_ROOM, { room_id });
  },

  /** Asks for what a result promised, such as gold for a watched advert. */
  addGoldRequest(typ: string, op: string): void {
    LoginAPI.sendMsg(NetId.C2S_ADD_GOLD_REQUEST, { typ, op });
  },
};

/** Whatever the last connection still had to say is forgotten. */
function connect(opened: () => void): void {
  const controller = SMessageController.getInstance();
  controller.reset();
  controller.conn(opened);
}

/** The promotion code behind a digit for the kind of device. */
const spreadCode = (): string => (platform().isIOS ? "2" : "1") + HostConfig.spread_code;
