/*
 * Turns the server's answers to a login into client state and short notices. A successful login
 * goes to LoginInfo and, as text, to ClientRecord; a refused one empties that text.
 */
import { ClientRecord, ClientRecordKey } from "#client/config/client-record";
import { showToast } from "#client/framework/dialogs/tell";
import { LoginInfo } from "#client/session/login-info";
import type { BodyOf } from "#protocol/bodies";
import { ErrNo, NetId } from "#protocol/const";
import type { Handlers } from "./handlers";
import { loadRemoteServerConfig } from "./remote-server-config";
import { Part } from "./scene-listener";

/** The answers to a login, and requests that have failed. */
export abstract class Login extends Part {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_ERROR]: (message) => this.netServerError(message),
      [NetId.S2C_LOGIN]: (message) => this.netLogin(message),
      [NetId.S2C_JOIN_ROOM_NEED]: (message) => this.netJoinRoomEnd(message),
    };
  }

  /** The server refuses a request; `data` says why. */
  netServerError({ data }: BodyOf<typeof NetId.S2C_ERROR>): void {
    if (data?.msg) void showToast(data.msg);
  }

  async netLogin({ code, msg, data }: BodyOf<typeof NetId.S2C_LOGIN>): Promise<void> {
    if (code === ErrNo.OK && data) {
      LoginInfo.loginData = data;
      // The spread comes first so that the empty `code` wins: the stored copy lacks it, while
      // LoginInfo keeps the data as it came.
      ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, JSON.stringify({ ...data, code: "" }));
    } else if (msg.includes("服务器维护中")) {
      // The saved login stays here. The handler passes this promise on, so the next message waits
      // until the configuration has loaded.
      await loadRemoteServerConfig();
      void showToast("连接异常，请重新登陆");
    } else if (code !== ErrNo.KICK) {
      // A kick skips this branch: the saved login survives and no toast appears.
      ClientRecord.saveRecord(ClientRecordKey.LOGIN_LOGININFO, "");
      void showToast(msg);
    }
  }

  /** The last message of a login. */
  netJoinRoomEnd(_: BodyOf<typeof NetId.S2C_JOIN_ROOM_NEED>): void {
    console.log("加入房间结束");
  }
}
