import { pointsOf } from "../../shared/poker/cards";
import type { RankedPlay as Play } from "../../shared/poker/rules/judging";
import { bestSide, settled } from "../../shared/poker/rules/sides";
import { QFLogicType } from "./plays";
import type { QFOptions } from "./room";

/** The match ends after the round in which somebody has as much. */
export const MATCH_POINTS = 1000;

/** By `rank_reward`: what the first, the second and the last one out get. */
export const PLACES = [
  [100, -40, -60],
  [100, -30, -70],
  [40, 0, -40],
] as const;

/** 喜分 of so many equal cards, taken trick or not: from seven on. */
export const xiFor = (size: number): number => 100 * Math.max(0, size - 6);

export const xiOf = ({ kind, cards }: Play): number => (kind === QFLogicType.BOMB ? xiFor(cards.length) : 0);

/** All 喜分 that a player made in a round, of what each 喜 was worth. */
export const roundXi = (xi: readonly number[], { xi_score_type }: Pick<QFOptions, "xi_score_type">): number =>
  xi.reduce((sum, one) => sum + one, 0) * (xi_score_type === 1 ? xi.length : 1);

/** A round that is over, by seat. */
export interface RoundEnd {
  /** The points in the tricks that each has taken. */
  taken: readonly number[];
  /** Who was out first, second and last. */
  order: readonly number[];
  /** What nobody has played: the hand of the last one, and the bottom cards. */
  left: readonly number[];
}

/** What a round brings each seat: its points, with all that nobody has played for the first one out, and its place. */
export function scoreRound(
  { taken, order, left }: RoundEnd,
  { rank_reward }: Pick<QFOptions, "rank_reward">,
) {
  return {
    points: taken.map((points, seat) => points + (seat === order[0] ? pointsOf(left) : 0)),
    places: taken.map((_, seat) => PLACES[rank_reward]![order.indexOf(seat)]!),
  };
}

/**
 * The columns of a match's result, by seat. `order` is that of the last round, which decides between equal totals; a
 * match that was dismissed has none, and no winner.
 */
export function scoreMatch(
  totals: readonly number[],
  xi: readonly number[],
  { jiFuPai }: Pick<QFOptions, "jiFuPai">,
  order: readonly number[] = [],
) {
  const winner = bestSide(totals, order);
  const jiangfen = totals.map((_, seat) => (seat === winner ? jiFuPai : 0));
  const zongJiFen = totals.map((total, seat) => total + jiangfen[seat]!);
  const realScore = zongJiFen.map((total) => 100 * Math.floor((total + 50) / 100));
  const score = settled(realScore.map((rounded, seat) => rounded + xi[seat]!));
  return { jifen: totals, jiangfen, zongJiFen, realScore, totalXiFen: xi, score };
}
