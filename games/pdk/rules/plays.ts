import { without } from "../../shared/cards";
import { faceOf, groupByRank, sortByRank, suitOf } from "../../shared/poker/cards";
import type { PdkRoom, PdkRules } from "./room";

/** Pattern kinds. The table relies on their order: only the last two beat other kinds, and the first ten keep off bombs. */
export const Kind = {
  SINGLE: 1,
  DOUBLE: 2,
  THREE: 3,
  SINGLE_LINE: 4,
  DOUBLE_LINE: 5,
  THREE_LINE: 6,
  THREE_TAKE_SINGLE: 7,
  THREE_TAKE_DOUBLE: 8,
  THREE_LINE_TAKE_SINGLE: 9,
  THREE_LINE_TAKE_DOUBLE: 10,
  FOUR_TAKE_THREE: 11,
  BOMB: 13,
  ROCKET: 14,
} as const;

/** A set of cards read as a pattern. */
export interface Play {
  kind: number;
  /** The rank that decides against another play of the same kind and size. */
  rank: number;
  /** In display order: the deciding cards first, the highest of them in front, then the cards they take along. */
  cards: number[];
}

const ACE = 14;

/** The order of the game: 3 lowest, king, ace 14, two 15, small joker 16, big joker 17. */
export function rankOf(card: number): number {
  if (suitOf(card) === 0x40) return faceOf(card) + 2;
  return faceOf(card) < 3 ? faceOf(card) + 13 : faceOf(card);
}

/** Whether a single, a pair or three of a kind are the highest that the deck has: only a bomb can beat them. */
export function isHighest({ kind, rank, cards }: Play, { deck }: Pick<PdkRoom, "deck">): boolean {
  if (kind !== Kind.SINGLE && kind !== Kind.DOUBLE && kind !== Kind.THREE) return false;
  const ranks = [...groupByRank(deck, rankOf)].filter(([, same]) => same.length >= cards.length);
  return rank === ranks.at(-1)![0];
}

/** A pattern: `run` neighbouring ranks with `width` cards each, and `extra` cards of any kind per rank. */
interface Shape {
  kind: number;
  width: number;
  extra: number;
  runs: readonly [least: number, most: number];
  option?: "threeWithOne" | "fourWithThree";
}

const SHAPES: readonly Shape[] = [
  { kind: Kind.SINGLE, width: 1, extra: 0, runs: [1, 1] },
  { kind: Kind.DOUBLE, width: 2, extra: 0, runs: [1, 1] },
  { kind: Kind.SINGLE_LINE, width: 1, extra: 0, runs: [5, 12] },
  { kind: Kind.DOUBLE_LINE, width: 2, extra: 0, runs: [2, 8] },
  { kind: Kind.THREE_TAKE_DOUBLE, width: 3, extra: 2, runs: [1, 1] },
  { kind: Kind.THREE_LINE_TAKE_DOUBLE, width: 3, extra: 2, runs: [2, 3] },
  { kind: Kind.THREE_TAKE_SINGLE, width: 3, extra: 1, runs: [1, 1], option: "threeWithOne" },
  { kind: Kind.THREE_LINE_TAKE_SINGLE, width: 3, extra: 1, runs: [2, 4], option: "threeWithOne" },
  { kind: Kind.FOUR_TAKE_THREE, width: 4, extra: 3, runs: [1, 1], option: "fourWithThree" },
];

/** From how many neighbouring ranks on cards are a row, by how many there are of each. */
export const shortestRow = (width: number): number =>
  Math.min(
    ...SHAPES.filter(({ width: own, runs }) => own === width && runs[1] > 1).map(({ runs }) => runs[0]),
  );

/** What a hand's last triples are called, by how many followers each has left: none, up to one, up to two. */
const LAST_THREE = [Kind.THREE, Kind.THREE_TAKE_SINGLE, Kind.THREE_TAKE_DOUBLE];
const LAST_THREE_LINE = [Kind.THREE_LINE, Kind.THREE_LINE_TAKE_SINGLE, Kind.THREE_LINE_TAKE_DOUBLE];

const byRank = (cards: readonly number[]) => groupByRank(sortByRank(cards, rankOf), rankOf);

/** Cards in the order in which they are given away as followers: lone cards before pairs, low before high. */
export const byUse = (cards: readonly number[]) =>
  [...byRank(cards).values()].sort((a, b) => a.length - b.length).flat();

/** Every play of `run` neighbouring ranks with `width` cards each, lowest first, with the cheapest followers. */
function runsOf(
  hand: readonly number[],
  kind: number,
  width: number,
  run: number,
  followers: number,
): Play[] {
  const groups = byRank(hand);
  const plays: Play[] = [];
  for (const rank of groups.keys()) {
    if (run > 1 && rank > ACE) break;
    const ranks = Array.from({ length: run }, (_, i) => groups.get(rank - i) ?? []);
    if (ranks.some((cards) => cards.length < width)) continue;
    const deciding = ranks.flatMap((cards) => cards.slice(0, width));
    const taken = followers ? without(byUse(hand), deciding)!.slice(0, followers) : [];
    if (taken.length === followers)
      plays.push({ kind, rank, cards: [...deciding, ...sortByRank(taken, rankOf)] });
  }
  return plays;
}

/** The bombs of a hand, lowest first: four of a kind, three aces where the room says so, the two jokers. */
export function bombsOf(hand: readonly number[], rules: PdkRules): Play[] {
  const groups = byRank(hand);
  const bombs: Play[] = [];
  for (const [rank, cards] of groups)
    if (cards.length === 4 || (rules.threeAces && rank === ACE && cards.length === 3))
      bombs.push({ kind: Kind.BOMB, rank, cards });
  const jokers = [...(groups.get(17) ?? []), ...(groups.get(16) ?? [])];
  if (jokers.length === 2) bombs.push({ kind: Kind.ROCKET, rank: 17, cards: jokers });
  return bombs;
}

/** The cards as a pattern that may be played at any time; nothing when they form none. */
export function readPlay(cards: readonly number[], rules: PdkRules): Play | undefined {
  const bomb = bombsOf(cards, rules).find((play) => play.cards.length === cards.length);
  return bomb ?? patternsOf(cards, rules, cards.length).at(-1);
}

/**
 * The cards as a pattern when they are all that a leading player still holds: then triples, and four of a kind
 * where it may take three, go out with as many followers as there are.
 */
export function readLastPlay(cards: readonly number[], rules: PdkRules): Play | undefined {
  const followers = cards.length - 4;
  const four =
    rules.fourWithThree && followers > 0 && followers < 3
      ? runsOf(cards, Kind.FOUR_TAKE_THREE, 4, 1, followers)[0]
      : undefined;
  // Four and one would also read as three and two, which a room that keeps bombs whole does not allow.
  const play = rules.splitBombs ? (readPlay(cards, rules) ?? four) : (four ?? readPlay(cards, rules));
  if (play) return play;
  for (let run = Math.floor(cards.length / 3); run * 5 >= cards.length && run > 0; run--) {
    const rest = cards.length - run * 3;
    const kind = (run > 1 ? LAST_THREE_LINE : LAST_THREE)[Math.ceil(rest / run)]!;
    const threes = runsOf(cards, kind, 3, run, rest).at(-1);
    if (threes) return threes;
  }
  return undefined;
}

/**
 * Every pattern but the bombs that the hand holds, those of a kind lowest first; of `size` cards only, when given.
 * A pattern that takes followers is listed once for its deciding cards.
 */
export function patternsOf(hand: readonly number[], rules: PdkRules, size?: number): Play[] {
  const plays: Play[] = [];
  for (const { kind, width, extra, runs, option } of SHAPES) {
    if (option && !rules[option]) continue;
    for (let run = runs[0]; run <= runs[1] && run * (width + extra) <= hand.length; run++)
      if (!size || run * (width + extra) === size) plays.push(...runsOf(hand, kind, width, run, run * extra));
  }
  return plays;
}
