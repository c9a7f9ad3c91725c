import { SDK } from "#client/platform/sdk";
import { LoginInfo } from "#client/session/login-info";
import { director } from "#engine";

/** What a link brings that the player follows in a group: gold, or relief. */
const TYPES = { gold: 0, relief: 1 } as const;

/** Sends a link to a group. The host tells groups apart, so each of them counts once a day. */
export const shareWithGroup = (brings: keyof typeof TYPES): Promise<boolean> =>
  SDK.sdkShare({
    des: "点击即玩！将获得8000金币奖励！棋牌游戏等你来战！",
    to: "group",
    query: `uid=${LoginInfo.userData!.uid}&type=${TYPES[brings]}&time=${director.clock.now()}`,
  });
