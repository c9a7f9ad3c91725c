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
import type { IdOf } from "#protocol/bodies";
import { type MessageId, NetId } from "#protocol/const";
import { NOBODY, type Said, BBTZGameTablestatus as Status } from "./rules/opening";

export const bbtzMessages = {
  play: NetId.C2S_TIANZHA_OUT_CARD,
  played: NetId.S2C_TIANZHA_OUT_CARD,
  turn: NetId.S2C_TIANZHA_OUT_CARD_NOTIFY,
  points: NetId.S2C_TIANZHA_TABLE_SCORE,
  trick: NetId.S2C_TIANZHA_OUT_CARD_ROUND_END,
  place: NetId.S2C_TIANZHA_OUT_CARD_RANK,
} as const satisfies TrickMessages;

/** The ids with which a question is asked and answered, and its answers are told. */
interface QuestionMessages {
  ask: IdOf<BbtzQuestion>;
  answer: MessageId;
  told: IdOf<BbtzAnswer>;
}

const ask = NetId.S2C_TIANZHA_NOTIFY_STATE_CHANGE;
const shoot: QuestionMessages = {
  ask,
  answer: NetId.C2S_TIANZHA_CAL_BANKER,
  told: NetId.S2C_TIANZHA_CAL_BANKER,
};

/** By the `status` of the question. */
export const questionMessages: Readonly<Record<number, QuestionMessages>> = {
  [Status.HAMMER]: {
    ask: NetId.S2C_TIANZHA_NOTIFY_CHUI_BEGIN,
    answer: NetId.C2S_TIANZHA_NOTIFY_CHUI,
    told: NetId.S2C_TIANZHA_NOTIFY_CHUI,
  },
  [Status.KING_SHOOT]: shoot,
  [Status.BACK_SHOOT]: shoot,
  [Status.DOU_DAO]: {
    ask,
    answer: NetId.C2S_TIANZHA_NOTIFY_DOU_DAO,
    told: NetId.S2C_TIANZHA_NOTIFY_DOU_DAO,
  },
  [Status.LEI_DAO]: {
    ask,
    answer: NetId.C2S_TIANZHA_NOTIFY_LEI_DAO,
    told: NetId.S2C_TIANZHA_NOTIFY_LEI_DAO,
  },
};

/** Seats of the rules count from 0, chairs from 1; nobody is -1 for both. */
export const chairOf = (seat: number): number => (seat < 0 ? NOBODY : seat + 1);
export const seatOn = (chair: number): number => (chair > 0 ? chair - 1 : NOBODY);

/** Somebody is asked before the first card. Chairs are -1 as long as nobody has the joker, or banks. */
export interface BbtzQuestion {
  status: number;
  opt_time: number;
  bigKingIndex: number;
  bankerIndex: number;
}

/** Somebody has answered, in the field of the question. */
export interface BbtzAnswer extends Partial<Said> {
  index: number;
  status: number;
}

export interface BbtzDeal {
  cur_ju: number;
  cards: readonly number[];
}

/** What both sides have taken, and the cards that brought it. */
export interface BbtzPoints {
  banker_score: number;
  banker_score_cards: readonly number[];
  xian_score: number;
  xian_score_cards: readonly number[];
}

export interface BbtzRoomRecord extends TrickRoomRecord, Partial<BbtzPoints> {
  bigKingIndex?: number;
  bankerIndex?: number;
  /** the joker has been played */
  isOutKing?: boolean;
}
export interface BbtzSeatRecord extends TrickSeatRecord, Partial<Said> {}

/** 捡分 from tricks, 朝分 from the hands that were left, and both together. */
export interface BbtzSide {
  zhuaScore: number;
  chaoScore: number;
  score: number;
}

/** How a round has ended; lists go by chair. Nobody has points when the round ended with a surrender. */
export interface BbtzResult {
  player_info: readonly (Said & {
    index: number;
    round_score: number;
    total_score: number;
    /** the hand that was dealt */
    handCards: readonly number[];
  })[];
  user_leftCards: readonly (readonly number[])[];
  bankerIndex: number;
  bigKingIndex: number;
  banker_info?: BbtzSide;
  xian_info?: BbtzSide;
  /** the match's result follows */
  is_game_over: boolean;
  /** seconds until the next round begins without those who still read; 0 after the last one */
  opt_time: number;
}

export interface BbtzMatch {
  player_info: readonly { index: number; total_score: number; ju_score_list: readonly number[] }[];
  /** somebody has played a round */
  daLeYiJu: boolean;
}

declare module "#protocol/bodies" {
  interface Bodies {
    [NetId.S2C_TIANZHA_NOTIFY_CHUI_BEGIN]: BbtzQuestion;
    [NetId.S2C_TIANZHA_NOTIFY_STATE_CHANGE]: BbtzQuestion;
    [NetId.S2C_TIANZHA_NOTIFY_CHUI]: BbtzAnswer;
    [NetId.S2C_TIANZHA_CAL_BANKER]: BbtzAnswer;
    [NetId.S2C_TIANZHA_NOTIFY_DOU_DAO]: BbtzAnswer;
    [NetId.S2C_TIANZHA_NOTIFY_LEI_DAO]: BbtzAnswer;
    [NetId.S2C_TIANZHA_GAME_START]: BbtzDeal;
    [NetId.C2S_TIANZHA_OUT_CARD]: { cards: readonly number[] };
    [NetId.S2C_TIANZHA_OUT_CARD]: PlayReport & { score_card_list?: readonly number[] };
    [NetId.S2C_TIANZHA_OUT_CARD_NOTIFY]: TurnNotice & { heiTaoSanIndex?: number };
    [NetId.S2C_TIANZHA_TABLE_SCORE]: TablePoints;
    [NetId.S2C_TIANZHA_OUT_CARD_ROUND_END]: TrickReport & BbtzPoints;
    [NetId.S2C_TIANZHA_OUT_CARD_RANK]: PlaceReport;
    [NetId.S2C_TIANZHA_GAME_ROUND_END]: BbtzResult;
    [NetId.S2C_TIANZHA_GAME_TOTAL_END]: BbtzMatch;
  }
}
