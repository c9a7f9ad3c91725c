import { afterDeal, afterResult } from "#games/shared/poker/table/shedding-state";
import {
  clearedTricks,
  emptyTrickSeat,
  readTricks,
  type TrickState,
} from "#games/shared/poker/table/trick-state";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { DtzDeal, DtzResult, DtzRoomRecord, DtzScores, DtzSeatRecord } from "../messages";
import type { PlayOptions } from "../rules/plays";
import type { DtzParams } from "../rules/room";

/** What a player has: points of this round and of the match, and what sets have brought. */
export interface DtzScore {
  round: number;
  total: number;
  sets: number;
}

/** All that the player knows of a round. */
export interface DtzState extends TrickState {
  room: PlayOptions;
  /** by chair; partners have the same */
  scores: readonly DtzScore[];
  /** how many cards are not dealt; the result tells which */
  stock: number;
}

/** The round as the room's record tells it. */
export function readRoom(reply: RoomReply<DtzRoomRecord, DtzSeatRecord, DtzParams>): DtzState {
  const { params, total_scores = [], paiDunLeftCardsCount = 0, ...room } = reply.roomInfo;
  const state = readTricks(reply);
  const isRunning = state.phase === "playing";
  return {
    ...state,
    room: params,
    scores: state.seats.map((_, i) => ({
      total: total_scores[i] ?? 0,
      ...(isRunning ? taken(room, i) : { round: 0, sets: 0 }),
    })),
    stock: isRunning ? paiDunLeftCardsCount : 0,
  };
}

const taken = ({ group_score, totalXiFen, totalTongZiFen }: Partial<DtzScores>, i: number) => ({
  round: group_score?.[i]?.round ?? 0,
  sets: (totalXiFen?.[i] ?? 0) + (totalTongZiFen?.[i] ?? 0),
});

/** Nothing is left of the last round but what the match has brought. */
export const clear = (state: DtzState) => ({
  ...clearedTricks(state),
  stock: 0,
  scores: state.scores.map((score) => ({ ...score, round: 0, sets: 0 })),
});

export const dealt = (state: DtzState, { cards, host_id, paiDunLeftCardsCount }: DtzDeal): DtzState => ({
  ...state,
  ...clear(state),
  ...afterDeal(state, emptyTrickSeat, cards),
  banker: host_id,
  stock: paiDunLeftCardsCount,
});

/** Somebody has taken a trick. */
export const withScores = ({ scores }: DtzState, report: DtzScores) => ({
  scores: scores.map((score, i) => ({ ...score, ...taken(report, i) })),
});

export function settled(state: DtzState, { player_info, group_score, ...result }: DtzResult) {
  const over = afterResult(state, result.user_leftCards);
  return {
    ...over,
    stock: 0,
    seats: over.seats.map((seat, i) => ({ ...seat, place: player_info[i]!.rank })),
    scores: group_score.map(({ preScore }, i) => ({
      round: preScore,
      total: player_info[i]!.total_score,
      sets: result.tongZiFen[i]! + result.xiZiFen[i]!,
    })),
  };
}
