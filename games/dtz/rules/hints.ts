/**
 * Hints: what a hand can play, in the order in which a player would want to spend it. Loose cards come before those
 * that belong to a line or a three, and sets that beat everything come late.
 *
 * The searches below the exported ones work on a hand that has no bombs left (see {@link searchBomb}), in order.
 */
import { without } from "../../shared/cards";
import { groupByRank, runsOfLength } from "../../shared/poker/cards";
import { ACE, rankOf, TWO } from "../../shared/poker/ranks";
import { searchBomb } from "./bombs";
import type { PlayOptions } from "./plays";

/** Lines of `length` ranks with `size` cards each, the lowest rank above `above`. */
function lines(pool: readonly number[], size: number, length: number, above: number): number[][] {
  const sets = new Map(
    [...groupByRank(pool, rankOf)].filter(
      ([rank, cards]) => rank > above && rank <= ACE && cards.length >= size,
    ),
  );
  return runsOfLength(sets.keys(), length).map(([lowest, ...others]) => [
    ...sets.get(lowest!)!.slice(-size),
    ...others.flatMap((rank) => sets.get(rank)!.slice(0, size)),
  ]);
}

const threes = (pool: readonly number[], above: number): number[][] =>
  [...groupByRank(pool, rankOf)].flatMap(([rank, cards]) =>
    rank > above && cards.length === 3 ? [cards] : [],
  );

/** The ranks held exactly `size` times: neighbours up to the ace joined to lines, the others alone. */
function linesAndSets(pool: readonly number[], size: number): { lines: number[][]; sets: number[][] } {
  const chains: number[][][] = [];
  for (const [rank, cards] of groupByRank(pool, rankOf)) {
    if (cards.length !== size) continue;
    const before = chains.at(-1);
    if (before && rank <= ACE && rankOf(before.at(-1)![0]!) === rank - 1) before.push(cards);
    else chains.push([cards]);
  }
  return {
    lines: chains.filter((chain) => chain.length > 1).map((chain) => chain.flat()),
    sets: chains.filter((chain) => chain.length === 1).flat(),
  };
}

/** The cards that no three needs: what a player leads with, and what threes may carry. */
function looseCards(pool: readonly number[]) {
  const { lines: pairLines, sets: pairs } = linesAndSets(pool, 2);
  const singles = [...groupByRank(pool, rankOf).values()].filter((cards) => cards.length === 1);
  return { singles, pairs, pairLines: pairLines.sort((a, b) => a.length - b.length || a[0]! - b[0]!) };
}

/**
 * Every three or plane with two loose cards for each triple: singles first, then whole pairs. Jokers stay for a trick of
 * their own, but for a play with which nothing is left.
 */
function carrying(
  plays: number[][],
  pool: readonly number[],
  hand: readonly number[],
  room: PlayOptions,
): number[][] {
  if (!room.keDaiPai) return plays;
  const { singles, pairs, pairLines } = looseCards(pool.filter((card) => rankOf(card) <= TWO));
  return plays.map((play) => {
    const most = (play.length / 3) * 2;
    if (hand.length <= play.length + most) return [...play, ...without(hand, play)!];
    const carried = singles.flat().slice(0, most);
    const left = most - carried.length;
    return [...play, ...carried, ...[...pairs, ...pairLines].flat().slice(0, left - (left % 2))];
  });
}

/**
 * The first `size` cards of every rank above `above`, in several passes over what is left of the hand. Each pass
 * leaves alone the ranks whose cards are among its `spared` ones.
 */
function inPasses(pool: readonly number[], size: number, above: number, spared: number[][][]): number[][][] {
  let left: readonly number[] = pool;
  return spared.map((plays) => {
    const keep = new Set(plays.flat());
    const found = [...groupByRank(left, rankOf)]
      .filter(([rank, cards]) => rank > above && cards.length >= size)
      .map(([, cards]) => cards.slice(0, size))
      .filter((cards) => !cards.some((card) => keep.has(card)));
    left = without(left, found.flat())!;
    return found;
  });
}

/** Pairs in four passes: loose ones, out of double lines, out of threes, out of planes. */
function pairsInPasses(pool: readonly number[], above: number): number[][][] {
  const inLines = lines(pool, 2, 2, above);
  const inThrees = threes(pool, above);
  const inPlanes = lines(pool, 3, 2, above);
  return inPasses(pool, 2, above, [[...inLines, ...inThrees], [...inThrees, ...inPlanes], inPlanes, []]);
}

/** Singles above `above`, then whatever else beats one. A rank never comes twice in a row. */
export function searchSingle(hand: readonly number[], room: PlayOptions, above = 0): number[][] {
  const { found: bombs, rest } = searchBomb(hand, room);
  const inPairs = pairsInPasses(rest, above).flat();
  const inLines = lines(rest, 2, 2, above);
  const inThrees = threes(rest, above);
  const passes = [[...inPairs, ...inThrees], [...inThrees, ...inLines], inLines, []];
  const [loose, ofPairs, ofThrees, others] = inPasses(rest, 1, above, passes);
  const plays = [...loose!, ...ofPairs!, ...ofThrees!, ...bombs, ...others!];
  return plays.filter((play, i) => {
    const before = plays[i - 1];
    return play.length > 1 || before?.length !== 1 || rankOf(before[0]!) !== rankOf(play[0]!);
  });
}

/** Pairs above `above`. The bombs come before the pairs that would tear a three, and once more at the end. */
export function searchDouble(hand: readonly number[], room: PlayOptions, above = 0): number[][] {
  const { found: bombs, rest } = searchBomb(hand, room);
  const [loose, ofLines, ofThrees, ofPlanes] = pairsInPasses(rest, above);
  return [...loose!, ...ofLines!, ...bombs, ...ofThrees!, ...ofPlanes!, ...bombs];
}

/** Threes above `above`, with what they may carry. */
export function searchThree(hand: readonly number[], room: PlayOptions, above = 0): number[][] {
  const { found: bombs, rest } = searchBomb(hand, room);
  return [...carrying(threes(rest, above), rest, hand, room), ...bombs];
}

/** Double lines of `pairs` pairs that begin above `above`. */
export function searchDoubleLine(
  hand: readonly number[],
  room: PlayOptions,
  above = 0,
  pairs = 2,
): number[][] {
  const { found: bombs, rest } = searchBomb(hand, room);
  return [...lines(rest, 2, pairs, above), ...bombs];
}

/** Planes of `triples` triples that begin above `above`, with what they may carry. */
export function searchThreeLine(
  hand: readonly number[],
  room: PlayOptions,
  above = 0,
  triples = 2,
): number[][] {
  const { found: bombs, rest } = searchBomb(hand, room);
  return [...carrying(lines(rest, 3, triples, above), rest, hand, room), ...bombs];
}

/** What to lead with: singles, pairs, planes, threes, double lines, and the bombs last. */
export function leadHints(hand: readonly number[], room: PlayOptions): number[][] {
  const { found: bombs, rest } = searchBomb(hand, room);
  const { singles, pairs, pairLines } = looseCards(rest);
  const { lines: planes, sets } = linesAndSets(rest, 3);
  return [...singles, ...pairs, ...carrying([...planes, ...sets], rest, hand, room), ...pairLines, ...bombs];
}
