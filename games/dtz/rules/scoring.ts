import { TWO } from "../../shared/poker/ranks";
import { bestSide, settled } from "../../shared/poker/rules/sides";
import type { Tricks } from "../../shared/poker/rules/tricks";
import { type DTZPlay, DTZLogicType as Kind } from "./plays";
import type { DTZOptions } from "./room";

/** 上下游: what the places of a round are worth, by how many play. */
const PLACES: Readonly<Record<number, readonly number[]>> = {
  2: [100, -100],
  3: [100, -40, -60],
  4: [100, -20, -30, -50],
};

/** 王喜: four equal jokers. */
const JOKER_XI = 200;

/** What a set pays when it takes its trick. Kings, aces and twos are worth more than the ranks below them. */
export function rewardOf(
  { kind, rank }: Pick<DTZPlay, "kind" | "rank">,
  { jiFuPai }: Pick<DTZOptions, "jiFuPai">,
): number {
  const above = Math.max(0, rank - 12);
  if (kind === Kind.TONGZI) return jiFuPai === 4 ? 0 : 100 * above;
  if (kind === Kind.DIZHA) return 400;
  if (kind !== Kind.XI) return 0;
  if (jiFuPai === 4) return rank > TWO ? JOKER_XI : 100;
  return above > 0 ? 400 + 100 * above : 100;
}

/** What the sets have brought with which a seat has taken tricks. */
export interface Rewards {
  /** how many tongzi of kings, aces and twos */
  readonly tongzi: readonly number[];
  /** how many xi: of 5 to Q, K, A, 2, small and big joker; the last ones are dizha */
  readonly xi: readonly number[];
  /** their points */
  readonly tongZiFen: number;
  readonly xiFen: number;
}

export const noRewards: Rewards = { tongzi: [0, 0, 0], xi: [0, 0, 0, 0, 0, 0, 0], tongZiFen: 0, xiFen: 0 };

/** How much of the points for xi came from jokers. */
export const pointsFromJokers = ({ xi }: Rewards): number => JOKER_XI * (xi[4]! + xi[5]!);

const added = (one: readonly number[], other: readonly number[]) => one.map((count, i) => count + other[i]!);

export const bothRewards = (one: Rewards, other: Rewards): Rewards => ({
  tongzi: added(one.tongzi, other.tongzi),
  xi: added(one.xi, other.xi),
  tongZiFen: one.tongZiFen + other.tongZiFen,
  xiFen: one.xiFen + other.xiFen,
});

/** What a seat gets for the play that has taken the trick. */
export function rewardsOf(play: DTZPlay, room: Pick<DTZOptions, "jiFuPai">): Rewards {
  const worth = rewardOf(play, room);
  if (worth === 0) return noRewards;
  const { kind, rank } = play;
  const oneAt = (counts: readonly number[], at: number) => counts.map((_, i) => Number(i === at));
  if (kind === Kind.TONGZI)
    return { ...noRewards, tongzi: oneAt(noRewards.tongzi, rank - 13), tongZiFen: worth };
  const at = kind === Kind.DIZHA ? 6 : Math.max(0, rank - 12);
  return { ...noRewards, xi: oneAt(noRewards.xi, at), xiFen: worth };
}

/** Everybody's place, the first one first. Who is not out comes behind the others; with fewer cards, before another. */
export function placesOf({ places, hands }: Pick<Tricks, "places" | "hands">): readonly number[] {
  const others = hands.flatMap((_, seat) => (places.includes(seat) ? [] : [seat]));
  return [...places, ...others.sort((a, b) => hands[a]!.length - hands[b]!.length)];
}

/** What a round brings each seat: cards with points, with all that are left in hands for the first one out, and its place. */
export function scoreRound(round: Pick<Tricks, "taken" | "places" | "hands">) {
  const { taken, hands } = round;
  const order = placesOf(round);
  return {
    cards: taken.map((cards, seat) => (seat === order[0] ? [...cards, ...hands.flat()] : cards)),
    places: taken.map((_, seat) => PLACES[hands.length]![order.indexOf(seat)]!),
  };
}

/** Whether a match is over with these totals, by side. */
export const isMatchOver = (
  totals: readonly number[],
  { fengDingJieSanFen }: Pick<DTZOptions, "fengDingJieSanFen">,
): boolean => fengDingJieSanFen < 0 || Math.max(...totals) >= fengDingJieSanFen;

/**
 * The result of a match: what each side has with the reward for the best, and what that brings each seat. `order` is that of
 * the last round, which decides between equal totals; a match that was dismissed has none, and no winner.
 */
export function scoreMatch(
  sides: readonly number[],
  players: number,
  { jiangLiFen }: Pick<DTZOptions, "jiangLiFen">,
  order: readonly number[] = [],
) {
  const best = bestSide(sides, order);
  const zongFen = sides.map((total, side) => total + (side === best ? jiangLiFen : 0));
  return { best, zongFen, shengFuFen: settled(zongFen, players) };
}
