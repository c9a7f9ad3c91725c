import type { Shape } from "./complete";
import { DRAGONS, SUIT_TILES, type TileCounts, WINDS } from "./tiles";

/** Kinds that can share a group, by their places in {@link TileCounts}. */
const WIND = SUIT_TILES.length;
const DRAGON = WIND + WINDS.length;
const BLOCKS = [
  { from: 0, size: 9 },
  { from: 9, size: 9 },
  { from: 18, size: 9 },
  { from: WIND, size: WINDS.length },
  { from: DRAGON, size: DRAGONS.length },
];

const GROUPS = 4;
/** Places in the lists below: for each number of groups, without and with a pair. */
const SIZE = 2 * (GROUPS + 1);

/** Runs that have begun and need this rank, or this one and the next: no hand has use for more than two of each. */
const RUNS = 3;

/**
 * How many tiles of a block find a place in so many groups, and a pair. Only groups of which two tiles are there count.
 * Goes from rank to rank. Many ways lead to the same state, with as many runs begun and groups and pairs used up; only
 * the best of them goes on.
 */
function search(counts: readonly number[], runs: boolean, eyes: "any" | "258" | "none"): Int8Array {
  let reached = new Int8Array(RUNS * RUNS * SIZE).fill(-1);
  reached[0] = 0;
  const isHeld = (rank: number) => Number(counts[rank]! > 0);
  for (const [rank, held] of counts.entries()) {
    const next = new Int8Array(reached.length).fill(-1);
    const mayPair = held > 0 && (eyes === "any" || (eyes === "258" && rank % 3 === 1));
    const mayRun = runs && rank + 2 < counts.length && isHeld(rank) + isHeld(rank + 1) + isHeld(rank + 2) > 1;
    for (const [state, used] of reached.entries()) {
      if (used < 0) continue;
      const place = state % SIZE;
      const ending = Math.floor(state / SIZE) % RUNS;
      const begun = Math.floor(state / SIZE / RUNS);
      for (let twins = 0; twins <= Number(mayPair && place % 2 === 0); twins++)
        for (let triplets = 0; triplets <= held >> 1; triplets++)
          for (let more = 0; more <= (mayRun ? 2 : 0); more++) {
            const then = place + 2 * (triplets + more) + twins;
            if (then >= SIZE) break;
            const taken = Math.min(held, begun + ending + more + 3 * triplets + 2 * twins);
            const to = (more * RUNS + begun) * SIZE + then;
            if (used + taken > next[to]!) next[to] = used + taken;
          }
    }
    reached = next;
  }
  return reached.slice(0, SIZE);
}

/** The same for winds of which any three make a run: few enough to try all groups. */
function searchWinds(counts: readonly number[]): Int8Array {
  const best = new Int8Array(SIZE).fill(-1);
  const triplets = counts.map((_, wind) => counts.map((_, other) => (other === wind ? 3 : 0)));
  const runs = counts.map((_, left) => counts.map((_, other) => Number(other !== left)));
  const kinds = [...triplets, ...runs];
  const go = (from: number, groups: number, needed: readonly number[]) => {
    for (let twin = -1; twin < counts.length; twin++) {
      const place = 2 * groups + Number(twin >= 0);
      const used = counts.reduce(
        (sum, held, wind) => sum + Math.min(held, needed[wind]! + (wind === twin ? 2 : 0)),
        0,
      );
      if (used > best[place]!) best[place] = used;
    }
    if (groups < GROUPS)
      for (let kind = from; kind < kinds.length; kind++)
        go(
          kind,
          groups + 1,
          needed.map((need, wind) => need + kinds[kind]![wind]!),
        );
  };
  go(
    0,
    0,
    counts.map(() => 0),
  );
  return best;
}

/** Blocks come again and again while one hand is thought over. */
const known = new Map<number, Int8Array>();
const MOST_KNOWN = 50_000;

function blockOf(hand: TileCounts, { from, size }: (typeof BLOCKS)[number], shape: Shape): Int8Array {
  const isSuit = from < WIND;
  const runs = isSuit ? !shape.noRuns : from === DRAGON && !!shape.dragonRuns;
  const eyes = !shape.pair258 ? "any" : isSuit ? "258" : "none";
  let key = size;
  for (let place = from; place < from + size; place++) key = key * 5 + hand.counts[place]!;
  const anyWinds = from === WIND && !!shape.windRuns;
  key = (key * 2 + Number(runs || anyWinds)) * 3 + (eyes === "any" ? 0 : eyes === "258" ? 1 : 2);
  let found = known.get(key);
  if (!found) {
    if (known.size > MOST_KNOWN) known.clear();
    const counts = hand.counts.slice(from, from + size);
    found = anyWinds ? searchWinds(counts) : search(counts, runs, eyes);
    known.set(key, found);
  }
  return found;
}

/** How many tiles a hand lacks to be `groups` groups and a pair; 0 when it is complete. */
export function lacking(hand: TileCounts, groups: number, shape: Shape = {}): number {
  let best: Int8Array | undefined;
  let tiles = 0;
  for (const block of BLOCKS) {
    let held = 0;
    for (let place = block.from; place < block.from + block.size; place++) held += hand.counts[place]!;
    if (held === 0) continue;
    tiles += held;
    const found = blockOf(hand, block, shape);
    best = best ? joined(best, found) : found;
  }
  let most = 0;
  for (let place = 0; best && place <= 2 * groups + 1; place++) {
    const used = best[place]!;
    // Any tile that is left begins a group.
    if (used >= 0) most = Math.max(most, used + Math.min(tiles - used, groups - (place >> 1)));
  }
  return Math.max(0, 3 * groups + 2 - most - hand.wild);
}

/** The same for two blocks together. */
function joined(one: Int8Array, other: Int8Array): Int8Array {
  const both = new Int8Array(SIZE).fill(-1);
  for (let a = 0; a < SIZE; a++)
    for (let b = 0; one[a]! >= 0 && a + b < SIZE; b++) {
      // Two pairs are one too many.
      if (other[b]! < 0 || (a & b & 1) === 1) continue;
      const used = one[a]! + other[b]!;
      if (used > both[a + b]!) both[a + b] = used;
    }
  return both;
}

/** How many tiles a hand lacks to be seven pairs. */
export function lackingPairs({ counts, wild }: TileCounts): number {
  let [pairs, singles] = [0, 0];
  for (const count of counts) {
    pairs += count >> 1;
    singles += count & 1;
  }
  return Math.max(0, 14 - 2 * Math.min(7, pairs) - Math.min(singles, Math.max(0, 7 - pairs)) - wild);
}
