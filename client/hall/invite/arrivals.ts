import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { HallAPI } from "#client/online/hall-api";
import { Part } from "#client/online/scene-listener";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { director } from "#engine";
import { GameSwitchID } from "#protocol/const";
import { getShareData } from "./invitation";

/** What the host calls the entry from a chat between two. */
const FROM_CHAT = 1007;
/** And the one from the device's desktop. */
const FROM_DESKTOP = 1023;
/** So long a link that the player has sent to a group brings something. Then it takes another one. */
const LINK_MS = 3_600_000;

/** By which way the player has come to the lobby, or back to it. Some of them bring something. */
export class Arrivals extends Part {
  override start(): void {
    platform().onShareMenu?.(getShareData);
    void this.look();
  }

  async look(): Promise<void> {
    const arrival = platform().arrival?.();
    if (!arrival) return;
    const { scene, ticket, query } = arrival;
    if (scene === FROM_DESKTOP && !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eEnterGameGuide))
      HallAPI.sendC2SUserAction("enter_game", 2);
    HallAPI.getTypeReward(scene);
    if (!query.uid || query.roomid) return;
    const isOwn = Number(query.uid) === LoginInfo.userData?.uid;
    const age = director.clock.now() - Number(query.time ?? 0);
    if (ticket && isOwn && age > LINK_MS) void showToast("链接已失效!");
    else if (ticket) {
      const group = await platform().groupOf?.(ticket);
      if (group) HallAPI.enterShareTicket(Number(query.uid), group, Number(query.type) || 0);
      else void showToast("链接已失效");
    } else if (scene === FROM_CHAT) void showToast("需要从群链接点击进入才可以获取奖励");
  }
}
