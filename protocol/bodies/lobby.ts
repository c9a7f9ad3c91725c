import type * as NetId from "../net-id";
import type { Verdict } from "./login";

/** Something that the player got. */
export interface Award {
  award_currency_id?: number;
  award_prop_id?: number;
  award_name: string;
  award_num: number;
}

/** The answer to who asked for something: what they got, or why they didn't. */
export interface Gift {
  code?: string;
  msg?: string;
  award_info?: readonly Award[];
}

/** Something that is sold to a player who has run out of gold. */
export interface OfferedProduct {
  product_id: number;
  price: number;
  num: number;
}

/** After a game for gold: 1 doubles what was won, 0 gives back what was lost. It holds for so many seconds. */
export interface AdvertOffer {
  type: 0 | 1;
  gold: number;
  time: number;
}

/** A tab of the activity board. */
export interface ProMotionTab {
  tab_id: number;
  tab_name: string;
  /** what it tells */
  title: string;
  text: string;
  /** where its button leads, and what that says; empty when there is none */
  jump_key: string;
  jump_name: string;
}

export interface ProMotionBlock {
  /** 1 activities, 2 notices */
  promotion_type: number;
  sub_data: readonly ProMotionTab[];
}

/** A piece of news for the marquee. */
export interface News {
  type: number;
  // a notice
  text?: string;
  /** milliseconds until the next line */
  interval?: number;
  /** how often it's shown; for ever when negative or missing */
  loop?: number;
  /** seconds since 1970; 0 when it always holds */
  begin_time?: number;
  end_time?: number;
  // what another player won or bought
  username?: string;
  game_name?: string;
  room_name?: string;
  gold?: number;
  moon_card?: string;
}

/** A level of a gold game. */
export interface GoldRoomLevel {
  /** by which a match asks for it */
  cnf_id: number;
  params: {
    game_type: number;
    sub_type: number;
    /** 0 novice to 4 master */
    lvl: number;
    /** the gold that a player needs; from `max` on they are too strong, unless it is -1 or 0 */
    min: number;
    max: number;
    /** what a point is worth */
    base: number;
    /** opening hours as JSON text; empty when it is always open */
    gold_time_kaifang?: string;
  };
}

/** The levels of one gold game. */
export interface GoldRoomLevels {
  data?: readonly GoldRoomLevel[];
}

/** What the server gives, sells and tells. */
export interface LobbyBodies {
  [NetId.S2C_GET_DAILY_SHOW]: { items?: readonly string[] };
  [NetId.S2C_POPUP_FOR_RELIEF]: {
    items?: readonly string[];
    products?: readonly OfferedProduct[];
    gift_id_relegation?: number;
  };
  [NetId.S2C_SHARE_TO_OTHERS]: Gift;
  /** What the player has done was a task. */
  [NetId.S2C_TASK_AWARD]: { succ: boolean; msg: string; award_info?: readonly Award[] };
  [NetId.S2C_GIFT_PACK_DAILY]: Gift;
  [NetId.S2C_GIFT_PACK_ICE]: Gift;
  [NetId.S2C_GIFT_PACK_NOVICE]: Gift;
  [NetId.S2C_GET_TYPE_REWARD]: Gift;
  /** The relief fund: 3 tells what there is, 2 hands it out, 4 hands out what sharing has brought. */
  [NetId.S2C_DAILY]: Gift & { dailyType: number; relief_share_person_gold?: number };
  [NetId.S2C_ADD_GOLD_REQUEST]: Gift & { typ?: string; op?: string };
  /** What a watched advert brings: "ad" is gold, "ad_give_back_gold" is for the last game. */
  [NetId.C2S_ADD_GOLD_REQUEST]: { typ: string; op: string };
  [NetId.S2C_ADD_GOLD_ADHU]: AdvertOffer;
  /** 1 for whoever need not watch adverts. */
  [NetId.S2C_NO_AD_STATUS]: { status: number };
  [NetId.S2C_CHAT_COST]: Verdict;
  [NetId.S2C_SHARE_AWARD]: { share_award_num: number };
  [NetId.C2S_SHARE_TO_OTHERS]: { flag: 1 };
  /** What links that are followed in groups bring: the gift for each, how many there are a day, and how many it were. */
  [NetId.S2C_GET_WX_SHARE_TICKET_INFO]: {
    code: string;
    gift: { currencies: readonly { num: number; currency_id: number }[] };
    max_count: number;
    count: number;
  };
  /** A link of this player was followed in a group; the ticket is the host's word for it. */
  [NetId.C2S_ENTER_WX_SHARE_TICKET]: { owner_uid: number; share_ticket: string; type: number };
  [NetId.S2C_ENTER_WX_SHARE_TICKET]: Gift;
  /** By which of the host's entries the player has come. */
  [NetId.C2S_GET_TYPE_REWARD]: { type: 1; launch_id: number };
  [NetId.S2C_AD_EXCHANGE_CODE]: Gift;
  [NetId.S2C_PROMOTION]: { data: readonly ProMotionBlock[] };
  /** What a player thinks of the game: one to five stars, and words. */
  [NetId.C2S_FEEDBACK]: { task_key: "feedback_internal"; star: number; content: string };
  /** JSON texts: the categories, and what one of them sells. */
  [NetId.S2C_SHOP_DICT_KEY]: { dict_key: string };
  [NetId.S2C_SHOP_KEY_DATA]: { key_data: string };
  [NetId.S2C_BROADCAST]: { broadcfg?: readonly News[] };

  [NetId.S2C_GOLD_ROOM_CNF]: GoldRoomLevels;
  /** How many people play on each level. */
  [NetId.S2C_TOTAL_ONLINE_NUM]: {
    online_num?: readonly { rooms?: readonly { room_type: number; people_num: number }[] }[];
  };
  /** A match is being looked for, or why not. */
  [NetId.S2C_ROOM_MATCH]: Verdict;
}
