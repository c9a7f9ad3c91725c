import type { RoomParams, SeatRecord } from "#protocol/bodies/rooms";
import type { NetId } from "#protocol/const";

/** The round in the record of a room that has dealt; `params` also before that. */
export interface PdkRoomRecord {
  /** the options, in a gold room with how high players may bet */
  params?: RoomParams & { cnf?: { base: number; params: { bet_type: number } } };
  /** while players bet, and while they play */
  status?: number;
  /** the banker */
  host_id?: number;
  /** whose play is to beat, and which */
  last_user?: number;
  last_out_card?: readonly number[];
  /** who is next, and the seconds that are left */
  next_index?: number;
  left_time?: number;
  /** all that has been played */
  out_cards?: readonly number[];
  need_out_3?: number;
  /** how many cards nobody got */
  left_num?: number;
  /** by chair, and the highest */
  chairs_bet?: readonly number[];
  bet_max?: number;
}

/** The same for a seat. */
export interface PdkSeatRecord {
  /** the cards, where the player may see them */
  hand?: readonly number[];
  left_num?: number;
  /** the player has one card left */
  baoting?: boolean;
  /** what the player has done since somebody last led */
  last_out_card?: readonly number[] | null;
}

/** `status` of a room that has dealt: while players bet, and while they play. */
export const Status = { BETTING: 99, PLAYING: 101 } as const;

/** The cards are dealt. */
export interface PdkDeal {
  /** the banker, who leads */
  host_id: number;
  cur_ju: number;
  /** the player's own */
  cards: readonly number[];
  /** the card that the first play must contain */
  need_out_3?: number;
  /** as many as nobody got; which ones they are is told at the end */
  rest_cards?: readonly number[];
  /** seconds for the first lead */
  left_time?: number;
}

/** Somebody has played, or passed with no cards. */
export interface PdkPlay {
  index: number;
  /** who is next */
  cur_user: number;
  out_card_data?: readonly number[];
  /** How many cards that player has left; {@link LAST_PLAY} when the round is over. */
  left_num?: number;
  /** the player has one card left */
  baoting?: boolean;
  /** Set when the play was refused, with the reason in `str`. */
  errcode?: string;
  str?: string;
  /** the next player may be offered buttons */
  show_btn?: boolean;
  /** seconds for the next player */
  left_time?: number;
}

export const LAST_PLAY = 60_000;

/** How a round went for one player. */
export interface PdkPlayerResult {
  index: number;
  /** won or lost in this round */
  score: number;
  total_score: number;
  /** bombs that nobody has beaten */
  zhai: number;
  /** shut out: the player never played */
  is_chuntian: boolean;
  /** pays for everybody, for having let the next player go out */
  is_baopei: boolean;
  /** cards left */
  hands: readonly number[];
}

/** How the match went for one player. */
export interface PdkMatchResult {
  index: number;
  total_score: number;
  total_zhai: number;
  /** round by round */
  scoreSet: readonly number[];
}

export interface PdkResult {
  /** nobody when the match has been dismissed */
  players: readonly PdkPlayerResult[];
  /** cards that nobody got */
  rest_cards?: readonly number[];
  /** only when the match is over */
  results?: readonly PdkMatchResult[];
}

/** `index` of the message about bets, when it isn't a player's. */
export const Bets = { BEGIN: -1, OVER: -2 } as const;

/** Players raise the stakes before they play: each chooses a multiplier, and the highest holds for all. */
export interface PdkBet extends Partial<PdkDeal> {
  /** whose bet it is, or one of {@link Bets} */
  index: number;
  /** seconds to choose */
  timer?: number;
  bet?: number;
  /** the highest so far */
  bet_max?: number;
}

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.S2C_PDK_TABLE_USER_INFO]: SeatRecord;
    [NetId.S2C_PDK_GAME_START]: PdkDeal;
    /** No cards are a pass. */
    [NetId.C2S_PDK_OUT_CARD]: { card_data: readonly number[] };
    [NetId.S2C_PDK_OUT_CARD]: PdkPlay;
    [NetId.S2C_PDK_RESULT]: PdkResult;
    /** A bomb that nobody has beaten is paid at once. */
    [NetId.S2C_PDK_BOMB_SCORE]: { chiars_score: readonly { index: number; add_score: number }[] };
    [NetId.C2S_PDK_BET]: { bet: number };
    [NetId.S2C_PDK_BET]: PdkBet;
  }
}
