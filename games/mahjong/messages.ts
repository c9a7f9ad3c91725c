import type { RoomParams, RoomReply, SeatRecord } from "#protocol/bodies/rooms";
import type { NetId } from "#protocol/const";
import type { Weave } from "./rules/melds";
import type { MahjongParams } from "./rules/params";
import type { Offer } from "./rules/seat";
import type { TingData } from "./rules/waits";

/** What lies before a player. */
export interface MjCards {
  /** the chair */
  id: number;
  /** the concealed tiles; for everybody else 255 for each */
  cards: readonly number[];
  out_cards: readonly number[];
  weaves: readonly Weave[];
  /** points of the match so far, or the gold; some tables read them under the second name */
  score: number;
  score_f: number;
}

/** What a player may do beside discarding. No `actions`: nothing. */
export interface MjNotify {
  /** seconds */
  wait_time: number;
  actions: readonly Offer[];
  /** the answer repeats it */
  action_flag: number;
  /** 1: the player must take one of them */
  no_pass?: number;
  /** tiles that an opened gang has turned up */
  kgCards?: readonly number[];
}

/** An answer to an {@link MjNotify}: one of its actions, or `WIK_NULL` to pass. */
export interface MjAnswer {
  action: number;
  relevant_card: number;
  action_flag: number;
}

/** The tile that counts as any other in this round, and a second one. */
export interface MjWildcards {
  freedom_lai_zi?: number;
  fj?: number;
}

export interface MjDeal extends MjWildcards {
  /** the banker, who plays first */
  host_id: number;
  cur_id: number;
  cur_ju: number;
  /** tiles left in the wall */
  nof_left: number;
  /** the banker's last tile is the fourteenth */
  selfCards: MjCards;
  othersCards: readonly MjCards[];
  notify: MjNotify;
  roll_dice?: readonly number[];
}

/** Somebody's turn to discard. */
export interface MjTurn {
  id: number;
  wait_time: number;
  /** own tiles that may not go now */
  lock_cards: readonly number[];
  TingDatas: readonly TingData[];
}

export interface MjDiscard {
  relevant_card: number;
  out_card_player: number;
  /** what the receiver may do with it */
  notify: MjNotify;
  out_card_plyer_cards: MjCards;
}

export interface MjDraw {
  id: number;
  /** 255 for everybody else */
  card: number;
  nof_left: number;
  notify: MjNotify;
}

/** Somebody has done something with tiles. */
export interface MjOperation {
  id: number;
  /** `MahjongOperationType` */
  action: number;
  relevant_card: number;
  operate_player_cards: MjCards;
  /** whose discard it was */
  relevant_player_cards?: MjCards;
  notify?: MjNotify;
  TingDatas?: readonly TingData[];
  /** tiles that are shown for a hand that scores without winning */
  huCards?: readonly number[];
}

/** A gang was opened (开杠): the dice, and the tiles that are turned up. */
export interface MjOpenedGang {
  id: number;
  nof_left: number;
  kgCards: readonly number[];
  roll_numbers: readonly number[];
}

/** How a round went for one player. */
export interface MjPlayerResult {
  id: number;
  /** what the player has won with (`MahjongHuType`) */
  typ: readonly number[];
  /** won or lost in this round */
  score: number;
  score_f: number;
  total_score: number;
  total_score_f: number;
  /** the winning tile stands last */
  all_cards: MjCards;
  hu_card_count: number;
  /** gangs that the player has made possible, made with a discard, of four own tiles, and by adding one */
  dian_gang_count: number;
  jie_gang_count: number;
  an_gang_count: number;
  peng_gang_count: number;
  /** hands that the player has shown without winning (`MahjongOperationType`) */
  qs_hu_typs?: readonly number[];
  /** JSON text: `score_info` is a text, or in Changsha mahjong and gold rooms an {@link MjScoreInfo} */
  params: string;
}

export interface MjScoreInfo {
  /** what the hand is worth; 0 for who hasn't won */
  score: number;
  hu_type_string: string;
}

export interface MjRoundResult {
  cur_ju: number;
  /** `MahjongHuReason` */
  hu_reason: number;
  players: readonly MjPlayerResult[];
  hu_card: number;
  /** whose tile was won on; 0 for nobody's */
  dian_pao: number;
  /** the birds (鸟) that were turned up; those that hit are negative */
  niao_cards: readonly number[];
  banker_id: number;
  /** 1: the match is over */
  result_stat: number;
}

export interface MjMatchResult {
  stat: readonly MjMatchPlayer[];
  result_stat: number;
}

export interface MjMatchPlayer {
  id: number;
  total_zi_mo_count: number;
  total_dian_pao_count: number;
  total_jie_pao_count: number;
  total_gang_an_count: number;
  total_gang_ming_and_peng_count: number;
  total_score: number;
}

/** What the game adds to the room's record. `play_status` is the phase, and stands after a round until the next one. */
export interface MjRoomRecord {
  count: number;
  mj_type: number;
  play_status: number;
  /** the banker, and whose turn it is; 0 for nobody */
  host_id: number;
  cur_id: number;
  left_card_num: number;
  /** seconds left of the turn */
  left_time?: number;
  /** whose discard was the last one; 0 when it has been claimed */
  out_card_player?: number;
  /**
   * The options, with the wildcards of the round, and where waits are declared, by chair, the place of the discard that
   * went with it.
   */
  params: RoomParams & MahjongParams & MjWildcards & { declared_at?: readonly (number | null)[] };
}

/** What it adds to that of a seat. */
export interface MjSeatRecord {
  score_f: number;
  all_cards: MjCards;
  /** the tiles that lie open for a hand that scores without winning; they are missing in `all_cards` */
  qs_hu_cards: readonly number[];
  qs_hu_typs: readonly number[];
  is_ting: boolean;
}

/** What stands beside both, for the player alone: the offer, help with the discard, and what can be staked. */
export interface MjOwnRecord extends Partial<Pick<MjTurn, "lock_cards" | "TingDatas">> {
  notify?: MjNotify;
  /** 1 while the player is asked for a stake, one of `optlist` */
  xia_pao_flag: number;
  optlist?: readonly number[];
  /** JSON text of what the players have staked: `id` and `xia_pao` */
  xia_pao_info?: string;
}

/** What a player is told of the room when they come or come back. */
export type MjRoomReply = RoomReply<MjRoomRecord, MjSeatRecord> & MjOwnRecord;

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.S2C_MJ_TABLE_USER_INFO]: SeatRecord;
    [NetId.S2C_MJ_XIA_PAO_NOTIFY]: { optlist: readonly number[] };
    [NetId.C2S_MJ_XIA_PAO]: { opt: number };
    [NetId.S2C_MJ_XIA_PAO]: { id: number; opt: number };
    [NetId.S2C_MJ_GAME_START]: MjDeal;
    [NetId.S2C_MJ_OUT_CARD_NOTIFY]: MjTurn;
    [NetId.C2S_MJ_OUT_CARD]: { relevant_card: number };
    [NetId.S2C_MJ_OUT_CARD]: MjDiscard;
    [NetId.S2C_MJ_DRAW_CARD]: MjDraw;
    [NetId.S2C_MJ_OPERATE_NOTIFY]: MjNotify;
    [NetId.C2S_MJ_OPERATE_REQUEST]: MjAnswer;
    [NetId.S2C_MJ_OPERATE_RESULT]: MjOperation;
    [NetId.S2C_MJ_EXP_OPERATE]: MjOpenedGang;
    /** Who takes the last tile, and which one it is. */
    [NetId.S2C_MJ_HAI_DI_CARD]: { id: number; card: readonly number[] };
    /** 1: others think about showing what they were dealt. */
    [NetId.S2C_MJ_WAIT]: { switch: number };
    [NetId.S2C_MJ_HU]: MjRoundResult;
    [NetId.S2C_MJ_RESULT]: MjMatchResult;
  }
}
