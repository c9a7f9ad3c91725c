import type {
  PlaceReport,
  TrickMessages,
  TrickReport,
  TrickRoomRecord,
  TrickSeatRecord,
} from "#games/shared/poker/messages";
import type { TeamMessages, TeamRecord, TeamsSettled } from "#games/shared/poker/teams";
import { NetId } from "#protocol/const";
import type { CardLayerData } from "./rules/groups";

export const thlMessages = {
  play: NetId.C2S_TONGHUALE_OUT_CARD,
  played: NetId.S2C_TONGHUALE_OUT_CARD,
  trick: NetId.S2C_TONGHUALE_OUT_CARD_ROUND_END,
  place: NetId.S2C_TONGHUALE_OUT_CARD_RANK,
} as const satisfies TrickMessages;

export const thlTeams: TeamMessages = {
  choose: NetId.C2S_TONGHUALE_SELECT_GROUP,
  chosen: NetId.S2C_TONGHUALE_SELECT_GROUP,
  ask: NetId.C2S_TONGHUALE_ASK_GROUP_RESULT,
  asked: NetId.S2C_TONGHUALE_ASK_GROUP_RESULT,
  settled: NetId.S2C_TONGHUALE_SELECT_GROUP_RESULT,
};

/** What a player has in this round: points from tricks, and 喜分. */
export interface ThlScore {
  zhua_score: number;
  xi_score: number;
}

/** What has been played since the last trick, and what everybody has; by chair. */
export interface ThlScores {
  all_scores: readonly ThlScore[];
}

/** The others vote: the chair that asks to end the round, and who has agreed. */
export interface ThlVote {
  index: number;
  agree_indexs: readonly number[];
  remain_time: number;
}

export interface ThlRoomRecord extends TrickRoomRecord, Partial<ThlScores>, Partial<TeamRecord> {
  surrender?: ThlVote;
}
export interface ThlSeatRecord extends TrickSeatRecord {
  /** 1 when the player may ask for an end of the round now */
  can_surrender?: number;
}

export interface ThlDeal {
  cur_ju: number;
  /** the player's own */
  hand_groups: readonly CardLayerData[];
  all_hand_cards_num: readonly number[];
}

export interface ThlTurn {
  index: number;
  /** the player leads */
  first: boolean;
  /** the group to beat */
  last_out_card?: CardLayerData;
  can_surrender: number;
  wait_time: number;
}

/** Somebody has played a group, or passed without one. */
export interface ThlPlay {
  index: number;
  card_group?: CardLayerData;
  hand_cards_num?: number;
  /** Why the play was refused. Then there is no group. */
  msg?: string;
}

/** How a round has ended for a player. */
export interface ThlPlayerResult extends ThlScore {
  /** won or lost in the round; gold in a gold room */
  round_score: number;
  /** the points of the match, or the gold */
  total_score: number;
  /** out as the first, the second ...; 0 for who still had cards */
  rank: number;
  chen_si_score: number;
  fa_score: number;
  /** what was left */
  cards: readonly number[];
}

/** `type` of a round's result. */
export const RoundEnd = { DECIDED: 1, DRAWN: 2 } as const;

export interface ThlResult {
  type: number;
  /** by chair */
  chair_infos: readonly ThlPlayerResult[];
  cur_ju: number;
  room_id: number;
  /** the match's result follows */
  is_last: boolean;
}

/** What a player has done in a match. */
export interface ThlRecord {
  first_rank_times: number;
  last_rank_times: number;
  total_xi_score: number;
  /** how many cards the largest tong hua had */
  max_tong_hua: number;
  /** what the best round has brought */
  max_round_score: number;
}

export interface ThlMatch {
  room_id: number;
  chair_infos: readonly (ThlRecord & { total_score: number })[];
}

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.C2S_TONGHUALE_SELECT_GROUP]: { selectIndex: number };
    [NetId.S2C_TONGHUALE_SELECT_GROUP]: TeamRecord;
    [NetId.S2C_TONGHUALE_ASK_GROUP_RESULT]: TeamRecord;
    [NetId.S2C_TONGHUALE_SELECT_GROUP_RESULT]: TeamsSettled;
    [NetId.S2C_TONGHUALE_DEAL]: ThlDeal;
    [NetId.C2S_TONGHUALE_OUT_CARD]: { group_id?: number };
    [NetId.S2C_TONGHUALE_OUT_CARD]: ThlPlay;
    [NetId.S2C_TONGHUALE_OUT_CARD_NOTIFY]: ThlTurn;
    [NetId.S2C_TONGHUALE_TABLE_SCORE]: ThlScores & { round_zhua_score: number };
    [NetId.S2C_TONGHUALE_OUT_CARD_ROUND_END]: TrickReport & ThlScores;
    [NetId.S2C_TONGHUALE_OUT_CARD_RANK]: PlaceReport;
    [NetId.S2C_TONGHUALE_GAME_ROUND_END]: ThlResult;
    [NetId.S2C_TONGHUALE_GAME_TOTAL_END]: ThlMatch;
    [NetId.S2C_TONGHUALE_SURRENDER_START]: { msg: string };
    [NetId.C2S_TONGHUALE_SURRENDER]: { is_agree: boolean };
    [NetId.S2C_TONGHUALE_SURRENDER]: { msg: string };
    [NetId.S2C_TONGHUALE_SURRENDER_NOTIFY]: ThlVote | { index?: undefined; is_success: boolean };
  }
}
