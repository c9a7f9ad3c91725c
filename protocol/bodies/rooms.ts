import type { MainIDGame, RoomType } from "../game-types";
import type * as NetId from "../net-id";
import type { Verdict } from "./login";

/** Somebody at a table. Each game adds what its seats show. */
export interface SeatRecord {
  /** the chair, from 1 */
  index: number;
  uid: number;
  name: string;
  head: string;
  sex: number;
  /** the points of the match so far; in a gold room the gold, which some tables read under the other names */
  score: number;
  gold_score: number;
  total_score: number;
  /** 1 when ready for the next round */
  ready: number;
  /** 1 while the connection is lost */
  out_line: number;
  outline_time: number;
  ip: string;
  /** where the device is; 0 and 0 when unknown */
  lon: number;
  lat: number;
  all_ju: number;
  win_ju: number;
  /** JSON text of the things that the player wears */
  skin: string;
  isrobot: boolean;
  openid: string;
  /** the message that still waits for their answer, with its id as `cmd`: for who comes back */
  lastpacket?: object;
  /** the room is theirs */
  master: boolean;
  /** They have come in the middle of the match and had no cards yet: they may leave without a vote. */
  is_new: boolean;
  /** the server plays for them */
  tuoguan: boolean;
  onEarphone: boolean;
  onMicrophone: boolean;
}

/**
 * The options that the server itself plays by, whatever the game is: numbers in all rooms. Each game adds those of its own
 * table (`games/<name>/options.ts`).
 */
export interface RoomParams {
  /** 1: the room is dismissed only when everybody agrees */
  readonly jiesan_type: number;
  /** 1: the server plays for whoever takes longer than `auto_time` seconds */
  readonly tuo_guan: number;
  readonly auto_time: number;
  /** 1: voices are carried all the time */
  readonly voip_chat: number;
  /** 1: nobody can send spoken messages */
  readonly close_mic: number;
}

/** The room as every game's table knows it. */
export interface RoomRecord<Params extends object = object> {
  room_id: number;
  main_type: MainIDGame;
  sub_type: number;
  table_type: RoomType;
  /** how many chairs there are */
  count_limit: number;
  /** the running round, or the last one, and how many were agreed */
  cur_ju: number;
  total_ju: number;
  /** seconds left of a match by the clock */
  game_time?: number;
  /** the options that the room was created with */
  params: RoomParams & Params;
  /** what a point is worth in gold */
  base: number;
  /** 2 while the room waits, 3 while a round is played */
  room_status: number;
  /** the same, where the game has no phases of its own to tell */
  status: number;
  /** the chairs whose players have a card recorder in this round */
  use_recorder?: readonly number[];
}

/** A vote about dismissing the room, for a player who comes back while it goes on. */
export interface RunningVote {
  /** the chair that asked */
  vote_index: number;
  info: readonly { index: number; typ: number }[];
  /** seconds left */
  time: number;
}

/**
 * The answer to who creates, joins or rejoins a room. Each game adds what its table needs: it declares both records among
 * its messages, for its server and its table.
 */
export interface RoomReply<
  Room extends object = object,
  Seat extends object = object,
  Params extends object = object,
> {
  roomInfo: RoomRecord<Params> & Room;
  /** the seat of the player who gets the reply */
  selfInfo: SeatRecord & Seat;
  othersInfo: (SeatRecord & Seat)[];
  /** the level of a gold room */
  cnf?: GoldRoomRecord & { params: RoomParams };
  vote?: RunningVote;
}

/** Whether a player can be heard, and hears, where a table's voices are carried all the time. */
export interface VoiceSwitches {
  onMicrophone: boolean;
  onEarphone: boolean;
}

/** The level on which a gold room plays. */
export interface GoldRoomRecord {
  cnf_id: number;
  game_type: MainIDGame;
  sub_type: number;
  lvl: number;
  min: number;
  max: number;
  base: number;
  count_limit: number;
  game_name: string;
}

/** Rooms, and what every table tells. */
export interface RoomBodies {
  [NetId.S2C_GAME_ROOM_SERVER]: { room_id: number; service_name: string };
  /** Why the player can't have the room. */
  [NetId.S2C_JOIN_ROOM_RECV]: Verdict;
  /** The company of the last game wants to go on: an invitation, or who has declined it. */
  [NetId.S2C_INVITE_JOIN_ROOM]: { code: string; nickname: string; room_id?: number };
  /** "0": the player would rather not. */
  [NetId.C2S_INVITE_JOIN_ROOM]: { result: string };

  [NetId.S2C_TABLE_USER_INFO]: SeatRecord;
  [NetId.S2C_OUT_LINE]: { index: number };
  [NetId.S2C_IN_LINE]: { index: number };
  [NetId.S2C_READY]: { index: number; score: number };
  [NetId.S2C_LEAVE_ROOM]: { index: number; reason: string };
  /** 2: the server goes on playing for the seat. */
  [NetId.S2C_AUTO_OPERATE]: { index: number; status: number };
  /** `score_effect`: what has just changed it. */
  [NetId.S2C_GAME_USER_INFO]: { index: number; score?: number; score_effect?: number };
  [NetId.S2C_GAME_CHAGE_CHAIR]: { players: readonly SeatRecord[] };
  /** Somebody asks to dismiss the room; `time` in seconds. */
  [NetId.S2C_APPLY_JIESAN]: { index: number; time?: number };
  /** A vote: `typ` 1 agrees. `result` 1: the vote goes on, 2: the room stays, 3: it is dismissed. */
  [NetId.S2C_APPLY_JIESAN_AGREE]: { index: number; typ: number; result?: number };
  [NetId.C2S_APPLY_JIESAN_AGREE]: { typ: number };
  [NetId.C2S_AUTO_OPERATE]: { status: number };
  [NetId.C2S_ROOM_CHAT]: { msg_type: number; msg_value: string };
  [NetId.C2S_UPDATE_VOIP_CONFIG]: VoiceSwitches;
  /** What somebody has switched on. The player's own may come with the keys to the room of the voices. */
  [NetId.S2C_UPDATE_VOIP_CONFIG]: VoiceSwitches & {
    index: number;
    voip_info?: Readonly<Record<string, string>>;
  };
  /** Asks for them. */
  [NetId.C2S_FLUSH_WX_SESSION_KEY]: { code: string };
  [NetId.S2C_WX_CREATE_ACTIVITY_ID]: Verdict & { activity_id: string };
  [NetId.S2C_ROOM_CHAT]: { index: number; msg_type: number; msg_value: string };
}
