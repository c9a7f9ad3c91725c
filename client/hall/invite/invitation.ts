import { HostConfig } from "#client/config/host-config";
import { isOffered } from "#client/hall/offered";
import type { ShareMessage } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";

/**
 * What the player sends to friends: whoever follows the link and is new here has been brought by the player. It names a
 * code only where friends can enter one.
 */
export function getShareData(): ShareMessage {
  const { uid = 0 } = LoginInfo.userData ?? {};
  const title = HostConfig.s_gameNameMap[HostConfig.s_gameName];
  const gift = `输入我的邀请码${uid}\n免费领取礼包，${title}专属`;
  return { des: isOffered("Invite") ? gift : title, query: `inviteID=${uid}` };
}
