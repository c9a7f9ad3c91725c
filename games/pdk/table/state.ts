import { nobodysTurn, turnOf } from "#client/table/clocks";
import type { OperationName } from "#client/table/operation-name";
import {
  afterDeal,
  afterPlay,
  afterResult,
  cleared,
  emptySeat,
  handOf,
  isBeaten,
  isOwnTurn,
  type Phase,
  rulesTurnOf,
  type SheddingSeat,
  type SheddingState,
} from "#games/shared/poker/table/shedding-state";
import type { RoomReply } from "#protocol/bodies/rooms";
import {
  Bets,
  LAST_PLAY,
  type PdkBet,
  type PdkDeal,
  type PdkPlay,
  type PdkPlayerResult,
  type PdkRoomRecord,
  type PdkSeatRecord,
  Status,
} from "../messages";
import { Kind, rankOf, readLastPlay } from "../rules/plays";
import { type PdkParams, type PdkRoom, roomOf } from "../rules/room";
import { canPlay, isLastCardOpen, offersFor, pdkRules, stoppingOffersFor } from "../rules/turn";

/** What everybody sees of a player in a round. */
export interface PdkSeat extends SheddingSeat {
  /** the multiplier that the player has chosen; 0 for none yet */
  bet: number;
  /** The round is over, and the player never played. */
  isShutOut: boolean;
}

/** All that the player knows of a round. */
export interface PdkState extends SheddingState {
  room: PdkRoom;
  phase: Phase | "betting";
  seats: readonly PdkSeat[];
  /** how many cards nobody got */
  rest: number;
  /** what a point counts in this round: the highest bet so far */
  times: number;
  /** The stake is so high that players may also bet four times. */
  isHigh: boolean;
}

/** Seconds to choose a multiplier and for the first lead, when the server doesn't say. */
const SECONDS = { bet: 10, lead: 15 };

const SEAT: PdkSeat = { ...emptySeat, bet: 0, isShutOut: false };

/** The round as the room's record tells it. */
export function readRoom(reply: RoomReply<PdkRoomRecord, PdkSeatRecord, PdkParams>): PdkState {
  const { roomInfo, selfInfo, othersInfo } = reply;
  const { status, next_index = 0, left_time, host_id = 0, chairs_bet = [], bet_max = 0 } = roomInfo;
  const phase = status === Status.BETTING ? "betting" : status === Status.PLAYING ? "playing" : "waiting";
  const records = [selfInfo, ...othersInfo];
  const seats = Array.from({ length: roomInfo.count_limit }, (_, i): PdkSeat => {
    const {
      hand = [],
      left_num = 0,
      last_out_card = null,
    } = records.find(({ index }) => index === i + 1) ?? {};
    return { ...SEAT, hand, left: left_num, last: last_out_card, bet: chairs_bet[i] ?? 0 };
  });
  const thinking = phase === "betting" ? seats.flatMap(({ bet }, i) => (bet ? [] : [i + 1])) : [next_index];
  // Who has run out of time, and still thinks, has a clock; nobody else does while the server passes.
  const isTimed = left_time !== undefined;
  const state: PdkState = {
    room: roomOf(roomInfo.sub_type, roomInfo.count_limit, roomInfo.params),
    phase,
    seats,
    banker: host_id,
    next: next_index,
    own: selfInfo.index,
    standing: roomInfo.last_out_card ?? [],
    owner: roomInfo.last_user ?? 0,
    turn:
      phase === "waiting"
        ? nobodysTurn
        : turnOf(thinking, left_time ?? 0, isTimed ? Math.max(1, left_time) : 0),
    must: roomInfo.need_out_3,
    played: roomInfo.out_cards ?? [],
    rest: roomInfo.left_num ?? 0,
    times: bet_max,
    isHigh: roomInfo.params.cnf?.params.bet_type === 2,
  };
  return phase === "waiting" && selfInfo.ready > 0 ? { ...state, ...clear(state) } : state;
}

/** The player is ready for the next round: nothing is left of the last one. */
export const clear = (state: PdkState) => ({ ...cleared(state, SEAT), rest: 0, times: 0 });

/** The cards are dealt. The banker leads. */
export function dealt(state: PdkState, deal: PdkDeal): PdkState {
  const { cards, host_id, need_out_3, rest_cards = [], left_time = SECONDS.lead } = deal;
  return {
    ...state,
    ...afterDeal(state, SEAT, cards),
    banker: host_id,
    next: host_id,
    turn: turnOf([host_id], left_time),
    must: need_out_3,
    rest: rest_cards.length,
    times: 0,
  };
}

/** Somebody has played or passed. */
export function afterMove(state: PdkState, play: PdkPlay) {
  const { index: chair, cur_user, out_card_data: cards = [], left_num, left_time = 0 } = play;
  if (left_num === LAST_PLAY) return afterPlay(state, { chair, cards });
  return { ...afterPlay(state, { chair, cards, next: cur_user }), turn: turnOf([cur_user], left_time) };
}

/** The stakes are being raised: it begins, somebody has chosen, or it is over. */
export function afterBet(state: PdkState, message: PdkBet): PdkState {
  const { index, bet = 1, bet_max = 1, host_id = 0, timer = SECONDS.bet } = message;
  if (index === Bets.BEGIN) {
    const begun = dealt(state, message as PdkDeal);
    const everybody = begun.seats.map((_, i) => i + 1);
    return { ...begun, phase: "betting", next: 0, turn: turnOf(everybody, timer) };
  }
  if (index === Bets.OVER) {
    const turn = turnOf([host_id], message.left_time ?? SECONDS.lead);
    return { ...state, phase: "playing", next: host_id, turn, times: bet_max };
  }
  const chairs = state.turn.chairs.filter((chair) => chair !== index);
  return {
    ...state,
    times: bet_max,
    seats: state.seats.map((seat, i) => (i + 1 === index ? { ...seat, bet } : seat)),
    turn: { ...state.turn, chairs },
  };
}

/** The round is over: everybody shows what they still hold. */
export function settled(state: PdkState, players: readonly PdkPlayerResult[]) {
  const resultOf = (chair: number) => players.find(({ index }) => index === chair);
  const over = afterResult(
    state,
    state.seats.map((_, i) => resultOf(i + 1)?.hands ?? []),
  );
  const seats = over.seats.map((seat, i) => ({ ...seat, isShutOut: resultOf(i + 1)?.is_chuntian ?? false }));
  return { ...over, seats };
}

/** 报单: the next player holds one card, and what the player does now can let them go out. */
export function mindsLastCard(state: PdkState): boolean {
  const { seats, own, standing } = state;
  const next = seats[own % seats.length]!;
  const couldLet = isLastCardOpen(seats.length, next.left, standing) && handOf(state).length > 1;
  return isOwnTurn(state) && couldLet && canPlay(rulesTurnOf(state));
}

/** What the hint button offers, one after the other: nothing that the player would have to pay for. */
export const hintsOf = (state: PdkState) =>
  (mindsLastCard(state) ? stoppingOffersFor : offersFor)(rulesTurnOf(state));

/**
 * The ranks of all cards with which the player could beat the standing play; null when that may be any, for triples take
 * others along, and when none can: then the player is free to prepare the next lead.
 */
export function usefulRanks(state: PdkState): ReadonlySet<number> | null {
  const offers = offersFor(rulesTurnOf(state));
  if (!offers.length) return null;
  const target = readLastPlay(state.standing, state.room);
  const takesAlong = !!target && TRIPLES.includes(target.kind) && offers.some(({ kind }) => kind < Kind.BOMB);
  return takesAlong ? null : new Set(offers.flatMap(({ cards }) => cards.map(rankOf)));
}

const TRIPLES: readonly number[] = [
  Kind.THREE,
  Kind.THREE_TAKE_SINGLE,
  Kind.THREE_TAKE_DOUBLE,
  Kind.THREE_LINE,
  Kind.THREE_LINE_TAKE_SINGLE,
  Kind.THREE_LINE_TAKE_DOUBLE,
];

/** What the player can press now. Who must beat and can't has no choice: the server passes. */
export function movesOf(state: PdkState): readonly OperationName[] {
  if (!state.turn.chairs.includes(state.own)) return [];
  if (state.phase === "betting") return state.isHigh ? [...BETS, "chaojijiabei"] : BETS;
  if (!state.standing.length) return ["chupai"];
  const pass: readonly OperationName[] = state.room.mustBeat ? [] : ["buyao"];
  return isBeaten(state, pdkRules) ? pass : [...pass, "tishi", "chupai"];
}
const BETS: readonly OperationName[] = ["bujiabei", "jiabei"];
