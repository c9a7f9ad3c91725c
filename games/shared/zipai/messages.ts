import type { RoomRecord, SeatRecord } from "#protocol/bodies/rooms";
import type { NetId } from "#protocol/const";
import type { dahuType } from "./codes";
import type { ZipaiCardGroup } from "./groups";
import type { Waits } from "./hu";
import type { ZipaiCall } from "./seat";

/** What lies on the table of a seat. Chairs count from 1 in all messages. */
export interface ZipaiSeatCards {
  index: number;
  /** the open melds, all of them */
  groups: readonly ZipaiCardGroup[];
  /** their hu-xi; in Penghu how many groups of equal cards there are */
  out_xi: number;
  /** the cards that nobody wanted */
  outcards: readonly number[];
}

/** A seat's cards after it has laid some down. */
export interface ZipaiLaidCards extends ZipaiSeatCards {
  /** the melds that are new, and the cards that have left the hand for them */
  tmp_groups: readonly ZipaiCardGroup[];
  tmp_dels: readonly number[];
  /** only for the player: the cards that complete the hand */
  ting_cards?: Waits;
}

/** What the player may do with the card in the middle. */
export interface ZipaiOffer {
  actions: readonly ZipaiCall[];
  /** Comes back with the answer. */
  action_flag: number;
  opt_time: number;
  /** Penghu's replays: what each seat may do. */
  offers?: readonly { index: number; actions: readonly ZipaiCall[] }[];
}

/** Somebody has to play a card. The lists are only for that player. */
export interface ZipaiTurn {
  id: number;
  opt_time: number;
  /** the cards after which the hand waits, each with what completes it then */
  out_ting_cards?: Readonly<Record<number, Waits>>;
  /** cards of the hand that the room's rules lock now, as keys */
  lockcards?: Readonly<Record<number, 1>>;
  /** whoever plays one of these can't chi or peng any more */
  other_wei_cards?: readonly number[];
}

/** A name of the winner's hand. `p_typ` 1: multiplies by `value`; 2, 5: so many tun or hu-xi more; 3: is worth so much. */
export interface ZipaiName {
  hu_type: dahuType;
  p_typ: number;
  value: number;
}

/** How a round went for one player. The resting one is among them, without cards. */
export interface ZipaiPlayerResult {
  index: number;
  uid: number;
  name: string;
  head: string;
  /** what the round has brought */
  points: number;
  /** what the table shows beside the player from now on */
  score: number;
  /** the melds; the winning card is in the winner's cards */
  allcards: { groups: readonly ZipaiCardGroup[] };
  /** the cards that the player still held, without the winning one */
  hand: readonly number[];
  /** the hand: the winner's in its groups, the others' sorted */
  handgroups: readonly (Pick<ZipaiCardGroup, "cards"> & Partial<ZipaiCardGroup>)[];
  /** Penghu: what the player has bet on the round */
  niao_score?: number;
  /** the winner's names, hu-xi, fan and tun; in 剥皮 who has rested has hu-xi, too */
  hu_log?: readonly ZipaiName[];
  cards_xi?: number;
  fan_count?: number;
  tun_count?: number;
  /** 醒: the cards that brought more, and how much */
  fanxin_log?: readonly { card: number; value: number }[];
}

/** How the match went for one player. */
export interface ZipaiMatchResult {
  index: number;
  uid: number;
  score: number;
  /** all hu-xi that the player has won */
  zong_hu_xi: number;
  /** how often the player has won, and as the banker */
  hu_count: number;
  zhong_zhuang_count: number;
  /** how often others have won with a card that the player had played */
  dianpao_count: number;
  is_da_niao: number;
  /** round by round */
  points_list: readonly number[];
  /** what the end of the match has brought on top of the rounds: 翻倍, 加分, 打鸟 */
  more_points: number;
}

export const Reason = { HU: 1, DRAWN: 2, DISMISSED: 3 } as const;

export interface ZipaiResult {
  /** the winner; missing when nobody has won */
  id?: number;
  /** one of {@link Reason} */
  reason: number;
  /** the winning card, and who has brought it */
  card?: number;
  provider?: number;
  /** whoever has played the winning card from the hand; -1 for nobody */
  fangpao_index: number;
  result: readonly ZipaiPlayerResult[];
  /** the cards that nobody has drawn */
  left_cards: readonly number[];
  /** the card that was turned up after the win */
  xing_cards?: readonly number[];
  /** 2: the points count double for the second win in a row */
  papoScore?: number;
  /** gold won or lost, by chair */
  add_gold?: readonly number[];
  /** what the end of the round has brought on top of the groups that were paid at once, by chair */
  tempPoints?: readonly number[];
  /** 耒阳: everybody's 提 and 龙, a card of each, by chair */
  all_ti_long_cards?: readonly (readonly number[])[];
  /** only when the match is over */
  gameresult?: readonly ZipaiMatchResult[];
}

/** What the room adds to its record. */
export interface ZipaiRoomRecord extends RoomRecord {
  /** the banker; 0 before the first round */
  host_id: number;
  /** the seat that rests in this round, or 0 */
  shouxing_index: number;
  /** Penghu: how often in a row the banker has won */
  zhuang_count?: number;
  left_num: number;
  /** whoever has to play a card, or has brought the one in the middle; 0 for nobody */
  cur_id: number;
  /** seconds left for the answer that everybody waits for */
  opt_time: number;
}

/** What a seat adds to its record while a round is played. */
export interface ZipaiSeatRecord extends SeatRecord {
  allcards?: Omit<ZipaiSeatCards, "index"> & {
    /** the hand, where the player may see it: after the round, everybody's */
    cards: readonly number[];
    /** the card in the middle, if this seat has played (1) or drawn it (2) */
    last_card: number;
    last_card_type: number;
    ting_cards?: Waits;
  };
  /** what the player is asked, as it was told: an offer, or the turn */
  lastpacket?: { cmd: string } & Partial<ZipaiOffer & ZipaiTurn>;
  /** can't chi or peng any more */
  is_si_shou?: number;
  /** a bet before the round: 0 for none yet, 1 yes, 2 no */
  is_daniao?: number;
  is_piao?: number;
  /** Penghu: the points that the player has bet on the round; -1 for none yet */
  niao_score?: number;
  /** Penghu: what the round has brought so far */
  points?: number;
  /** Penghu: whether the player plays for five groups of equal cards (a `WuFuState`), and was dealt no pair */
  wu_fu_tips_flag?: number;
  is_wu_dui?: number;
}

declare module "#protocol/bodies" {
  interface Bodies {
    /** A round begins. */
    [NetId.S2C_PHZ_GAME_START]: Pick<
      ZipaiRoomRecord,
      "cur_ju" | "host_id" | "shouxing_index" | "zhuang_count"
    >;
    /** The player's own cards, without the banker's extra one. Penghu: `wu_dui` are the chairs that got no pair. */
    [NetId.S2C_PHZ_INIT_CARD]: {
      cards: readonly number[];
      left_num: number;
      wu_dui?: readonly number[];
      /** A hand may wait from the beginning. */
      ting_cards?: Waits;
    };
    /** The banker's extra card. Everybody sees it before it goes to the hand, but for Penghu's: that one is hidden from the others. */
    [NetId.S2C_PHZ_SHOW_HOST_CARD]: { host_id: number; relevant_card: number; left_num: number };
    /**
     * Groups are laid down before anybody plays. `bu_cards_list` has the cards that each chair gets for them; those of
     * others are hidden.
     */
    [NetId.S2C_PHZ_UPDATA_POINTS]: {
      all_player_cards: readonly ZipaiLaidCards[];
      bu_cards_list: readonly (readonly number[])[];
      left_num: number;
      tempPoints?: readonly number[];
    };
    [NetId.S2C_PHZ_OUT_CARD_NOTIFY]: ZipaiTurn;
    [NetId.C2S_PHZ_OUT_CARD]: { relevant_card: number };
    /** Somebody has played a card; without `id` the player's own was refused. */
    [NetId.S2C_PHZ_OUT_CARD]: { id?: number; relevant_card?: number; ting_cards?: Waits; err?: string };
    [NetId.S2C_PHZ_DRAW_CARD]: { id: number; relevant_card: number; left_num: number };
    /** What the player may do with the card in the middle; no actions take the offer back. */
    [NetId.S2C_PHZ_OPERATE_NOTIFY]: ZipaiOffer;
    /** The answer: 1 lets the card go by. A chi names its groups by their `gid`, from the outermost in. */
    [NetId.C2S_PHZ_OPERATE_REQUEST]: {
      action_flag: number;
      action_id: number;
      relevant_card: number;
      group?: readonly number[];
    };
    /** Somebody has taken the card in the middle. */
    [NetId.S2C_PHZ_OPERATE_RESULT]: {
      id: number;
      action: number;
      relevant_card: number;
      operate_player_cards: ZipaiLaidCards;
      /** Penghu: what the groups have brought at once, by chair */
      tempPoints?: readonly number[];
    };
    /** 耒阳: what a 提 or 龙 has just brought, by chair. */
    [NetId.S2C_PHZ_TI_LONG_SCORE]: { chair_scores: readonly number[] };
    /** Nobody wanted the card: it goes to the row of whoever has brought it. */
    [NetId.S2C_PHZ_DISCARD_CARD]: { id: number; relevant_card: number; outcards: readonly number[] };
    /** Somebody can't chi or peng any more, because of the card just played. */
    [NetId.S2C_PHZ_SI_SHOUT]: { id: number };
    [NetId.S2C_PHZ_HU]: ZipaiResult;

    /** Penghu: a player may report that they play for five groups of equal cards. `isbj` says whether they do. */
    [NetId.S2C_PHZ_WU_FU_NOTIFY]: { id: number; opt_time: number };
    [NetId.C2S_PHZ_WU_FU]: { id: number; isbj: boolean };
    [NetId.S2C_PHZ_WU_FU]: { id: number };
    /** Penghu: a bet on the round, one of `choices`. */
    [NetId.S2C_PHZ_DA_NIAO_NOTIFY]: { opt_time: number; choices: readonly number[] };
    [NetId.C2S_PHZ_DA_NIAO]: { niao_score: number };
    [NetId.S2C_PHZ_DA_NIAO]: { id: number; niao_score: number };

    /** 打鸟 for the whole match: 1 yes, 2 no. */
    [NetId.S2C_PHZ_NOTIFY_DA_NIAO]: { opt_time: number };
    [NetId.C2S_PHZ_FPF_DA_NIAO]: { daniao: number };
    [NetId.S2C_PHZ_DA_NIAO_RESULT]: { index: number; daniao: number };
    /** 飘 for a round: 1 yes, 2 no. */
    [NetId.S2C_PHZ_NOTIFY_PIAO_SCORE]: { opt_time: number; piao_score: number };
    [NetId.C2S_PHZ_PIAO_SCORE]: { is_piao: number };
    [NetId.S2C_PHZ_PIAO_SCORE_RESULT]: { index: number; is_piao: number; piao_score: number };
  }
}
