import { DRAGONS, SUIT_TILES, type TileCounts, WINDS } from "./tiles";

/** What a variant asks of the shape of a hand. */
export interface Shape {
  /** Three of a kind only. */
  noRuns?: boolean;
  /** The three dragons make a run (中发白顺子). */
  dragonRuns?: boolean;
  /** Any three different winds make one (风嘴子). */
  windRuns?: boolean;
  /** The pair must be a 2, 5 or 8 (将). */
  pair258?: boolean;
}

/** Kinds that can share a group: a suit, the winds, the dragons. */
const BLOCKS = [0, 9, 18]
  .map((from) => ({ from, size: 9, suit: true, dragons: false }))
  .concat(
    { from: SUIT_TILES.length, size: WINDS.length, suit: false, dragons: false },
    { from: SUIT_TILES.length + WINDS.length, size: DRAGONS.length, suit: false, dragons: true },
  );

/** Ranks 2, 5 and 8, counted from 0. */
const isEye = (place: number): boolean => place % 3 === 1;

/** Which tiles of a block make runs: neighbours, or any three different ones. */
type Runs = "none" | "row" | "any";
const RUNS: readonly Runs[] = ["none", "row", "any"];

const runsOf = (shape: Shape, { suit, dragons }: (typeof BLOCKS)[number]): Runs => {
  if (suit) return shape.noRuns ? "none" : "row";
  if (dragons) return shape.dragonRuns ? "row" : "none";
  return shape.windRuns ? "any" : "none";
};

/** The runs to which a block's lowest tile can belong. */
function runsFrom(low: number, size: number, runs: Runs): readonly (readonly number[])[] {
  if (runs === "none") return [];
  const first = Math.min(low, size - 3);
  if (runs === "row") return [[first, first + 1, first + 2]];
  const others = Array.from({ length: size }, (_, place) => place).filter((place) => place !== low);
  return others.map((left) => [low, ...others.filter((place) => place !== left)]);
}

/**
 * Fewest wildcards with which the tiles from `at` on fall into groups, and a pair if asked for. Always the lowest
 * tile goes first, and a group takes real tiles where it can: a wildcard is never worth more in their place.
 */
function fill(counts: number[], at: number, runs: Runs, eyes: "any" | "258" | "none", pair: boolean): number {
  let low = at;
  while (counts[low] === 0) low++;
  if (low >= counts.length) return pair ? 2 : 0;

  const held = counts[low]!;
  const rest = (taken: number, pairLeft: boolean) => {
    counts[low] = held - taken;
    const wild = fill(counts, low, runs, eyes, pairLeft);
    counts[low] = held;
    return wild;
  };
  let best = 3 - Math.min(held, 3) + rest(Math.min(held, 3), pair);
  if (pair && (eyes === "any" || (eyes === "258" && isEye(low))))
    best = Math.min(best, 2 - Math.min(held, 2) + rest(Math.min(held, 2), false));
  for (const run of runsFrom(low, counts.length, runs)) {
    const taken = run.filter((place) => counts[place]! > 0);
    for (const place of taken) counts[place]!--;
    best = Math.min(best, 3 - taken.length + fill(counts, low, runs, eyes, pair));
    for (const place of taken) counts[place]!++;
  }
  return best;
}

/** Answers of {@link fill} for whole blocks: hands have few different ones, and a search for waits repeats most. */
const known = new Map<number, number>();

function missing(hand: TileCounts, block: (typeof BLOCKS)[number], shape: Shape, pair: boolean): number {
  const runs = runsOf(shape, block);
  const eyes = !shape.pair258 ? "any" : block.suit ? "258" : "none";
  const counts = hand.counts.slice(block.from, block.from + block.size);
  let key = block.size;
  for (const count of counts) key = key * 9 + count;
  key = ((key * 3 + RUNS.indexOf(runs)) * 3 + ["any", "258", "none"].indexOf(eyes)) * 2 + Number(pair);
  let wild = known.get(key);
  if (wild === undefined) known.set(key, (wild = fill(counts, 0, runs, eyes, pair)));
  return wild;
}

/** For each block the wildcards with which it falls into groups of three. */
const missingGroups = (hand: TileCounts, shape: Shape) =>
  BLOCKS.map((block) => missing(hand, block, shape, false));

const total = (numbers: readonly number[], more = 0): number => numbers.reduce((sum, one) => sum + one, more);

/** Whether the tiles are groups of three. */
export const isGroups = (hand: TileCounts, shape: Shape = {}): boolean =>
  total(hand.counts, hand.wild) % 3 === 0 && total(missingGroups(hand, shape)) <= hand.wild;

/** Whether the tiles are one pair and otherwise groups of three. */
export function isComplete(hand: TileCounts, shape: Shape = {}): boolean {
  if (total(hand.counts, hand.wild) % 3 !== 2) return false;
  const groups = missingGroups(hand, shape);
  const all = total(groups);
  return BLOCKS.some((block, i) => all - groups[i]! + missing(hand, block, shape, true) <= hand.wild);
}

/** Seven pairs: how many twins among them are four of a kind, or nothing when the hand is none. */
export function sevenPairs({ counts, wild }: TileCounts): number | undefined {
  const odd = counts.filter((count) => count % 2 === 1).length;
  if (total(counts, wild) !== 14 || odd > wild) return undefined;
  // An odd tile takes one wildcard; the others then turn pairs into fours, two wildcards each.
  const fours = counts.filter((count) => count > 2).length;
  return Math.min(3, fours + Math.floor((wild - odd) / 2));
}

/** Thirteen orphans: each end tile, wind and dragon once, and one of them again. */
export function thirteenOrphans({ counts, wild }: TileCounts): boolean {
  const isOrphan = (place: number) => place >= SUIT_TILES.length || place % 9 === 0 || place % 9 === 8;
  const twins = counts.filter((count) => count === 2).length;
  return (
    total(counts, wild) === 14 &&
    twins < 2 &&
    counts.every((count, place) => count === 0 || (isOrphan(place) && count < 3))
  );
}

/** A suit from 1 to 9 beside an otherwise complete hand (一条龙). */
export function hasStraight(hand: TileCounts, shape: Shape): boolean {
  return [0, 9, 18].some((from) => {
    const counts = [...hand.counts];
    let wild = hand.wild;
    for (let place = from; place < from + 9; place++) {
      if (counts[place]! > 0) counts[place]!--;
      else wild--;
    }
    return wild >= 0 && isComplete({ counts, wild }, shape);
  });
}
