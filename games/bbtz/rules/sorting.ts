import { without } from "../../shared/cards";
import { faceOf, groupByRank, Suit, sortByRank, suitOf } from "../../shared/poker/cards";
import { ACE, ordered, rankOf } from "../../shared/poker/ranks";
import { BBTZLogicType, logicValue, readPlay } from "./plays";
import { JOKER } from "./room";

/** A hand split into its special combinations and the ordinary cards that are left. */
export interface BBTZSortResult {
  /**
   * The combinations by slot: 0 sky bomb, 1 ground bombs, 2 same-suit straights, 3 bombs, 4 pure 510Ks,
   * 5 mixed 510Ks, 6 spare.
   */
  allMatrix: number[][][];
  /** The ordinary cards, highest first. */
  hand: number[];
}

/** Finds all combinations of one kind in cards that are sorted lowest first; no card is in two of them. */
type Step = (cards: readonly number[]) => number[][];

const skyBomb: Step = (cards) => cards.filter((card) => card === JOKER).map((card) => [card]);

const groundBombs: Step = (cards) => {
  const groups = groupByRank(cards, logicValue);
  const pairs = [...groups.keys()].filter((value) => groups.get(value)!.length >= 2);
  return fallingRuns(pairs, 4)
    .sort((a, b) => a.length - b.length || b[0]! - a[0]!)
    .map((run) => run.flatMap((value) => groups.get(value)!.slice(0, 2)));
};

const sameSuitStraights: Step = (cards) =>
  [Suit.spades, Suit.hearts, Suit.clubs, Suit.diamonds]
    .flatMap((suit) => {
      const groups = groupByRank(
        cards.filter((card) => suitOf(card) === suit),
        logicValue,
      );
      return fallingRuns([...groups.keys()], 5).map((run) => run.map((value) => groups.get(value)![0]!));
    })
    .sort((a, b) => b.length - a.length || logicValue(b[0]!) - logicValue(a[0]!));

const bombs: Step = (cards) =>
  [...groupByRank(cards, logicValue).values()].filter((group) => group.length >= 4).reverse();

const sets510K: Step = (cards) => {
  const pure = [Suit.spades, Suit.hearts, Suit.clubs, Suit.diamonds]
    .map((suit) => [suit + 5, suit + 10, suit + 13])
    .filter((set) => set.every((card) => cards.includes(card)));
  const [fives, tens, kings] = [5, 10, 13].map((face) =>
    cards.filter((card) => faceOf(card) === face && !pure.flat().includes(card)),
  );
  const mixed = fives!.map((five, i) => [five, tens![i], kings![i]]);
  return [...pure, ...mixed.filter((set): set is number[] => !set.includes(undefined))];
};

/**
 * The extraction orders. A card can serve several combinations, so whoever takes first decides the split.
 * Where `lends` is set, a long straight may in the end give away a card (see {@link lendEnd}).
 */
const ORDERS: readonly { steps: readonly Step[]; lends: boolean }[] = [
  { steps: [groundBombs, sameSuitStraights, bombs, sets510K], lends: false },
  { steps: [bombs, sets510K, sameSuitStraights, groundBombs], lends: false },
  { steps: [bombs, sameSuitStraights, sets510K, groundBombs], lends: true },
  { steps: [sameSuitStraights, bombs, sets510K, groundBombs], lends: true },
  { steps: [sets510K, sameSuitStraights, bombs, groundBombs], lends: true },
  { steps: [sameSuitStraights, sets510K, bombs, groundBombs], lends: true },
];

/**
 * Splits a hand by one of the extraction orders, 0 to 5. Order 0 takes the strongest kinds first, so it finds
 * a special combination of the best kind that the hand holds.
 */
export function splitHand(cards: readonly number[], order = 0): BBTZSortResult {
  const { steps, lends } = ORDERS[order]!;
  const found: number[][] = [];
  let rest = ordered(cards);
  const take = (group: number[]) => {
    found.push(group);
    rest = without(rest, group)!;
  };
  for (const step of [skyBomb, ...steps]) step(rest).forEach(take);
  const borrowed = lends && lendEnd(found, rest);
  if (borrowed) {
    rest.push(borrowed.end);
    take(borrowed.set);
  }
  const slotOf = (group: number[]) => BBTZLogicType.TIANZHA - readPlay(group)!.kind;
  return {
    allMatrix: Array.from({ length: 7 }, (_, slot) => found.filter((group) => slotOf(group) === slot)),
    hand: sortByRank(rest, rankOf),
  };
}

/**
 * Completes a 510K that lacks one card with the end of a same-suit straight of more than five. Cuts the end off
 * the straight and returns it with the whole set.
 */
function lendEnd(found: number[][], rest: readonly number[]): { end: number; set: number[] } | undefined {
  const ordinary = sortByRank(rest, rankOf);
  const set = [5, 10, 13].map((face) => ordinary.find((card) => faceOf(card) === face));
  const gap = set.indexOf(undefined);
  if (gap < 0 || gap !== set.lastIndexOf(undefined)) return undefined;
  for (const straight of found) {
    if (straight.length < 6 || readPlay(straight)!.kind !== BBTZLogicType.TONGHUASHUN) continue;
    const end = gap === 0 ? straight.at(-1)! : straight[0]!;
    if (faceOf(end) !== [5, 10, 13][gap]) continue;
    straight.splice(straight.indexOf(end), 1);
    return { end, set: set.map((card) => card ?? end) };
  }
  return undefined;
}

/** The unbroken runs of at least `length` values up to the ace, each from its top down. */
function fallingRuns(values: readonly number[], length: number): number[][] {
  const runs: number[][] = [];
  for (const value of values) {
    if (value > ACE) continue;
    if (runs.at(-1)?.[0] === value - 1) runs.at(-1)!.unshift(value);
    else runs.push([value]);
  }
  return runs.filter((run) => run.length >= length);
}

/** The order in which a hand lies on the table, and which of its cards are shaded as special. */
export interface Arrangement {
  cards: number[];
  special: number[];
}

/** Lays out a hand: special combinations first, split by `order`; without an order plainly by value. */
export function arrange(cards: readonly number[], order?: number): Arrangement {
  if (order === undefined) return { cards: sortByRank(cards, rankOf), special: [] };
  const { allMatrix, hand } = splitHand(cards, order);
  const special = allMatrix.flat(2);
  return { cards: [...special, ...hand], special };
}

/**
 * The order for a player who wants to see more than order 0 shows: the one that finds the most combinations, or
 * when none finds more, the first that groups the hand in another way. Nothing when the hand has no other face.
 */
export function richestOrder(cards: readonly number[]): number | undefined {
  const counts = ORDERS.map((_, order) => splitHand(cards, order).allMatrix.map((slot) => slot.length));
  const [plain = 0, ...others] = counts.map((slots) => slots.reduce((sum, count) => sum + count, 0));
  const most = Math.max(...others);
  if (most > plain) return others.lastIndexOf(most) + 1;
  const other = counts.findIndex((slots) => slots.join() !== counts[0]!.join());
  return most === plain && other > 0 ? other : undefined;
}
