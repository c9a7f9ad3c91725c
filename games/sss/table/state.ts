import { nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import type { RoundRow } from "#client/table/results/result";
import type { SSSArranged, SSSComparison, SSSDeal, SSSLaid, SSSRoomReply } from "../messages";
import { kindNames } from "../rules/kinds";
import { playbackOf, type Sums } from "../rules/playback";
import { roomOf, type SSSRoom } from "../rules/room";

/** What everybody sees of a player in a round. */
export interface SSSSeat {
  /** Whoever comes in the middle of a round has no cards in it. */
  hasCards: boolean;
  isDone: boolean;
  /** The rows, as soon as the player may know them. */
  rows: SSSArranged | null;
  /** rounds won on the way to the pool */
  wins: number;
}

/** All that the player knows of a round. Chairs count from 1. */
export interface SSSState {
  room: SSSRoom;
  phase: "waiting" | "arranging" | "comparing";
  /** the player's own chair */
  own: number;
  /** by chair, the first one's first */
  seats: readonly SSSSeat[];
  /** the player's cards, and arrangements that the server recommends */
  hand: readonly number[];
  offers: readonly SSSArranged[];
  /** what the last comparison has brought to the player */
  sums: Sums | null;
  result: readonly RoundRow[];
  /** who still arranges, and how long */
  turn: Turn;
  /** when a match by the clock is over: never, before it begins */
  match: Turn;
}

const PHASES: Readonly<Record<number, SSSState["phase"]>> = { 3: "arranging", 4: "comparing" };
const noSeat = { hasCards: false, isDone: false, rows: null, wins: 0 } satisfies SSSSeat;

/** Whoever has cards and hasn't arranged them yet. */
const thinking = (seats: readonly SSSSeat[]): number[] =>
  seats.flatMap(({ hasCards, isDone }, i) => (hasCards && !isDone ? [i + 1] : []));

const clockOf = (seconds: number | undefined): Turn =>
  seconds === undefined ? nobodysTurn : turnOf([], seconds, Math.max(1, seconds));

/** The time runs from the first deal on. */
const standingClock = (seconds = 0): Turn => ({
  ...nobodysTurn,
  seconds,
  ends: Number.POSITIVE_INFINITY,
});

/** The round as the room's record tells it. */
export function readRoom(reply: SSSRoomReply): SSSState {
  const { roomInfo, selfInfo, othersInfo } = reply;
  const records = [selfInfo, ...othersInfo];
  const seats = Array.from({ length: roomInfo.count_limit }, (_, i): SSSSeat => {
    const record = records.find(({ index }) => index === i + 1);
    if (!record) return noSeat;
    const { mvp_count, hasCards = false, isLiPaied = false, out_cards_group = null } = record;
    return { hasCards, isDone: isLiPaied, rows: out_cards_group, wins: mvp_count };
  });
  const phase = PHASES[roomInfo.status] ?? "waiting";
  const { handcards = [], hand_groups = [] } = selfInfo;
  const state: SSSState = {
    room: roomOf(roomInfo.params),
    phase,
    own: selfInfo.index,
    seats,
    sums: null,
    result: [],
    hand: handcards,
    offers: hand_groups,
    turn: phase === "arranging" ? turnOf(thinking(seats), roomInfo.opt_time) : nobodysTurn,
    match: roomInfo.cur_ju ? clockOf(roomInfo.game_time) : standingClock(roomInfo.game_time),
  };
  return roomInfo.comparison ? { ...afterComparison(state, roomInfo.comparison), phase } : state;
}

/** The cards are dealt to everybody on these chairs. */
export function afterDeal(state: SSSState, deal: SSSDeal, chairs: readonly number[]): SSSState {
  const seats = state.seats.map(
    ({ wins }, i): SSSSeat => ({ ...noSeat, hasCards: chairs.includes(i + 1), wins }),
  );
  return {
    ...state,
    phase: "arranging",
    seats,
    sums: null,
    result: [],
    hand: deal.handcards,
    offers: deal.hand_groups,
    turn: turnOf(thinking(seats), deal.opt_time),
    match: clockOf(deal.game_time),
  };
}

/** Somebody has arranged. */
export function afterLaid(state: SSSState, { index, group }: SSSLaid): SSSState {
  const seats = state.seats.map(
    (seat, i): SSSSeat => (i + 1 === index ? { ...seat, isDone: true, rows: group ?? null } : seat),
  );
  return { ...state, seats, turn: { ...state.turn, chairs: thinking(seats) } };
}

/** All hands lie open. */
export function afterComparison(state: SSSState, message: SSSComparison): SSSState {
  const { compare_data, user_score, mvp_counts } = message;
  const seats = compare_data.map((hand, i) => ({
    hasCards: hand !== null,
    isDone: true,
    rows: hand?.group ?? null,
    wins: mvp_counts[i] ?? 0,
  }));
  const { sums } = playbackOf(message, state.own).at(-1)!;
  const result = compare_data.flatMap((hand, i) => {
    if (!hand) return [];
    const remark = kindNames(hand.group).join(" ");
    return [{ chair: i + 1, gain: hand.zong_score, total: user_score[i]!, remark }];
  });
  return { ...state, phase: "comparing", seats, sums, result, hand: [], offers: [], turn: nobodysTurn };
}

/** The round is over, and the next one begins after so many seconds, if ever; what everybody had stays on the table until the next deal. */
export const afterEnd = (state: SSSState, seconds: number): SSSState => ({
  ...state,
  phase: "waiting",
  turn: seconds ? turnOf([state.own], seconds) : nobodysTurn,
});
