import { LoginAPI } from "#client/login/login-api";
import { LoginInfo } from "#client/session/login-info";
import { waitingTimes } from "#client/start/waiting-times";
import { HallMessageListener } from "./hall-message-listener";

/** The lobby. */
export class Hall extends HallMessageListener {
  override start(): void {
    super.start();
    waitingTimes.endOf("登录完成到大厅耗时");
    waitingTimes.total("进loading到大厅总耗时");
    if (LoginInfo.wx_roomid) LoginAPI.joinRoom(LoginInfo.wx_roomid);
  }
}
