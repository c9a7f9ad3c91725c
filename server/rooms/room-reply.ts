import type { Verdict } from "#protocol/bodies/login";
import type { GoldRoomRecord, RoomRecord, RoomReply, SeatRecord } from "#protocol/bodies/rooms";
import { ErrNo } from "#protocol/const";
import { openidOf } from "../accounts/names";
import type { GoldRoom } from "./gold";
import type { Room } from "./room";

/** Where the room stands. */
const State = { READY: 2, PLAY: 3 } as const;

/** What the player on a chair gets who comes into the room, or comes back. */
export function roomReply(room: Room, viewer: number): RoomReply & Verdict {
  const { playing, reminders } = room.table;
  const reply = compose(room, viewer, (chair) => seatRecord(room, chair, viewer));
  const lastpacket = playing ? reminders.prompt(viewer) : null;
  if (lastpacket) reply.selfInfo = { lastpacket, ...reply.selfInfo };
  if (room.dismissal.info) reply.vote = room.dismissal.info;
  return reply;
}

/** The table as it is now, with every hand open. Who is away or on auto-play will be back, and a vote has its own end. */
export function replayStart(room: Room): RoomReply & Verdict {
  return compose(room, room.sitters[0]!.chair, (chair) => ({
    ...seatRecord(room, chair, chair),
    out_line: 0,
    tuoguan: false,
  }));
}

/** A seat as the player on chair `viewer` may see it. */
export const seatRecord = (room: Room, chair: number, viewer: number): SeatRecord => ({
  ...room.sitter(chair).record(),
  master: room.owner !== null && room.sitter(chair).player === room.owner,
  // Where voices are carried, the host tells by it who speaks.
  ...(room.options.params.voip_chat === 1 && { openid: openidAt(room, chair) }),
  ...room.table.look.seat(chair, viewer),
});

function openidAt(room: Room, chair: number): string {
  const { player } = room.sitter(chair);
  return player ? openidOf(player.account) : "";
}

function compose(room: Room, viewer: number, seat: (chair: number) => SeatRecord): RoomReply & Verdict {
  const { options, level, table, game } = room;
  const state = table.playing ? State.PLAY : State.READY;
  const roomInfo: RoomRecord = {
    room_id: room.id,
    main_type: game.mainType,
    sub_type: options.subType,
    table_type: table.type,
    count_limit: options.players,
    total_ju: options.rounds,
    // A round that was dismissed is none, if nothing was played before it.
    cur_ju: room.isOpen || table.results.length ? table.round : 0,
    params: options.params,
    base: table.base,
    status: state,
    room_status: state,
    use_recorder: [...table.recorders],
  };
  const reply: RoomReply & Verdict = {
    code: ErrNo.OK,
    msg: "",
    roomInfo: {
      ...roomInfo,
      ...table.look.room(),
      ...(table.matchSecondsLeft !== null && { game_time: table.matchSecondsLeft }),
    },
    selfInfo: seat(viewer),
    othersInfo: room.sitters.filter(({ chair }) => chair !== viewer).map(({ chair }) => seat(chair)),
  };
  if (level) reply.cnf = { ...levelRecord(room, level), params: options.params };
  return { ...reply, ...table.look.more(viewer) };
}

const levelRecord = ({ game, options }: Room, level: GoldRoom): GoldRoomRecord => ({
  cnf_id: level.id,
  game_type: game.mainType,
  sub_type: options.subType,
  lvl: level.lvl,
  min: level.min,
  max: level.max,
  base: level.base,
  count_limit: options.players,
  game_name: level.game.name,
});
