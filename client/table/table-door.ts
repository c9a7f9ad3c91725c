import { LoginInfo } from "#client/session/login-info";
import { isRefused, type RoomAnswer, RoomDoor } from "#client/start/room-door";
import type { RoomReply } from "#protocol/bodies/rooms";
import { gameOf } from "#protocol/const";
import type { GameTable } from "./game-table";

/**
 * Takes a room in place, when the player is at the table for it already: after a lost connection, with the next match,
 * and with the company of the last one.
 */
export class TableDoor extends RoomDoor {
  override netJoinRoom(reply: RoomAnswer): void {
    const table = this.listener as GameTable;
    const { main_type = 0, sub_type = 0 } = reply.roomInfo ?? {};
    const scene = gameOf(main_type, sub_type)?.table.scene;
    if (scene !== table.node.name || table.isReplay()) {
      super.netJoinRoom(reply);
      return;
    }
    if (isRefused(reply)) return;
    LoginInfo.dispatch.emit(LoginInfo.Event.AGAINGAME_HIDE_NODE);
    table.build(reply as RoomReply);
  }
}
