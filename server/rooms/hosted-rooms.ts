import type { VoiceSwitches } from "#protocol/bodies/rooms";
import { ErrNo, NetId } from "#protocol/const";
import type { Host } from "../accounts/accounts";
import type { Player } from "../player";
import type { Requests } from "../requests";
import type { Room } from "./room";

/** Who can be heard, and hears: what nobody has said is that they listen. */
const LISTENS: VoiceSwitches = { onMicrophone: false, onEarphone: true };

/**
 * What a host does for tables. It keeps invitations up to date; and it carries voices where players hear one another all
 * the time: here they get its keys, and hear who has switched what on.
 */
export function hostedRequests(host: Host | null): Requests {
  const rooms = new WeakMap<Room, Map<number, VoiceSwitches>>();
  const switchesIn = (room: Room) => {
    const found = rooms.get(room) ?? new Map<number, VoiceSwitches>();
    rooms.set(room, found);
    return found;
  };
  /** The player's table, if its voices are carried. */
  const tableOf = ({ room }: Player): Room | null =>
    host && room && !room.level && room.options.params.voip_chat === 1 ? room : null;

  return {
    [NetId.C2S_WX_CREATE_ACTIVITY_ID]: (player) => {
      const activity_id = host && player.room ? host.activity(player.room.id) : "";
      const answer = activity_id
        ? { code: ErrNo.OK, msg: "" }
        : { code: ErrNo.OTHER, msg: "暂时不能邀请好友" };
      player.sendJson(NetId.S2C_WX_CREATE_ACTIVITY_ID, { ...answer, activity_id });
    },

    /** The player comes to the table, or comes back. */
    [NetId.C2S_FLUSH_WX_SESSION_KEY]: (player) => {
      const room = tableOf(player);
      if (!room) return;
      const switches = switchesIn(room);
      for (const { chair, player: other } of room.sitters)
        if (other && other !== player && switches.has(other.uid))
          player.sendJson(NetId.S2C_UPDATE_VOIP_CONFIG, { index: chair, ...switches.get(other.uid)! });
      player.sendJson(NetId.S2C_UPDATE_VOIP_CONFIG, {
        index: room.of(player).chair,
        ...(switches.get(player.uid) ?? LISTENS),
        voip_info: host!.voiceRoom(room.id, player.account),
      });
    },

    [NetId.C2S_UPDATE_VOIP_CONFIG]: (player, { onMicrophone, onEarphone }) => {
      const room = tableOf(player);
      if (!room) return;
      const said = { onMicrophone: onMicrophone === true, onEarphone: onEarphone === true };
      switchesIn(room).set(player.uid, said);
      const index = room.of(player).chair;
      for (const other of room.players) other.sendJson(NetId.S2C_UPDATE_VOIP_CONFIG, { index, ...said });
    },
  };
}
