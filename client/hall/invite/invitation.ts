import { HostConfig } from "#client/config/host-config";
import type { ShareMessage } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";

/** What the player sends to friends: whoever follows the link and is new here has been brought by the player. */
export function getShareData(): ShareMessage {
  const { uid = 0 } = LoginInfo.userData ?? {};
  const title = HostConfig.s_gameNameMap[HostConfig.s_gameName];
  return { des: `输入我的邀请码${uid}\n免费领取礼包，${title}专属`, query: `inviteID=${uid}` };
}
