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
import { NetId } from "#protocol/const";
import type { QFPlayDescriptor } from "./rules/plays";

export const qfMessages = {
  play: NetId.C2S_YJ_QIANFEN_OUT_CARD,
  played: NetId.S2C_YJ_QIANFEN_OUT_CARD,
  turn: NetId.S2C_YJ_QIANFEN_OUT_CARD_NOTIFY,
  points: NetId.S2C_YJ_QIANFEN_TABLE_SCORE,
  trick: NetId.S2C_YJ_QIANFEN_OUT_CARD_ROUND_END,
  place: NetId.S2C_YJ_QIANFEN_OUT_CARD_RANK,
} as const satisfies TrickMessages;

/** What a player has: in this round and in the match, points from cards and places, and 喜分 from large bombs. */
export interface QfScore {
  round: number;
  total: number;
  roundXi: number;
  totalXi: number;
}

export interface QfRoomRecord extends TrickRoomRecord {
  /** While the deck is being cut: who does it. */
  qiepai_index?: number;
  group_score?: readonly QfScore[];
  /** how many cards lie at the bottom */
  paiDunLeftCardsCount?: number;
}
export type QfSeatRecord = TrickSeatRecord;

/** Somebody is to cut the deck. */
export interface QfCutNotice {
  cur_ju: number;
  qiepai_index: number;
  opt_time: number;
}

/** The deck is cut: the card that lay there goes to who leads. */
export interface QfCut {
  qie_count: number;
  qie_card: number;
  outcard_index: number;
}

export interface QfDeal {
  cards: readonly number[];
  host_id: number;
  cur_ju: number;
  paiDunLeftCardsCount: number;
}

/** The bottom cards, and who gets their points. */
export interface QfBottom {
  diCards: readonly number[];
  diCardScore: number;
  shangYouIndex: number;
}

/** How a round has ended; all lists by chair. */
export interface QfResult {
  /** `total_score`: the points of the match, or the gold */
  player_info: readonly { rank: number; total_score: number }[];
  /** `ex_score`: for the place */
  group_score: readonly {
    round_score: number;
    ex_score: number;
    total_score: number;
    round_xi_score: number;
    total_xi_score: number;
  }[];
  user_leftCards: readonly (readonly number[])[];
  /** won or lost, in a gold room */
  goldScore?: readonly number[];
  /** the match's result follows */
  is_last: boolean;
}

/** How the match has ended, column by column. */
export interface QfMatch {
  /** somebody has played a round */
  daLeYiJu: boolean;
  jifen: readonly number[];
  jiangfen: readonly number[];
  zongJiFen: readonly number[];
  /** rounded to hundreds */
  realScore: readonly number[];
  totalXiFen: readonly number[];
  score: readonly number[];
}

/** `roundXiFen` by chair: what the bombs of this round count so far. */
export interface QfPlayReport extends PlayReport {
  roundXiFen?: readonly number[];
  roundCardLogicType?: QFPlayDescriptor;
}

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.S2C_YJ_QIANFEN_QIEPAI_NOTIFY]: QfCutNotice;
    [NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE]: { qie_count: number };
    [NetId.S2C_YJ_QIANFEN_QIEPAI_OVER]: QfCut;
    [NetId.S2C_YJ_QIANFEN_GAME_START]: QfDeal;
    [NetId.C2S_YJ_QIANFEN_OUT_CARD]: { cards: readonly number[] };
    [NetId.S2C_YJ_QIANFEN_OUT_CARD]: QfPlayReport;
    [NetId.S2C_YJ_QIANFEN_OUT_CARD_NOTIFY]: TurnNotice;
    [NetId.S2C_YJ_QIANFEN_TABLE_SCORE]: TablePoints;
    [NetId.S2C_YJ_QIANFEN_OUT_CARD_ROUND_END]: TrickReport & { group_score: readonly QfScore[] };
    [NetId.S2C_YJ_QIANFEN_OUT_CARD_RANK]: PlaceReport;
    [NetId.S2C_YJ_QIANFEN_GAME_ROUND_END_DI_CARDS]: QfBottom;
    [NetId.S2C_YJ_QIANFEN_GAME_ROUND_END]: QfResult;
    [NetId.S2C_YJ_QIANFEN_GAME_TOTAL_END]: QfMatch;
  }
}
