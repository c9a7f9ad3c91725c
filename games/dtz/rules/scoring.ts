import { pointsOf } from "../../shared/poker/cards";
import { TWO } from "../../shared/poker/ranks";
import { bestSide, settled } from "../../shared/poker/rules/sides";
import { type DTZPlay, DTZLogicType as Kind } from "./plays";
import type { DTZOptions } from "./room";

/** 上下游: what the places of a round are worth, by how many play. */
const PLACES: Readonly<Record<number, readonly number[]>> = {
  2: [100, -100],
  3: [100, -40, -60],
  4: [100, -20, -30, -50],
};

/** What a set pays when it takes its trick. Kings, aces and twos are worth more than the ranks below them. */
export function rewardOf({ kind, rank }: DTZPlay, { jiFuPai }: Pick<DTZOptions, "jiFuPai">): number {
  const above = Math.max(0, rank - 12);
  if (kind === Kind.TONGZI) return jiFuPai === 4 ? 0 : 100 * above;
  if (kind === Kind.DIZHA) return 400;
  if (kind !== Kind.XI) return 0;
  if (jiFuPai === 4) return rank > TWO ? 200 : 100;
  return above > 0 ? 400 + 100 * above : 100;
}

/** A round that is over, by seat. */
export interface RoundEnd {
  /** The points and the rewards of the tricks that each has taken. */
  taken: readonly number[];
  /** Who is out, the first one first. */
  order: readonly number[];
  hands: readonly (readonly number[])[];
}

/** What a round brings each seat: its points, with all that is left in hands for the first one out, and its place. */
export function scoreRound({ taken, order, hands }: RoundEnd) {
  // Who is not out has a place behind the others; of two the one with fewer cards comes first.
  const others = hands.flatMap((_, seat) => (order.includes(seat) ? [] : [seat]));
  const places = [...order, ...others.sort((a, b) => hands[a]!.length - hands[b]!.length)];
  return {
    points: taken.map((points, seat) => points + (seat === order[0] ? pointsOf(hands.flat()) : 0)),
    places: taken.map((_, seat) => PLACES[hands.length]![places.indexOf(seat)]!),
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
  return { zongFen, shengFuFen: settled(zongFen, players) };
}
