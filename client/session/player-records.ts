import type { EffectiveMode } from "#protocol/const";

/** The server's records of the player, as far as the client reads them. */

/** The answer to a login. */
export interface LoginData {
  uid: number;
  account: string;
  /** issued by the server; the next login uses it */
  password: string;
}

export interface UserData {
  uid: number;
  name?: string;
  /** number of a built-in head or address of a picture */
  head?: string;
  sex: number;
  /** diamonds */
  card: number;
  gold: number;
  win_ju?: number;
  lose_ju?: number;
  signature?: string;
  /** the invitation code that the player is bound to; 0 when none */
  invite_id: number;
  /** 1 for a novice */
  novice: number;
  /** JSON text of the skins in use */
  skin?: string;
}

/** The answer to who creates, joins or rejoins a room. Each game adds what its table needs. */
export interface JoinRoomInfo {
  /** missing or "ok", else the player was refused for the reason in `msg` */
  code?: string;
  msg?: string;
  roomInfo?: { main_type: number; sub_type: number };
  /** a gold room's configuration */
  cnf?: { game_type: number; sub_type: number };
  main_type?: number;
  sub_type?: number;
}

/** The month cards that can be bought, with what they give. */
export interface MonthCards {
  info: readonly { id: number; privilege: readonly { key: string }[] }[];
}

/** The player's month cards. The tasks run parallel to the cards. */
export interface OwnMonthCards {
  /** `expire_time` in seconds since 1970 */
  info?: readonly { moon_card_id: number; expire_time: number }[];
  task_info?: readonly { moon_card_task_key: string; cur_v: number; total_v: number }[];
}

/** A prop that the player has. */
export interface OwnProp {
  id: number;
  prop_id: number;
  prop_name: string;
  prop_describe: string;
  prop_count: number;
  effective_mode: EffectiveMode;
  /** how long a timed prop holds */
  valid_seconds: number;
  /** until when, in seconds since 1970 */
  end_date: number;
  create_date: number;
}

/** A prop of luck as the server lists it. */
export interface PrayProp {
  prop_id: number;
  effective_mode: EffectiveMode;
  currency_id: number;
  price: number;
}

/** The skins in use, as prop numbers; 0 is the default. */
export interface Skins {
  /** the lobby's background */
  bg: number;
  /** the tables' clock */
  clock: number;
  /** the tables' background */
  cloth: number;
  /** the frame around the head */
  headk: number;
}
