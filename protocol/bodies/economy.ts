import type { CurrencyNo, EffectiveMode, ShopMType } from "../goods";
import type * as NetId from "../net-id";
import type { Award, Gift } from "./lobby";
import type { Verdict } from "./login";

/** Something that the shop sells. */
export interface ShopProduct {
  id: number;
  mtype: ShopMType;
  /** what is sold, unless it's money */
  prop_id?: number;
  /** what stands behind a "(" is not shown everywhere */
  name: string;
  /** how much gold, how many diamonds, days or pieces */
  num: number;
  price: number;
  /** 0 stands for money, in yuan */
  currency_id: CurrencyNo | 0;
  /** place in its tab, ascending */
  sort: number;
  /** 8 costs eight tenths of the full price */
  sale?: number;
  /** what comes on top */
  desc_ex?: string;
  desc?: string;
  /** 1 for what sells best */
  recommend?: number;
  /** 0 is only shown */
  can_buy: number;
  /** 1 for what is not bought but got elsewhere; `jump_str` says where */
  can_jump?: number;
  jump_str?: string;
  effective_mode?: EffectiveMode;
  /** the kind of a month card, as text */
  ext?: string;
}

/** A gift pack that the player is offered. */
export interface PackOffer {
  award_info: readonly Award[];
  product: ShopProduct;
  /** how often the player can still have it; nothing when nobody counts */
  count?: number;
}

/** What somebody could buy for diamonds who has none of a prop that they want to use. */
export interface PropOffer {
  product_id: number;
  price: number;
  prop_num: number;
}

/** What a day's sign-in brings. */
export interface SignInDay {
  award_currency_id?: CurrencyNo;
  prop_id?: number;
  title: string;
  title_double: string;
}

export interface SignInInfo {
  /** the day of the cycle that is today, from 1 */
  id: number;
  /** today's is still to come */
  enabled: boolean;
  cnf: readonly SignInDay[];
  /** what an advert makes of it, and how many there are today */
  ad_multi: number;
  ad_count: number;
}

/** Where a mail stands. */
export const MailState = { ST_UNREAD: 0, ST_READED: 1, ST_UNDRAW: 3, ST_DRAWED: 4 } as const;
export type MailState = (typeof MailState)[keyof typeof MailState];

export interface Mail {
  id: number;
  title: string;
  txt: string;
  status: MailState;
  /** seconds since 1970 */
  create_time: number;
  award_info: readonly Award[];
}

/** A claim of relief that the player may make. */
export interface ReliefInfo {
  dailyType: 3;
  /** how many are left today */
  relief_count: number;
  /** the gold that one brings */
  relief_limit: number;
  relief_ad_multi: number;
  /** 1 doubles for an advert, anything else for sharing */
  relief_double_switch: number;
  /** what sharing can still bring */
  relief_share_ticket: number;
}

/** Gold that a new player wins, and how much of it brings the prize. */
export interface NoviceTaskInfo {
  /** 0 when the prize has been claimed */
  novice_task_count: number;
  goldwincount: number;
  constnovicegold: number;
}

/** What players buy, claim and say about themselves. */
export interface EconomyBodies {
  /** `order` is a text of the client's own: a purchase that arrives twice under one counts once. */
  [NetId.C2S_EXCHANGE]: { id: number; order: string };
  [NetId.S2C_EXCHANGE]: Verdict & Gift & { order?: string };

  /** `code` 1: the player's card recorder counts from now on. Else why not, and what can be bought at once. */
  [NetId.S2C_USE_CARD_RECORDER]: { code: number; msg: string } & Partial<PropOffer>;

  /** Something is to be paid with money. `exchange_id` is what the diamonds in it are for; 0 when nothing. */
  [NetId.C2S_SHOP_ORDER]: { product_id: number; exchange_id: number };
  /** The order, which only the server can write, and its signature below order and price. */
  [NetId.S2C_SHOP_ORDER]: Verdict & { order?: string; sign?: string };
  /** Asks for what was paid, by its order or by the `code` of a store's receipt; for all of it by neither. It counts once. */
  [NetId.C2S_CHARGE_EXCHANGE]: { order?: string; code?: string };
  /** "e4" is for an order of which no store has said anything yet. A `receipt` need not be sent again. */
  [NetId.S2C_CHARGE_EXCHANGE]: Verdict & Gift & { order: string; receipt?: string };

  [NetId.S2C_GIFT_PACK_ICE_INFO]: PackOffer;
  [NetId.S2C_GIFT_PACK_DAILY_INFO]: PackOffer;
  [NetId.C2S_GIFT_PACK_INFO]: { gift_id: number };
  [NetId.S2C_GIFT_PACK_INFO]: PackOffer;
  [NetId.C2S_GET_MOON_CARD_AWARD_DAILY]: { moon_card_id: number };
  [NetId.S2C_GET_MOON_CARD_AWARD_DAILY]: Gift;

  [NetId.C2S_SET_USER_SKIN]: { data: readonly { name: string; value: number }[] };

  [NetId.S2C_SIGN_IN_INFO]: SignInInfo;
  [NetId.S2C_SIGN_IN]: Gift;

  /** What the player can still get today, and how much gold it brings. */
  [NetId.S2C_GET_POPUP_STATUS]: { icons?: readonly { key: string; award_num: number }[] };

  [NetId.S2C_GET_MAIL_LIST]: { data?: readonly Mail[] };
  [NetId.C2S_READ_MAIL]: { id: number };
  [NetId.S2C_READ_MAIL]: object;
  /** 1 takes what is in one mail, 2 what is in all. */
  [NetId.C2S_DRAW_MAIL]: { mtype: 1 | 2; id?: number };
  [NetId.S2C_DRAW_MAIL]: Verdict & { award_infos?: readonly (readonly Award[])[] };
  [NetId.C2S_DEL_MAIL]: { idlist: readonly number[] };
  [NetId.S2C_DEL_MAIL]: Verdict;

  [NetId.S2C_GET_NOVICE_TASK]: NoviceTaskInfo;
  /** A refusal has no task in it. */
  [NetId.S2C_AWARD_NOVICE_TASK]: Partial<NoviceTaskInfo> & Gift;

  [NetId.S2C_QUERY_ROUND_INFO]: { inf: { total_num: number; win_num: number } };
  [NetId.C2S_UPDATE_USER_DATA]: { update_list: readonly { name: string; value: string | number }[] };
  [NetId.S2C_UPDATE_USER_DATA]: { msg?: string };
}
