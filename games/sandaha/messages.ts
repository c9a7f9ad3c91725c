import type { PropOffer } from "#protocol/bodies/economy";
import type { RoomParams, SeatRecord } from "#protocol/bodies/rooms";
import type { NetId } from "#protocol/const";
import type { SdhParams } from "./rules/params";

/** Chairs count from 1; where a message has a chair, this is nobody. */
export const NOBODY = -1;

/** `game_status`: what the round waits for. */
export const Status = { BIDDING: 2, TRUMP: 3, BETTING: 4, BURYING: 9, TRICKS: 6, OVER: 0 } as const;

/** Seconds for each kind of answer. */
export interface SdhConfig {
  time_out_calling_score: number;
  time_out_setting_trump_card: number;
  time_out_putting_conceal_card: number;
  time_out_bet: number;
  time_out_out_card: number;
  /** for the first lead of the round */
  time_out_first_out_card: number;
}

/** For a player who has no choice. */
export const FORCED_SECONDS = 3;

/** Somebody has bid, or passed with 0, and the next one is asked. */
export interface SdhCall {
  /** {@link NOBODY} when the bidding begins */
  last_call_user: number;
  last_call_score: number;
  /** {@link NOBODY} when it is over */
  current_call_user: number;
  /** the highest and the lowest bid that are still possible */
  call_score_max: number;
  call_score_min: number;
  enable_no_call: boolean;
  /** 拍: the next one may double the round */
  enable_jia_pai: boolean;
  /** who has done so */
  jiao_fen_jia_pai_player: number;
  /** Nothing else counts then: the bid was refused. */
  msg?: string;
}

export interface SdhBanker {
  banker_user: number;
  call_score: number;
  /** the bottom, for who may see it */
  conceal_card?: readonly number[];
}

/** Somebody has played, and the next one is to. */
export interface SdhPlay {
  /** {@link NOBODY} when a trick begins with nothing played */
  last_out_user: number;
  last_out_cards: readonly number[];
  /** It is the highest play of the trick so far. */
  is_biggest: boolean;
  /** Nobody has a choice any more. */
  is_last_turn: boolean;
  /** {@link NOBODY} when the trick is over */
  current_out_user: number;
  /** counted from 1 */
  round_num: number;
  /** What the next player could play; only they hear of it. */
  auto_out_cards?: readonly number[];
  /** 1: there is nothing else that they could, and {@link FORCED_SECONDS} to play it. Only they hear of it, too. */
  is_unique_card?: number;
  /** The player has shown to have nothing left of this colour: a suit, or 4 for trumps. */
  color_lap?: number;
  /** 留守: the suit that the player keeps, from 0 to 3; {@link NO_SUIT} for none */
  shou_color?: number;
  /** how many side cards the banker has left, since somebody has named a suit */
  banker_bao_fu?: number;
}

/** 冒留 */
export const NO_SUIT = 255;

/** Somebody has won the trick, and leads the next one. */
export interface SdhPoints {
  /** what the banker has lost with it */
  score: number;
  /** how the round would end now; 0 as long as the bid isn't reached */
  multiple: number;
  current_out_user: number;
  card_list: readonly (readonly number[])[];
}

/** What the round was ended by, as `end_type` of a result and of the banker's requests. */
export interface SdhResult {
  end_type: number;
  /** a `Grade` */
  multiple: number;
  /** by chair: won or lost in this round, and what everybody has now */
  user_score: readonly number[];
  total_score: readonly number[];
  /** the points in the bottom, and how many times they count */
  conceal_score: number;
  conceal_multi: number;
  /** the bottom as it was dealt, and what the banker has buried, if anything yet */
  conceal_card: readonly number[];
  banker_conceal_card: readonly number[];
  /** all that the others have caught, bottom included */
  caught: number;
  /** 冲关: what a rare hand has brought its banker, by chair; it is part of `user_score` */
  user_chong_score?: readonly number[];
  /** 冲关: the cards that have earned it, by chair, and how many times the stakes that is */
  user_chong_card?: readonly (readonly number[])[];
  chong_times?: number;
  /** 筷子: what the sticks have brought, by chair, in rounds that pay them; it is part of `user_score` */
  kuai_zi_fen?: readonly number[];
  /** 筷子: how many sticks each holds now, by chair, where they are counted */
  kuai_zi?: readonly number[];
  /** the cards with which a banker has taken the rest */
  banker_cards?: readonly number[];
  is_game_over: number;
  /** seconds until the next round begins without those who still read; 0 when it waits for them */
  opt_time: number;
}

/** How the match went for one player. */
export interface SdhMatchResult {
  index: number;
  total_score: number;
  times_on_wins: number;
  times_on_banker: number;
  times_on_surrender: number;
  times_on_chongguan: number;
  /** 筷子: how many the player has won, and what they have brought, where they are counted; it is part of `total_score` */
  total_kuai_zi?: number;
  total_kuai_zi_score?: number;
}

/** How many trumps a player holds, in rounds where everybody tells it. */
export interface SdhTrumps {
  chair_id: number;
  no_trump: boolean;
  trump_count: number;
  pair_count: number;
}

/** 看牌器: the bottom for who asked to see it; or a `PROP_MSG_NO` that says why not. */
export interface SdhPeek extends Partial<PropOffer> {
  succ: number;
  msg_no?: number;
  conceal_card?: readonly number[];
}

/** Who has agreed to let the banker give up. */
export interface SdhVote {
  agree_count: number;
  total_count: number;
  /** the chairs that have still to answer now, and how many seconds they have left */
  asked: readonly number[];
  timeout: number;
}

/** One trick that is over. */
export interface SdhTrick {
  /** by chair */
  cards: readonly (readonly number[])[];
  winner: number;
}

/** The round for who comes back: the same words as in the messages. */
export interface SdhGameState {
  game_status: number;
  game_config: SdhConfig;
  /** seconds left for whoever is asked */
  time_out: number;
  /** by chair, what each has bid; null for nothing yet */
  call_score: readonly (number | null)[];
  CALL_SCORE: SdhCall;
  current_call_score: number;
  banker_user: number;
  trump_color?: number;
  /** the bottom, where everybody may see it */
  conceal_card?: readonly number[];
  /** by chair, 0 for who still thinks */
  bet_data: readonly number[];
  /** how often the banker has asked to give up */
  surrender_times: number;
  vote?: SdhVote;
  DISCARD?: {
    round_num: number;
    current_out_user: number;
    current_score: number;
    multiple: number;
    history: readonly SdhTrick[];
    /** who leads the running trick, and what has been played to it, from there on */
    first_out_user: number;
    turn_out_cards: readonly (readonly number[])[];
    turn_winner: number;
    /** before the first card */
    wu_zhu_info?: readonly SdhTrumps[];
  };
  /** by chair: the colours that each has run out of, and the suit that each has said to keep */
  color_laps: readonly (readonly number[])[];
  shou_color: readonly (number | null)[];
  banker_baofu?: number;
  /** by chair, as in a result */
  kuai_zi?: readonly number[];
}

export interface SdhRoomRecord {
  params: RoomParams & SdhParams;
  /** since the first deal */
  game_state_info?: SdhGameState;
}

export interface SdhSeatRecord {
  /** the cards, where the player may see them */
  hand_card_data?: readonly number[];
  /** what the player could play */
  auto_out_cards?: readonly number[];
  /** the bottom as it was dealt, for the banker and for who has looked at it */
  conceal_card?: readonly number[];
  banker_conceal_card?: readonly number[];
  /** what is left of their {@link FORCED_SECONDS} for a player who has no choice */
  forced_seconds?: number;
}

/** `chair_id` of the message about bets, when it isn't a player's. */
export const Bets = { BEGIN: -1, OVER: -2 } as const;

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.S2C_SDH_TABLE_USER_INFO]: SeatRecord;
    /** The players have changed places. */
    [NetId.S2C_SDH_CHANGE_CHAIRS]: { me_new_chair_id: number; updat_user_info: readonly SeatRecord[] };
    [NetId.S2C_SDH_GAME_CONFIG]: SdhConfig;
    [NetId.S2C_SDH_GAME_START]: { cur_ju: number; hand_card_data: readonly number[] };
    /** Nobody wants to bank: the cards are dealt again. */
    [NetId.S2C_SDH_RESEND_CARD]: object;
    /** 0 passes; `jia_pai` doubles the round. */
    [NetId.C2S_SDH_GRAB_BANKER]: { BrabScore: number; jia_pai: boolean };
    [NetId.S2C_SDH_CALL_SCORE]: SdhCall;
    [NetId.S2C_SDH_BANKER_INFO]: SdhBanker;
    /** A suit from 0 to 3 as in the cards, 4 for none. */
    [NetId.C2S_SDH_MAIN_COLOR]: { MainColor: number };
    [NetId.S2C_SDH_SET_TRUMP_CARD]: { trump_color: number };
    [NetId.C2S_SDH_BURIED_CARD]: { BuriedData: readonly number[] };
    /** The player wants to look at the bottom. */
    [NetId.C2S_SDH_USE_PERSPECTIVE]: object;
    [NetId.S2C_SDH_USE_PERSPECTIVE]: SdhPeek;
    [NetId.S2C_SDH_WUZHU]: { wu_zhu_info: readonly SdhTrumps[] };
    /** Only the banker hears which cards. */
    [NetId.S2C_SDH_PUT_CONCEAL_CARD]: { banker_conceal_card: readonly number[] };
    /** `shou_color` is what the player keeps, where they have to say it; else -1. */
    [NetId.C2S_SDH_OUT_CARD]: { OutCardData: readonly number[]; round_num: number; shou_color: number };
    [NetId.S2C_SDH_OUT_CARD]: SdhPlay;
    [NetId.S2C_SDH_ADD_SCORE]: SdhPoints;
    /**
     * A play was refused, with `msg` for the player and no cards; or a throw has failed, which everybody sees, with `msg` when
     * its player may not lead again.
     */
    [NetId.S2C_SDH_OUT_CARD_FAILED]: {
      err_code: number;
      chair_id: number;
      out_cards: readonly number[];
      msg?: string;
    };
    [NetId.S2C_SDH_GAME_OVER]: SdhResult;
    [NetId.S2C_SDH_STATEMENT]: { create_index: number; statement: readonly SdhMatchResult[] };
    [NetId.C2S_SDH_BET]: { bet: number };
    [NetId.S2C_SDH_BET]: { chair_id: number; bet?: number; bet_max?: number };
    /** The banker gives up, or asks the others to let them: an `end_type`. */
    [NetId.C2S_SDH_SURRENDER]: { end_type: number };
    [NetId.S2C_SDH_REQUEST_SURRENDER]: { timeout: number };
    [NetId.C2S_SDH_SURRENDER_RESULT]: { agreed: boolean };
    [NetId.S2C_SDH_SURRENDER_RESULT]: SdhVote;
    [NetId.S2C_SDH_SURRENDER_REFUSE]: object;
  }
}
