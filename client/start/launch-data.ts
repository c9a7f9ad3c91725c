import { SceneName } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { SceneController } from "#client/framework/scene-controller";
import { LoginInfo } from "#client/session/login-info";

/** A table comes before the room that a link leads to. */
export const tellOfTable = () => void showToast("您当前正在游戏无法跳转房间");

/** What a link carried that brought the player here. The lobby joins the room when it opens. */
export function useLaunchData(query: Readonly<Record<string, string>> | null): void {
  const { roomid, inviteID, inviteGoodID, scene } = query ?? {};
  if (roomid) {
    const { localScene } = SceneController.getInstance();
    if (localScene === SceneName.LOADING || localScene === SceneName.HALL)
      LoginInfo.wx_roomid = Number.parseInt(roomid, 10) || 0;
    else tellOfTable();
  }
  if (inviteID) LoginInfo.invitedByID = Number(inviteID);
  if (inviteGoodID) LoginInfo.invitedByGoodID = Number(inviteGoodID);
  if (scene) LoginInfo.invitedByID = Number(scene);
  if (inviteID || scene) LoginInfo.invitedByWay = scene ? "ot_qrcode" : "ot_link";
}
