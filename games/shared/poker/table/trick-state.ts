import { nobodysTurn, turnOf } from "#client/table/clocks";
import type { RoomReply } from "#protocol/bodies/rooms";
import {
  type PlaceReport,
  Status,
  type TablePoints,
  type TrickRoomRecord,
  type TrickSeatRecord,
  type TurnNotice,
} from "../messages";
import { swept } from "../rules/tricks";
import {
  afterTurn,
  cleared,
  emptySeat,
  type Phase,
  type SheddingSeat,
  type SheddingState,
} from "./shedding-state";

export interface TrickSeat extends SheddingSeat {
  /** out as the first, the second ...; 0 while the player has cards */
  readonly place: number;
}

/** What the player knows of a round in which the tricks bring points. */
export interface TrickState extends SheddingState {
  seats: readonly TrickSeat[];
  /** what lies in the running trick */
  points: TablePoints;
}

export const emptyTrickSeat: TrickSeat = { ...emptySeat, place: 0 };

export const noPoints: TablePoints = {
  score: 0,
  eachFenValue: { cap5FenValue: 0, cap10FenValue: 0, capKFenValue: 0 },
};

/** Nothing is left of the last round. */
export const clearedTricks = (state: Pick<TrickState, "seats" | "own">) => ({
  ...cleared(state, emptyTrickSeat),
  banker: 0,
  points: noPoints,
});

/** The round as the room's record tells it. A game adds its rules, and what comes before the first play. */
export function readTricks(
  { roomInfo, selfInfo, othersInfo }: RoomReply<TrickRoomRecord, TrickSeatRecord>,
  isPlaying = roomInfo.status === Status.PLAYING,
) {
  const { host_id = 0, cur_user = 0, opt_time, out_logs = [], count_limit } = roomInfo;
  const records = [selfInfo, ...othersInfo];
  const state = {
    phase: (isPlaying ? "playing" : "waiting") as Phase,
    own: selfInfo.index,
    seats: Array.from({ length: count_limit }, (_, i): TrickSeat => {
      const {
        hand_cards: hand = [],
        hands_num: left = 0,
        round_rank = -1,
      } = records.find(({ index }) => index === i + 1) ?? {};
      return { hand, left, last: out_logs[i] ?? null, place: Math.max(0, round_rank) };
    }),
    banker: host_id,
    standing: roomInfo.last_out_cards ?? [],
    owner: 0,
    next: cur_user,
    // Who has run out of time still thinks. Who has no choice has no time at all.
    turn: !isPlaying
      ? nobodysTurn
      : opt_time === undefined
        ? turnOf([cur_user], 0)
        : turnOf([cur_user], opt_time, Math.max(1, opt_time)),
    played: [],
    points: roomInfo.table_score ?? noPoints,
  };
  const isNext = !isPlaying && selfInfo.ready > 0;
  return isNext ? { ...state, ...clearedTricks(state) } : state;
}

export const afterNotice = (
  state: TrickState,
  { index: chair, first: leads, opt_time: seconds, last_out_card: standing = [] }: TurnNotice,
) => ({ ...afterTurn(state, { chair, leads, seconds }), standing });

/** Somebody has taken the trick. Its cards are gone; the passes stay until somebody leads. */
export function afterTrick({ seats }: TrickState) {
  const last = swept(seats.map((seat) => seat.last));
  return { seats: seats.map((seat, i) => ({ ...seat, last: last[i]! })), points: noPoints };
}

export const afterPlace = ({ seats }: TrickState, { index, rank: place }: PlaceReport) => ({
  seats: seats.map((seat, i) => (i + 1 === index ? { ...seat, place } : seat)),
});
