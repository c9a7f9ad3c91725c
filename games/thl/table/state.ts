import { turnOf } from "#client/table/clocks";
import { afterDeal, afterResult, type Phase } from "#games/shared/poker/table/shedding-state";
import {
  clearedTricks,
  emptyTrickSeat,
  noPoints,
  readTricks,
  type TrickState,
} from "#games/shared/poker/table/trick-state";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { ThlDeal, ThlResult, ThlRoomRecord, ThlScore, ThlSeatRecord, ThlVote } from "../messages";
import type { THLOptions, ThlParams } from "../rules/room";

/** All that the player knows of a round. */
export interface ThlState extends TrickState {
  phase: Phase | "voting";
  room: Pick<THLOptions, "ji_fu_pai">;
  /** by chair */
  scores: readonly ThlScore[];
  /** whoever is to play may ask the others to end the round */
  maySurrender: boolean;
  /** Somebody has done so: who, and who agrees. */
  vote: Pick<ThlVote, "index" | "agree_indexs"> | null;
}

const nothing: ThlScore = { zhua_score: 0, xi_score: 0 };

/** The round as the room's record tells it. */
export function readRoom(reply: RoomReply<ThlRoomRecord, ThlSeatRecord, ThlParams>): ThlState {
  const { params, all_scores = [], surrender } = reply.roomInfo;
  const tricks = readTricks(reply);
  const isRunning = tricks.phase === "playing";
  const state = {
    // Nobody is the banker here.
    ...tricks,
    banker: 0,
    room: params,
    scores: tricks.seats.map((_, i) => (isRunning && all_scores[i]) || nothing),
    maySurrender: reply.selfInfo.can_surrender === 1,
    vote: null,
  };
  return surrender ? { ...state, ...afterVote(state, surrender) } : state;
}

/** Nothing is left of the last round. */
export const clear = (state: ThlState) => ({
  ...clearedTricks(state),
  maySurrender: false,
  vote: null,
  scores: state.scores.map(() => nothing),
});

export function dealt(state: ThlState, { hand_groups, all_hand_cards_num }: ThlDeal): ThlState {
  const cards = hand_groups.flatMap((group) => group.cards);
  return { ...state, ...clear(state), ...afterDeal(state, emptyTrickSeat, cards, all_hand_cards_num) };
}

/** What lies in the trick. Which cards bring it, nobody counts here. */
export const pointsOf = (score: number) => ({ ...noPoints, score });

/** Somebody asks for the end of the round, or agrees to it. All others are asked. */
export const afterVote = (
  { seats }: Pick<ThlState, "seats">,
  { index, agree_indexs, remain_time }: ThlVote,
) => ({
  phase: "voting" as const,
  vote: { index, agree_indexs },
  turn: turnOf(
    seats.flatMap((_, i) => (agree_indexs.includes(i + 1) ? [] : [i + 1])),
    remain_time,
  ),
});

/** Hands are too large to lie on the table; the result tells what was left. */
export function settled(state: ThlState, { chair_infos }: ThlResult) {
  const over = afterResult(state, []);
  return {
    ...over,
    vote: null,
    maySurrender: false,
    seats: over.seats.map((seat, i) => ({ ...seat, place: chair_infos[i]!.rank })),
    scores: chair_infos.map(({ zhua_score, xi_score }) => ({ zhua_score, xi_score })),
  };
}
