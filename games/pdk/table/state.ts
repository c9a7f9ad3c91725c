import { nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import type { RoomReply, SeatRecord } from "#protocol/bodies/rooms";
import type { Body } from "#protocol/codec";
import { Bets, LAST_PLAY, type PdkBet, type PdkDeal, type PdkPlay, type PdkPlayerResult } from "../messages";
import { Kind, rankOf, readLastPlay } from "../rules/plays";
import { type PdkRoom, roomOf } from "../rules/room";
import { canPlay, offersFor, type Turn as RulesTurn } from "../rules/turn";

/** What everybody sees of a player in a round. */
export interface PdkSeat {
  /** The cards in the hand, where the player may see them: their own, and everybody's in a replay. */
  hand: readonly number[];
  /** how many there are */
  left: number;
  /**
   * What the player has done since somebody last led: an empty play is a pass, null is nothing yet. The passes stay
   * until whoever has won the trick leads.
   */
  last: readonly number[] | null;
  /** the multiplier that the player has chosen; 0 for none yet */
  bet: number;
  /** The round is over, and the player never played. */
  isShutOut: boolean;
}

/** All that the player knows of a round. Chairs count from 1, and 0 is nobody. */
export interface PdkState {
  room: PdkRoom;
  phase: "waiting" | "betting" | "playing" | "over";
  /** the player's own chair */
  own: number;
  /** by chair, the first one's first */
  seats: readonly PdkSeat[];
  banker: number;
  /** the play to beat, and whose it is */
  standing: readonly number[];
  owner: number;
  /** who plays next */
  next: number;
  turn: Turn;
  /** the card that the first play must contain */
  must: number | undefined;
  /** all that has been played */
  played: readonly number[];
  /** how many cards nobody got */
  rest: number;
  /** what a point counts in this round: the highest bet so far */
  times: number;
  /** The stake is so high that players may also bet four times. */
  isHigh: boolean;
}

/** Seconds to choose a multiplier, when the server doesn't say. */
const BET_SECONDS = 10;

type PdkRecord = SeatRecord &
  Partial<Pick<PdkSeat, "hand">> & { left_num?: number; last_out_card?: readonly number[] | null };

/** The player's own cards. */
export const handOf = ({ seats, own }: PdkState): readonly number[] => seats[own - 1]!.hand;

/** The round as the room's record tells it. */
export function readRoom({ roomInfo, selfInfo, othersInfo }: RoomReply): PdkState {
  const room = roomOf({ roomInfo });
  const { status, next_index = 0, left_time, host_id = 0, chairs_bet = [], bet_max = 0 } = roomInfo;
  const phase = status === 99 ? "betting" : status === 101 ? "playing" : "waiting";
  const records: readonly PdkRecord[] = [selfInfo, ...othersInfo];
  const seats = Array.from({ length: roomInfo.count_limit }, (_, i): PdkSeat => {
    const record = records.find(({ index }) => index === i + 1);
    return {
      hand: record?.hand ?? [],
      left: record?.left_num ?? 0,
      last: record?.last_out_card ?? null,
      bet: chairs_bet[i] ?? 0,
      isShutOut: false,
    };
  });
  const thinking = phase === "betting" ? seats.flatMap(({ bet }, i) => (bet ? [] : [i + 1])) : [next_index];
  // Who has run out of time, and still thinks, has a clock; nobody else does while the server passes.
  const isTimed = left_time !== undefined;
  const state: PdkState = {
    ...{ room, phase, seats, banker: host_id, next: next_index },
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
    isHigh: betTypeOf(roomInfo.params) === 2,
  };
  return phase === "waiting" && selfInfo.ready > 0 ? cleared(state) : state;
}

/** Which bets a gold room's level offers, as the server names them. */
const betTypeOf = ({ cnf }: Body): unknown => (cnf as { params?: Body } | undefined)?.params?.bet_type;

/** The player is ready for the next round: nothing is left of the last one. */
export const cleared = (state: PdkState): PdkState => ({
  ...state,
  phase: "waiting",
  seats: state.seats.map(() => ({ hand: [], left: 0, last: null, bet: 0, isShutOut: false })),
  ...{ standing: [], next: 0, turn: nobodysTurn, played: [], rest: 0, times: 0 },
});

/** The cards are dealt; `seconds` for the banker, who leads. */
export function afterDeal(state: PdkState, deal: PdkDeal, seconds: number): PdkState {
  const { cards, host_id, need_out_3, rest_cards = [] } = deal;
  return {
    ...state,
    phase: "playing",
    seats: state.seats.map((_, i) => ({
      hand: i + 1 === state.own ? cards : [],
      left: cards.length,
      last: null,
      bet: 0,
      isShutOut: false,
    })),
    banker: host_id,
    standing: [],
    owner: 0,
    next: host_id,
    turn: turnOf([host_id], seconds),
    must: need_out_3,
    played: [],
    rest: rest_cards.length,
    times: 0,
  };
}

/** Somebody has played or passed. */
export function afterPlay(state: PdkState, play: PdkPlay): PdkState {
  const { index, cur_user, out_card_data: cards = [], left_num, left_time = 0 } = play;
  const isOver = left_num === LAST_PLAY;
  const passes = cards.length === 0;
  const owner = passes ? state.owner : index;
  const leads = !isOver && cur_user === owner;
  const isFirst = state.standing.length === 0;
  const seats = state.seats.map((seat, i): PdkSeat => {
    if (i + 1 !== index) return isFirst || (!isOver && i + 1 === cur_user) ? { ...seat, last: null } : seat;
    return {
      ...seat,
      hand: seat.hand.filter((card) => !cards.includes(card)),
      left: seat.left - cards.length,
      last: cards,
    };
  });
  return {
    ...state,
    seats,
    standing: leads ? [] : passes ? state.standing : cards,
    owner,
    played: [...state.played, ...cards],
    next: isOver ? 0 : cur_user,
    turn: isOver ? nobodysTurn : turnOf([cur_user], left_time),
    must: undefined,
  };
}

/** The stakes are being raised: it begins, somebody has chosen, or it is over. */
export function afterBet(state: PdkState, message: PdkBet, seconds: number): PdkState {
  const { index, bet = 1, bet_max = 1, host_id = 0, timer = BET_SECONDS } = message;
  if (index === Bets.BEGIN) {
    const dealt = afterDeal(state, message as PdkDeal, 0);
    return {
      ...dealt,
      phase: "betting",
      next: 0,
      turn: turnOf(
        [...dealt.seats.keys()].map((i) => i + 1),
        timer,
      ),
    };
  }
  if (index === Bets.OVER)
    return { ...state, phase: "playing", next: host_id, turn: turnOf([host_id], seconds), times: bet_max };
  const chairs = state.turn.chairs.filter((chair) => chair !== index);
  return {
    ...state,
    times: bet_max,
    seats: state.seats.map((seat, i) => (i + 1 === index ? { ...seat, bet } : seat)),
    turn: { ...state.turn, chairs },
  };
}

/** The round is over: everybody shows what they still hold. */
export const afterResult = (state: PdkState, players: readonly PdkPlayerResult[]): PdkState => ({
  ...state,
  ...{ phase: "over", next: 0, turn: nobodysTurn },
  seats: state.seats.map((seat, i) => {
    const { hands = [], is_chuntian = false } = players.find(({ index }) => index === i + 1) ?? {};
    const shows = i + 1 !== state.own && hands.length > 0;
    return { ...seat, left: hands.length, last: shows ? hands : seat.last, isShutOut: is_chuntian };
  }),
});

/** What the player has before them. */
export const rulesTurnOf = (state: PdkState): RulesTurn => ({
  ...{ hand: handOf(state), standing: state.standing, rules: state.room, must: state.must },
});

/** The player is to follow, and has nothing that beats the standing play. */
export const isBeaten = (state: PdkState): boolean =>
  isOwnTurn(state) && state.standing.length > 0 && !canPlay(rulesTurnOf(state));

/** Players play, or bet. */
export const isRunning = ({ phase }: PdkState): boolean => phase === "playing" || phase === "betting";

/** The player is to play or to pass. */
export const isOwnTurn = ({ phase, next, own }: PdkState): boolean => phase === "playing" && next === own;

/** 报单: the next player holds one card, and what the player does now can let them go out. */
export function mindsLastCard(state: PdkState): boolean {
  const { seats, own, standing } = state;
  const next = seats[own % seats.length]!;
  const couldLet = seats.length > 2 && next.left === 1 && handOf(state).length > 1 && standing.length < 2;
  return couldLet && canPlay(rulesTurnOf(state));
}

/**
 * The ranks of all cards with which the player could beat the standing play; null when that may be any, for triples take
 * others along.
 */
export function usefulRanks(state: PdkState): ReadonlySet<number> | null {
  const offers = offersFor(rulesTurnOf(state));
  const target = readLastPlay(state.standing, state.room);
  const takesAlong = !!target && TRIPLES.includes(target.kind) && offers.some(({ kind }) => kind < Kind.BOMB);
  return takesAlong ? null : new Set(offers.flatMap(({ cards }) => cards.map(rankOf)));
}

const TRIPLES: readonly number[] = [
  ...[Kind.THREE, Kind.THREE_TAKE_SINGLE, Kind.THREE_TAKE_DOUBLE],
  ...[Kind.THREE_LINE, Kind.THREE_LINE_TAKE_SINGLE, Kind.THREE_LINE_TAKE_DOUBLE],
];

/** What the player can press now. Who must beat and can't has no choice: the server passes. */
export function movesOf(state: PdkState): readonly string[] {
  if (!state.turn.chairs.includes(state.own)) return [];
  if (state.phase === "betting") return state.isHigh ? [...BETS, "chaojijiabei"] : BETS;
  if (!state.standing.length) return ["chupai"];
  const pass = state.room.mustBeat ? [] : ["buyao"];
  return isBeaten(state) ? pass : [...pass, "tishi", "chupai"];
}
const BETS = ["bujiabei", "jiabei"];
