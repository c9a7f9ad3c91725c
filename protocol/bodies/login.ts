import type { EffectiveMode, PacketID } from "../goods";
import type * as NetId from "../net-id";
import type { GameState } from "../states";
import type { Award } from "./lobby";

/** The server's sign of life. At a table it tells how many seconds the player has left who is asked something. */
export interface Heartbeat {
  left_time?: number;
}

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
  /** seconds since 1970 */
  create_time?: number;
  last_login_time?: number;
  /** where the player still sits; 0 when nowhere */
  room_id?: number;
}

/** A game on a server's list: which one, its place and its state. */
export interface ListedGame {
  mainID: number;
  sub_type: number;
  /** place in its list, ascending */
  sortID: number;
  state: GameState;
}

/** What the server sends after the login: the games and features of the day, and a few numbers. */
export interface ChannelConfig {
  allPrivateCfg?: readonly ListedGame[];
  allGoldCfg?: readonly ListedGame[];
  allPackCfg?: readonly { packetID: PacketID; sortID: number; state: GameState }[];
  allBtnCfg?: readonly { id: number; state: GameState }[];
  game_continue_time?: number;
  game_expression_time?: number;
  relief_cfg?: { relief_limit?: number };
  invite_award?: { bind_gift?: readonly { award_num?: number; award_name?: string }[] };
  /** With it the device can send voices, until the next login. */
  voice_token?: string;
  /** Where a host wants it, players see the shop when they have finished more games than this. */
  ios_show_shop_num?: number;
  ot_bind_config?: { currencies?: readonly { max: number; currency_id: number }[] };
}

/** What a month card gives. */
export interface CardPrivilege {
  key: string;
  /** what comes at once or every day, or how many times as much something brings */
  value?: { award?: readonly Award[]; multi?: number };
  /** how the player reads it */
  custom_name?: string;
}

/** The month cards that can be bought, with what they give. */
export interface MonthCards {
  info: readonly { id: number; privilege: readonly CardPrivilege[] }[];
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

/** A task that the player does by using the client, such as coming back. */
export interface UserActionTask {
  task_key: string;
  job_key: string;
  job_data: readonly {
    job_id: number;
    job_value: number;
    status: number;
    award_info?: { num: number; currency_id: number };
  }[];
}

/** What the server asks the player: up to two answers, by their numbers. */
export interface ServerQuestion {
  id: number;
  opt_id: string;
  opt?: readonly number[];
  msg: string;
}

/** An answer that says no more than yes, or why not. */
export interface Verdict {
  code: string;
  msg: string;
}

/** The way to the lobby, and the player's records, which may come at any time. */
export interface LoginBodies {
  /** A request has failed; `data` says why. */
  [NetId.S2C_ERROR]: { netId: string; data?: { msg?: string } };
  [NetId.S2C_HEARTBEAT]: Heartbeat;
  /** `hidden`: nobody sees the page. */
  [NetId.C2S_HEARTBEAT]: { hidden?: true };
  [NetId.S2C_LOGIN]: Verdict & { data?: LoginData };
  [NetId.S2C_REGISTER]: Verdict & { channel: string };
  [NetId.S2C_SERVER_ASK]: ServerQuestion;
  [NetId.C2S_SERVER_ASK]: { id: number; opt: number; opt_id: string };
  /** The last message of a login, with the room in which the player still sits; 0 when none. */
  [NetId.S2C_JOIN_ROOM_NEED]: { room_id: number };

  /** The player's name and picture at their host; `code` is what its servers trade in. */
  [NetId.C2S_FLUSH_WX_INFO]: {
    code: string;
    userinfo?: object;
    encryptedData?: string;
    iv?: string;
    game: string;
  };
  [NetId.S2C_LOAD_USER_DATA]: UserData;
  [NetId.S2C_CHANNEL_ROOM_CNF]: ChannelConfig;
  [NetId.S2C_NOTIFY_GAME_FALG]: { flags: readonly number[] };
  [NetId.S2C_GET_REDDOT]: { cnf?: { name: string; state: number }[] };
  [NetId.S2C_GIFT_PACK_NOVICE_INF]: { count: number; leadCount: number };
  [NetId.S2C_MOON_CARD_INFO]: MonthCards;
  [NetId.S2C_USER_MOON_CARD]: OwnMonthCards;
  [NetId.S2C_USER_PROP_UPDATE]: { user_prop_data?: readonly OwnProp[] };
  [NetId.S2C_USER_PROP_INFO]: { user_prop_data?: readonly OwnProp[] };
  [NetId.S2C_CONFIG_GAME_EMOJI]: { emoji_list?: readonly PrayProp[] };
  [NetId.S2C_GET_TASK_INFO]: { task_info?: readonly UserActionTask[] };
  [NetId.S2C_SIGNATURE]: { code: string; signature: string };
}
