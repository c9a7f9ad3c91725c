import type * as NetId from "../net-id";
import type { RoomReply } from "./rooms";

/** A player's part of a match or of a round. */
export interface PlayerScore {
  uid?: number;
  name: string;
  /** as `Head` takes it */
  head?: string;
  score: number;
}

/** A match of the record list. Times in seconds since 1970. */
export interface RoomLog {
  room_id: number;
  game_type: number;
  sub_type: number;
  start_time: number;
  /** rounds played, and rounds that the room was made for */
  total_ju: number;
  all_ju: number;
  /** the base score; 0 when the game has none */
  difen: number;
  /** what came of it, as JSON text or already read */
  content: string | Outcome;
}

export interface Outcome {
  players: PlayerScore[];
  /** by which its rounds are asked for */
  log_data_id: number;
}

/** A round of a match. */
export interface RoundLog {
  /** when it was played, in seconds since 1970 */
  create_time: number;
  round_simple_logs?: readonly PlayerScore[];
}

/** A message of a recorded round: its fields, with its id as `cmd`. */
export interface RecordedMessage {
  cmd: string;
}

/** A round as its table plays it back: shaped like the answer to who joins the room, with the messages that followed. */
export interface Replay extends RoomReply {
  oplogs: readonly RecordedMessage[];
}

/** A page of the record list. */
export interface RoomLogPage {
  logs?: readonly RoomLog[];
  pagenum?: number;
  maxpage?: number;
}

export interface RecordBodies {
  [NetId.S2C_ROOM_LOG]: RoomLogPage;
  [NetId.S2C_PLAY_GAME_LOG]: { rounds?: readonly RoundLog[] };
  /** "ok" with the round, or the reason why it can't be had. */
  [NetId.S2C_ROUND_GAME_LOG]: { code: string; msg: string } & Partial<Replay>;
  [NetId.S2C_QUERY_USER_INFO]: { code: string; info?: { uid: number; name: string; head: string } };
}
