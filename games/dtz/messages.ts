import type {
  PlaceReport,
  PlayReport,
  TablePoints,
  TrickMessages,
  TrickReport,
  TrickRoomRecord,
  TrickSeatRecord,
  TurnNotice,
} from "#games/shared/poker/messages";
import type { TeamMessages, TeamRecord, TeamsSettled } from "#games/shared/poker/teams";
import { NetId } from "#protocol/const";
import type { describePlay } from "./rules/plays";

export const dtzMessages = {
  play: NetId.C2S_DATONGZI_OUT_CARD,
  played: NetId.S2C_DATONGZI_OUT_CARD,
  turn: NetId.S2C_DATONGZI_OUT_CARD_NOTIFY,
  points: NetId.S2C_DATONGZI_TABLE_SCORE,
  trick: NetId.S2C_DATONGZI_OUT_CARD_ROUND_END,
  place: NetId.S2C_DATONGZI_OUT_CARD_RANK,
} as const satisfies TrickMessages;

export const dtzTeams: TeamMessages = {
  choose: NetId.C2S_DATONGZI_SELECT_GROUP,
  chosen: NetId.S2C_DATONGZI_SELECT_GROUP,
  ask: NetId.C2S_DATONGZI_ASK_GROUP_RESULT,
  asked: NetId.S2C_DATONGZI_ASK_GROUP_RESULT,
  settled: NetId.S2C_DATONGZI_SELECT_GROUP_RESULT,
};

/** What has been taken in this round. Partners have the same numbers. */
export interface DtzScores {
  /** the points of the tricks */
  group_score: readonly { round: number }[];
  /** what xi and dizha have brought, and what tongzi have */
  totalXiFen: readonly number[];
  totalTongZiFen: readonly number[];
}

export interface DtzRoomRecord extends TrickRoomRecord, Partial<DtzScores>, Partial<TeamRecord> {
  /** of the match, with those of partners added up */
  total_scores?: readonly number[];
  /** how many cards are not dealt */
  paiDunLeftCardsCount?: number;
}
export type DtzSeatRecord = TrickSeatRecord;

export interface DtzDeal {
  cards: readonly number[];
  host_id: number;
  cur_ju: number;
  paiDunLeftCardsCount: number;
}

/** How a round has ended for a player. */
export interface DtzPlayerResult {
  rank: number;
  /** the fives, tens and kings in the tricks that they have taken */
  cap5FenCount: number;
  cap10FenCount: number;
  capKFenCount: number;
  /** for the place */
  ex_score: number;
  /** won or lost in the round; gold in a gold room */
  round_score: number;
  /** the points of the match, or the gold */
  total_score: number;
  leftCards: readonly number[];
}

/** How a round has ended; all lists by chair. Partners have the same points, and each their own cards. */
export interface DtzResult {
  player_info: readonly DtzPlayerResult[];
  /** points from cards, for places, and all together */
  group_score: readonly { cap_score: number; ex_score: number; preScore: number }[];
  tongzicount_group_round: readonly (readonly number[])[];
  xizicount_group_round: readonly (readonly number[])[];
  tongZiFen: readonly number[];
  xiZiFen: readonly number[];
  /** the part of them that comes from jokers */
  wangXiFen: readonly number[];
  user_leftCards: readonly (readonly number[])[];
  /** the cards that were not dealt */
  paiDunLeftCards: readonly number[];
  /** the match's result follows */
  is_last: boolean;
}

/** How the match has ended, by chair. Partners have the same. */
export interface DtzMatch {
  /** somebody has played a round */
  daLeYiJu: boolean;
  tongzicount_group_total: readonly (readonly number[])[];
  xizicount_group_total: readonly (readonly number[])[];
  /** from sets, from cards, and all together with places and the reward */
  otherFen: readonly number[];
  paiMianFen: readonly number[];
  zongFen: readonly number[];
  shengFuFen: readonly number[];
  /** what the winner of the match gets on top, and who that is: the first chair of the side; 0 for nobody */
  jiangLiFen: number;
  winJiangLiFenGroupIndex: number;
}

export interface DtzPlayReport extends PlayReport {
  roundCardLogicType?: ReturnType<typeof describePlay>;
}

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.C2S_DATONGZI_SELECT_GROUP]: { selectIndex: number };
    [NetId.S2C_DATONGZI_SELECT_GROUP]: TeamRecord;
    [NetId.S2C_DATONGZI_ASK_GROUP_RESULT]: TeamRecord;
    [NetId.S2C_DATONGZI_SELECT_GROUP_RESULT]: TeamsSettled;
    [NetId.S2C_DATONGZI_GAME_START]: DtzDeal;
    [NetId.C2S_DATONGZI_OUT_CARD]: { cards: readonly number[] };
    [NetId.S2C_DATONGZI_OUT_CARD]: DtzPlayReport;
    [NetId.S2C_DATONGZI_OUT_CARD_NOTIFY]: TurnNotice;
    [NetId.S2C_DATONGZI_TABLE_SCORE]: TablePoints;
    [NetId.S2C_DATONGZI_OUT_CARD_ROUND_END]: TrickReport & DtzScores;
    [NetId.S2C_DATONGZI_OUT_CARD_RANK]: PlaceReport;
    [NetId.S2C_DATONGZI_GAME_ROUND_END]: DtzResult;
    [NetId.S2C_DATONGZI_GAME_TOTAL_END]: DtzMatch;
  }
}
