import { without } from "../../shared/cards";
import { pointsOf } from "../../shared/poker/cards";
import { formOf, pairsOf } from "./forms";
import { colourOf, type Order, TRUMP } from "./order";
import { SDHLogic } from "./sdh-global";
import { partsOf, winnerOf } from "./tricks";

/** What everybody has played once. Seats count from 0. */
export interface Trick {
  readonly leader: number;
  /** from the leader on */
  readonly plays: readonly (readonly number[])[];
  readonly winner: number;
}

/** A round from the first lead on: one against all others. It never changes itself. */
export interface Round {
  readonly order: Order;
  readonly banker: number;
  readonly hands: readonly (readonly number[])[];
  /** who leads the running trick, and what has been played to it */
  readonly leader: number;
  readonly plays: readonly (readonly number[])[];
  readonly tricks: readonly Trick[];
}

export const beginRound = (order: Order, banker: number, hands: readonly (readonly number[])[]): Round => ({
  order,
  banker,
  hands,
  leader: banker,
  plays: [],
  tricks: [],
});

/** Who plays next. */
export const seatOf = ({ leader, plays, hands }: Round): number => (leader + plays.length) % hands.length;

/** The running trick, counted from 1. */
export const trickNumber = ({ tricks }: Pick<Round, "tricks">): number => tricks.length + 1;

/** What has to be followed; nothing for who leads. */
export const leadOf = ({ plays }: Round): readonly number[] => plays[0] ?? [];

export const isOver = ({ hands }: Round): boolean => hands.every((hand) => hand.length === 0);

/** The seat to act plays these cards, which it may. */
export function play(round: Round, cards: readonly number[]): Round {
  const { order, leader, tricks } = round;
  const seat = seatOf(round);
  const hands = round.hands.map((hand, i) => (i === seat ? without(hand, cards)! : hand));
  const plays = [...round.plays, cards];
  if (plays.length < hands.length) return { ...round, hands, plays };
  const winner = (leader + winnerOf(order, plays)) % hands.length;
  return { ...round, hands, leader: winner, plays: [], tricks: [...tricks, { leader, plays, winner }] };
}

/** Which seat's play is the highest of a trick so far. */
export const winningSeat = (
  order: Order,
  { leader, plays }: Pick<Trick, "leader" | "plays">,
  players: number,
) => (plays.length ? (leader + winnerOf(order, plays)) % players : -1);

/** 无机动清光: a banker who leads with nothing but trumps, when nobody else has any, takes the rest. */
export function takesTheRest(round: Round): boolean {
  const { order, hands, banker, plays } = round;
  if (!order.room.sweeps || plays.length || seatOf(round) !== banker) return false;
  const isTrump = (card: number) => colourOf(order, card) === TRUMP;
  return hands.every((hand, seat) => (seat === banker ? hand.every(isTrump) : !hand.some(isTrump)));
}

/** The suit that a card counts as, as players call it: 0 to 3 as in the cards, and {@link TRUMPS}. */
export const suitNow = (order: Order, card: number): number =>
  colourOf(order, card) === TRUMP ? TRUMPS : card >> 4;
export const TRUMPS = 4;

/** What each seat has shown to have no more of: suits as {@link suitNow} tells them, or as `nameOf` does. */
export function missingSuits(
  { order, hands, tricks, leader, plays }: Round,
  nameOf = suitNow,
): ReadonlySet<number>[] {
  const out = hands.map(() => new Set<number>());
  for (const trick of [...tricks, { leader, plays }])
    for (const [i, play] of trick.plays.entries()) {
      const led = trick.plays[0]![0]!;
      const seat = (trick.leader + i) % hands.length;
      if (play.some((card) => colourOf(order, card) !== colourOf(order, led)))
        out[seat]!.add(nameOf(order, led));
    }
  return out;
}

/** The cards with points that the others have taken from the banker. */
export const caughtCards = ({ tricks, banker }: Pick<Round, "tricks" | "banker">): number[] =>
  tricks.flatMap(({ winner, plays }) =>
    winner === banker ? [] : plays.flat().filter((card) => pointsOf([card]) > 0),
  );

/** What a point of the bottom counts for the others: nothing when the banker has won the last trick. */
export function bottomTimes({ order, banker, tricks }: Round): number {
  const { winner, leader, plays } = tricks.at(-1)!;
  if (winner === banker) return 0;
  const { variant, bottomTimes: more, sideCardsCatch } = order.room;
  const won = plays[(winner - leader + plays.length) % plays.length]!;
  if (!sideCardsCatch && won.some((card) => colourOf(order, card) !== TRUMP)) return 0;
  const [longest = won] = formOf(order, won) > SDHLogic.CT_DOUBLE_LINE ? partsOf(order, won) : [won];
  const pairs = pairsOf(longest).length;
  return more * (pairs > 1 ? variant.tractorBottom(pairs) : pairs + 1);
}
