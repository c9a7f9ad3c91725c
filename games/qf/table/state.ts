import { turnOf } from "#client/table/clocks";
import { Status } from "#games/shared/poker/messages";
import { afterDeal, afterResult, type Phase } from "#games/shared/poker/table/shedding-state";
import {
  clearedTricks,
  emptyTrickSeat,
  readTricks,
  type TrickState,
} from "#games/shared/poker/table/trick-state";
import type { RoomReply } from "#protocol/bodies/rooms";
import type {
  QfBottom,
  QfCutNotice,
  QfDeal,
  QfResult,
  QfRoomRecord,
  QfScore,
  QfSeatRecord,
} from "../messages";

/** All that the player knows of a round. It begins with the cut, and the card that lay there flies to who gets it. */
export interface QfState extends TrickState {
  phase: Phase | "cutting" | "cut";
  /** whoever cuts the deck; 0 when it's done */
  cutter: number;
  /** how many cards lie at the bottom, and which, when the round is over */
  bottom: number;
  turned: readonly number[];
  scores: readonly QfScore[];
}

/** The round as the room's record tells it. */
export function readRoom(reply: RoomReply<QfRoomRecord, QfSeatRecord>): QfState {
  const { status, qiepai_index, opt_time = 0, paiDunLeftCardsCount = 0, group_score = [] } = reply.roomInfo;
  const state = {
    ...readTricks(reply),
    room: {},
    cutter: 0,
    turned: [],
    bottom: paiDunLeftCardsCount,
    scores: group_score,
  };
  const isCut = status === Status.BEFORE_DEAL && qiepai_index !== undefined;
  return isCut ? { ...state, ...cutting({ qiepai_index, opt_time }) } : state;
}

const cutting = ({ qiepai_index, opt_time }: Omit<QfCutNotice, "cur_ju">) => ({
  phase: "cutting" as const,
  cutter: qiepai_index,
  turn: turnOf([qiepai_index], opt_time),
});

/** Nothing is left of the last round but what the match has brought. */
export const clear = (state: QfState) => ({
  ...clearedTricks(state),
  cutter: 0,
  bottom: 0,
  turned: [],
  scores: state.scores.map((score) => ({ ...score, round: 0, roundXi: 0 })),
});

export const afterCutNotice = (state: QfState, notice: QfCutNotice) => ({
  ...clear(state),
  ...cutting(notice),
});

export const dealt = (state: QfState, { cards, host_id, paiDunLeftCardsCount }: QfDeal): QfState => ({
  ...state,
  ...afterDeal(state, emptyTrickSeat, cards),
  cutter: 0,
  banker: host_id,
  bottom: paiDunLeftCardsCount,
});

/** What a bomb is worth to its player. */
export const withXi = ({ scores }: QfState, roundXi: readonly number[] = []) => ({
  scores: scores.map((score, i) => {
    const made = roundXi[i] ?? score.roundXi;
    return { ...score, roundXi: made, totalXi: score.totalXi + made - score.roundXi };
  }),
});

/** The bottom cards are turned up. Who was out first gets their points, and those in the last hand. */
export const afterBottom = ({ scores }: QfState, { diCards, diCardScore, shangYouIndex }: QfBottom) => ({
  turned: diCards,
  bottom: 0,
  scores: scores.map((score, i) =>
    i + 1 === shangYouIndex ? { ...score, round: score.round + diCardScore } : score,
  ),
});

export function settled(state: QfState, { player_info, group_score, user_leftCards }: QfResult) {
  const over = afterResult(state, user_leftCards);
  return {
    ...over,
    seats: over.seats.map((seat, i) => ({ ...seat, place: player_info[i]!.rank })),
    scores: group_score.map((score) => ({
      round: score.round_score + score.ex_score,
      total: score.total_score,
      roundXi: score.round_xi_score,
      totalXi: score.total_xi_score,
    })),
  };
}
