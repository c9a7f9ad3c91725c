import { Dialog } from "#client/framework/dialogs/dialog";
import { GameSound } from "#client/framework/game-sound";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { LoginInfo } from "#client/session/login-info";
import type { Label } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import { LoginAPI } from "./login-api";

/** So far it gives way to a replay's bar. */
const BELOW = 82;

/**
 * The company of the last match wants to go on. The invitation hangs at the upper edge, wherever the player is, until
 * they answer or go elsewhere.
 */
export class AgainGame extends Dialog {
  static override __path = "prefabs/dialog/againgame/AgainGame";
  static override __bundle = "resources";

  override zOrder = 100;
  playerInfo!: Label;

  #room = 0;

  override get passes(): boolean {
    return true;
  }

  override onLoad(): void {
    const { dispatch, Event } = LoginInfo;
    for (const event of [Event.AGAINGAME_HIDE_NODE, Event.NEW_PLAYER])
      dispatch.on(this, event, () => this.close());
  }

  override update(): void {
    this.node.need("bar").y = HallNotice.isCovered ? -BELOW : 0;
  }

  override setData({ nickname, room_id = 0 }: BodyOf<typeof NetId.S2C_INVITE_JOIN_ROOM>): this {
    this.#room = room_id;
    this.playerInfo.string = `${nickname} 房间:${room_id}`;
    return this;
  }

  onAccept(): void {
    GameSound.playButtonClick();
    LoginAPI.joinRoom(this.#room);
  }

  onRefuse(): void {
    GameSound.playButtonClick();
    LoginAPI.sendMsg(NetId.C2S_INVITE_JOIN_ROOM, { result: "0" });
    this.close();
  }
}
