import { nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { NetId } from "#protocol/const";
import { without } from "../../shared/cards";
import { pointsOf } from "../../shared/poker/cards";
import {
  Bets,
  FORCED_SECONDS,
  NOBODY,
  type SdhBanker,
  type SdhCall,
  type SdhConfig,
  type SdhPlay,
  type SdhPoints,
  type SdhResult,
  type SdhRoomRecord,
  type SdhSeatRecord,
  type SdhTrick,
  type SdhTrumps,
  type SdhVote,
  Status,
} from "../messages";
import { type Order, orderOf } from "../rules/order";
import { type SdhRoom, sdhRoom } from "../rules/room";
import { TRUMPS } from "../rules/round";

type Cards = readonly number[];

/** What the round waits for. */
export type Phase = "waiting" | "bidding" | "trump" | "betting" | "burying" | "tricks" | "over";

/** All that the player knows of a round. Chairs count from 1, and 0 is nobody; lists by chair begin with chair 1. */
export interface SdhState {
  room: SdhRoom;
  phase: Phase;
  /** the player's own chair */
  own: number;
  config: SdhConfig;
  /** The cards in the hands, where the player may see them: their own, and everybody's in a replay. */
  hands: readonly Cards[];
  /** whoever is asked */
  turn: Turn;
  /** what can be bid now */
  call: SdhCall | null;
  /** what everybody has bid: 0 is a pass, null nothing yet */
  calls: readonly (number | null)[];
  bid: number;
  /** 拍: whoever has doubled the round */
  raiser: number;
  banker: number;
  /** a `SDH_Color` */
  trump: number | null;
  /** what everybody has bet on the round, 0 for who still thinks; empty where nobody bets */
  bets: readonly number[];
  /** the bottom as it was dealt, and what the banker has buried, where the player may see them */
  bottom: Cards;
  buried: Cards;
  tricks: readonly SdhTrick[];
  /** who leads the trick that lies on the table, what has been played to it from there on, and whose play is the best */
  leader: number;
  plays: readonly Cards[];
  winner: number;
  /** who plays next */
  next: number;
  /** the points that the banker has lost, and what that would make of the round */
  caught: number;
  multiple: number;
  /** by chair: the suits that each has run out of (4 are trumps), and the one that they have said to keep */
  missing: readonly (readonly number[])[];
  kept: readonly (number | null)[];
  /** how many side cards the banker has left, where it's told */
  sideCards: number | null;
  /** 筷子: how many each holds, by chair, from round to round; empty where nobody has any yet. */
  sticks: readonly number[];
  /** 冲关: the cards of a rare hand, by chair, and how many times they have earned the stakes; once the round is over */
  chongGuans: readonly Cards[];
  chongTimes: number;
  /** What the players tell of their trumps: seen for a moment before the first card, where everybody has to. */
  trumps: readonly SdhTrumps[];
  /** what the player could do */
  advice: Cards;
  /** How often the banker has asked to give up; who has agreed, while they are asked. */
  requests: number;
  vote: SdhVote | null;
}

const NO_CONFIG: SdhConfig = {
  time_out_calling_score: 15,
  time_out_setting_trump_card: 20,
  time_out_putting_conceal_card: 30,
  time_out_bet: 10,
  time_out_out_card: 15,
  time_out_first_out_card: 20,
};

const chair = (told: number): number => Math.max(0, told);

/** Nothing is left of the last round. */
export const cleared = ({ hands }: Pick<SdhState, "hands">) => ({
  phase: "waiting" as const,
  hands: hands.map(() => []),
  turn: nobodysTurn,
  call: null,
  calls: hands.map(() => null),
  bid: 0,
  raiser: 0,
  banker: 0,
  trump: null,
  bets: [],
  bottom: [],
  buried: [],
  tricks: [],
  leader: 0,
  plays: [],
  winner: 0,
  next: 0,
  caught: 0,
  multiple: 0,
  advice: [],
  requests: 0,
  vote: null,
  trumps: [],
  chongGuans: [],
  chongTimes: 0,
  missing: hands.map(() => []),
  kept: hands.map(() => null),
  sideCards: null,
});

/** The order of the cards as it is now: before a trump is chosen, only some are trumps. */
export const orderNow = ({ room, trump }: SdhState): Order => orderOf(room, trump ?? undefined);

export const handOf = ({ hands, own }: SdhState): Cards => hands[own - 1]!;
export const isBanker = ({ banker, own }: SdhState): boolean => banker === own;
export const isOwnTurn = ({ phase, next, own, vote }: SdhState): boolean =>
  phase === "tricks" && next === own && !vote;

/** What has to be followed; nothing for who leads. */
export const leadOf = ({ plays }: SdhState): Cards => plays[0] ?? [];

/** What a chair has played to the trick on the table. */
export const playOf = ({ leader, plays, hands }: SdhState, of: number): Cards =>
  (leader && plays[(of - leader + hands.length) % hands.length]) || [];

/** Whose play is the latest on the table: nobody's once the last trick of the round is over. */
export function latestPlayer(state: SdhState): number {
  const { leader, plays, hands, next } = state;
  const isRunning = plays.length > 0 && (next > 0 || handOf(state).length > 0);
  return isRunning ? ((leader + plays.length - 2) % hands.length) + 1 : 0;
}

/** 报副: whoever has no trumps left, and isn't the banker. */
export const isOutOfTrumps = ({ room, missing, banker }: SdhState, chair: number): boolean =>
  room.tellsSuits && chair !== banker && missing[chair - 1]!.includes(TRUMPS);

/** With the next play the player has to say which suit they keep. */
export const mustKeep = (state: SdhState): boolean =>
  isOutOfTrumps(state, state.own) && state.kept[state.own - 1] === null;

/** The cards with points that the others have taken from the banker; those of a trick that lies there as soon as they are counted. */
export function caughtCards({ tricks, banker, caught }: SdhState): Cards {
  const taken = tricks.map(({ winner, cards }) =>
    winner === banker ? [] : cards.flat().filter((card) => pointsOf([card]) > 0),
  );
  return (pointsOf(taken.flat()) > caught ? taken.slice(0, -1) : taken).flat();
}

/** All cards that players have laid down. A trick that is over may still lie there, one that was broken off never ends. */
export const playedCards = ({ tricks, plays, hands }: SdhState): Cards => [
  ...tricks.flatMap(({ cards }) => cards.flat()),
  ...(plays.length < hands.length ? plays.flat() : []),
];

/** The points that nobody has seen yet: at the end of the round, what the banker has buried lies open. */
export const pointsLeft = (state: SdhState): number =>
  200 - pointsOf(playedCards(state)) - (state.phase === "over" ? pointsOf(state.buried) : 0);

// --- what each message changes ---

export const afterDeal = (state: SdhState, hand: Cards): SdhState => ({
  ...state,
  ...cleared(state),
  phase: "bidding",
  hands: state.hands.map((_, i) => (i + 1 === state.own ? hand : [])),
});

export function afterCall(state: SdhState, call: SdhCall, seconds = state.config.time_out_calling_score) {
  const { last_call_user: last, last_call_score: score, current_call_user: next } = call;
  return {
    call,
    calls: state.calls.map((said, i) => (i + 1 === last ? score : i + 1 === next ? null : said)),
    bid: score || state.bid,
    raiser: chair(call.jiao_fen_jia_pai_player),
    turn: next === NOBODY ? nobodysTurn : turnOf([next], seconds, Math.max(1, seconds)),
  };
}

/** The banker takes the bottom; whoever sees a hand sees it grow. Some have seen the bottom before. */
export const afterBanker = (
  state: SdhState,
  { banker_user, call_score, conceal_card = state.bottom }: SdhBanker,
) => ({
  phase: "trump" as const,
  banker: banker_user,
  bid: call_score,
  bottom: conceal_card,
  hands: state.hands.map((hand, i) =>
    i + 1 === banker_user && hand.length ? [...hand, ...conceal_card] : hand,
  ),
  turn: turnOf([banker_user], state.config.time_out_setting_trump_card),
});

export const afterTrump = (state: SdhState, suit: number) => ({
  phase: "burying" as const,
  trump: suit << 4,
  turn: turnOf([state.banker], state.config.time_out_putting_conceal_card),
});

/** The players raise the stakes: it begins, somebody has chosen, or it is over. */
export function afterBet(state: SdhState, { chair_id, bet = 1 }: BodyOf<typeof NetId.S2C_SDH_BET>) {
  const { config, banker } = state;
  if (chair_id === Bets.OVER)
    return { phase: "burying" as const, turn: turnOf([banker], config.time_out_putting_conceal_card) };
  const bets = state.hands.map((_, i) => (i + 1 === chair_id ? bet : (state.bets[i] ?? 0)));
  const turn = chair_id === Bets.BEGIN ? turnOf([], config.time_out_bet) : state.turn;
  return { phase: "betting" as const, bets, turn: { ...turn, chairs: thinking(bets) } };
}

const thinking = (bets: readonly number[]): number[] => bets.flatMap((bet, i) => (bet ? [] : [i + 1]));

export const afterBurying = (state: SdhState, cards: Cards) => ({
  phase: "tricks" as const,
  buried: cards,
  turn: nobodysTurn,
  hands: state.hands.map((hand, i) => (i + 1 === state.banker ? (without(hand, cards) ?? hand) : hand)),
});

/** Somebody has played, or is to lead the first trick. */
export function afterPlay(state: SdhState, play: SdhPlay) {
  const { last_out_user: last, last_out_cards: cards, current_out_user: next } = play;
  const { time_out_first_out_card, time_out_out_card } = state.config;
  const usual = last === NOBODY ? time_out_first_out_card : time_out_out_card;
  const seconds = play.is_unique_card ? FORCED_SECONDS : usual;
  const turn = {
    next: chair(next),
    advice: play.auto_out_cards ?? [],
    turn: next === NOBODY || play.is_last_turn ? nobodysTurn : turnOf([next], seconds),
  };
  if (last === NOBODY) return { ...turn, leader: next, plays: [], winner: 0 };
  const plays = [...state.plays, cards];
  const after = {
    ...turn,
    leader: state.plays.length ? state.leader : last,
    plays,
    winner: play.is_biggest ? last : state.winner,
    hands: state.hands.map((hand, i) => (i + 1 === last ? (without(hand, cards) ?? hand) : hand)),
    missing: state.missing.map((suits, i) =>
      i + 1 === last && play.color_lap !== undefined ? [...suits, play.color_lap] : suits,
    ),
    kept: state.kept.map((suit, i) => (i + 1 === last ? (play.shou_color ?? suit) : suit)),
    sideCards: play.banker_bao_fu ?? state.sideCards,
  };
  return next === NOBODY ? { ...after, tricks: [...state.tricks, trickOf({ ...state, ...after })] } : after;
}

const trickOf = (state: SdhState): SdhTrick => ({
  cards: state.hands.map((_, i) => playOf(state, i + 1)),
  winner: state.winner,
});

/** Somebody has won the trick, and leads the next one. The last one of a round stays on the table. */
export const afterPoints = (state: SdhState, { score, multiple, current_out_user: next }: SdhPoints) => ({
  caught: state.caught + score,
  multiple,
  ...(next !== NOBODY && {
    next,
    leader: next,
    plays: [],
    winner: 0,
    turn: turnOf([next], state.config.time_out_out_card),
  }),
});

/** The round is over: the buried cards are no secret any more. A banker may have laid down what was left. */
export const afterResult = ({ hands, banker }: Pick<SdhState, "hands" | "banker">, result: SdhResult) => ({
  hands: hands.map((hand, i) => (result.banker_cards && i + 1 === banker ? [] : hand)),
  phase: "over" as const,
  next: 0,
  turn: nobodysTurn,
  advice: [],
  vote: null,
  caught: result.caught,
  multiple: result.multiple,
  bottom: result.conceal_card,
  buried: result.banker_conceal_card,
  sticks: result.kuai_zi ?? [],
  chongGuans: result.user_chong_card ?? [],
  chongTimes: result.chong_times ?? 0,
});

/** The banker asks to give up: nobody plays until the others have answered. */
export const afterVote = (state: SdhState, vote: SdhVote) => ({
  vote,
  ...(!state.vote && { requests: state.requests + 1 }),
  turn: turnOf(vote.asked, vote.timeout),
});

export const afterRefusal = ({ next, config }: SdhState) => ({
  vote: null,
  turn: turnOf([next], config.time_out_out_card),
});

// --- who comes back ---

const PHASES: Readonly<Record<number, Phase>> = {
  [Status.BIDDING]: "bidding",
  [Status.TRUMP]: "trump",
  [Status.BETTING]: "betting",
  [Status.BURYING]: "burying",
  [Status.TRICKS]: "tricks",
  [Status.OVER]: "over",
};

/** The round as the room's record tells it. */
export function readRoom({
  roomInfo,
  selfInfo,
  othersInfo,
}: RoomReply<SdhRoomRecord, SdhSeatRecord>): SdhState {
  const records = [selfInfo, ...othersInfo];
  const hands = Array.from(
    { length: roomInfo.count_limit },
    (_, i) => records.find(({ index }) => index === i + 1)?.hand_card_data ?? [],
  );
  const told = roomInfo.game_state_info;
  const empty: SdhState = {
    room: sdhRoom(roomInfo.sub_type, roomInfo.params, roomInfo.table_type),
    own: selfInfo.index,
    config: NO_CONFIG,
    sticks: told?.kuai_zi ?? [],
    ...cleared({ hands }),
  };
  // Whoever is ready for the next round has cleared the table.
  if (!told || (told.game_status === Status.OVER && selfInfo.ready > 0)) return empty;
  const phase = PHASES[told.game_status]!;
  const state: SdhState = {
    ...empty,
    phase,
    hands,
    config: told.game_config,
    calls: told.call_score,
    bid: told.current_call_score,
    raiser: chair(told.CALL_SCORE.jiao_fen_jia_pai_player),
    banker: chair(told.banker_user),
    requests: told.surrender_times,
    bets: told.bet_data,
    trump: told.trump_color === undefined ? null : told.trump_color << 4,
    bottom: selfInfo.conceal_card ?? told.conceal_card ?? [],
    buried: selfInfo.banker_conceal_card ?? [],
    advice: selfInfo.auto_out_cards ?? [],
  };
  if (phase === "bidding") return { ...state, ...afterCall(state, told.CALL_SCORE, told.time_out) };
  if (told.DISCARD) {
    const { color_laps: missing, shou_color: kept, banker_baofu = null } = told;
    const { wu_zhu_info: trumps = [] } = told.DISCARD;
    Object.assign(state, trickNow(told.DISCARD, state.banker), {
      missing,
      kept,
      sideCards: banker_baofu,
      trumps,
    });
  }
  if (phase === "over") return state;
  if (told.vote) return { ...state, ...afterVote({ ...state, vote: told.vote }, told.vote) };
  const asked = phase === "betting" ? thinking(state.bets) : [state.next || state.banker];
  const left = selfInfo.forced_seconds ?? told.time_out;
  return { ...state, turn: turnOf(asked, left, Math.max(1, left)) };
}

function trickNow(
  tricks: NonNullable<NonNullable<SdhRoomRecord["game_state_info"]>["DISCARD"]>,
  banker: number,
) {
  const { history, current_out_user, first_out_user, turn_out_cards, turn_winner } = tricks;
  const told = {
    tricks: history,
    next: chair(current_out_user),
    caught: tricks.current_score,
    multiple: tricks.multiple,
  };
  const last = history.at(-1);
  if (!last || current_out_user !== NOBODY)
    return { ...told, leader: first_out_user, plays: turn_out_cards, winner: chair(turn_winner) };
  // The last trick of a round stays on the table. Whoever had won the one before has led it.
  const leader = history.at(-2)?.winner ?? banker;
  const plays = [...last.cards.slice(leader - 1), ...last.cards.slice(0, leader - 1)];
  return { ...told, leader, plays, winner: last.winner };
}
