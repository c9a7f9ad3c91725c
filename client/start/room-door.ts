import { showToast } from "#client/framework/dialogs/tell";
import type { Handlers } from "#client/online/handlers";
import { Part } from "#client/online/scene-listener";
import { LoginInfo } from "#client/session/login-info";
import type { RoomReply } from "#protocol/bodies/rooms";
import { ErrNo, gameFamilies } from "#protocol/const";
import { GameSceneController } from "./game-scene-controller";
import { tellOfTable } from "./launch-data";

/** The answer to who creates, joins or comes back to a room: the room, or why it can't be had. */
export type RoomAnswer = Partial<RoomReply> & {
  code?: string;
  msg?: string;
  main_type?: number;
  sub_type?: number;
};

/** The answers of all families. */
const ROOM_REPLIES = gameFamilies.flatMap(({ created, joined, rejoined }) => [created, joined, rejoined]);

/** Leads the player to the table of the room that the server has let them into. */
export class RoomDoor extends Part {
  override get handlers(): Handlers {
    return {
      ...Object.fromEntries(ROOM_REPLIES.map((id) => [id, (reply: RoomAnswer) => this.netJoinRoom(reply)])),
    };
  }

  /** Into the game's scene, whose table takes the reply. A player who is refused stays where they are. */
  netJoinRoom(reply: RoomAnswer): void {
    if (isRefused(reply)) return;
    void this.#enter(reply as RoomReply);
  }

  async #enter(reply: RoomReply): Promise<void> {
    const { wx_roomid: wanted } = LoginInfo;
    LoginInfo.wx_roomid = 0;
    LoginInfo.roomInfo = reply;
    const { main_type, sub_type } = typesOf(reply);
    const entered = await GameSceneController.toGameAsync(main_type ?? 0, sub_type ?? 0);
    if (!entered && LoginInfo.roomInfo === reply) LoginInfo.roomInfo = null;
    // A friend's link has led back to where the player still sits.
    if (entered && wanted && wanted !== reply.roomInfo?.room_id) tellOfTable();
  }
}

/** Tells the player why the room can't be had. */
export function isRefused({ code = ErrNo.OK, msg }: RoomAnswer): boolean {
  if (code !== ErrNo.OK && msg) void showToast(msg);
  return code !== ErrNo.OK;
}

function typesOf({ roomInfo, cnf, ...reply }: RoomAnswer): { main_type?: number; sub_type?: number } {
  return roomInfo ?? (cnf ? { ...cnf, main_type: cnf.game_type } : reply);
}
