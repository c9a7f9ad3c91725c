/** Splitting a hand into groups for the most hu-xi: the search behind every hu. */
import { BIG, type Counts, caseOf, numberOf, otherCase, POKER_SET } from "./cards";
import { CardGroupType } from "./codes";
import type { CountedGroup } from "./groups";

/** How cards can go together in a hand. */
export type Kind = "pair" | "triple" | "quad" | "run" | "2710" | "1510" | "mixed" | "half 2710";

/** One way to group a hand's cards around a first one. */
export interface Shape {
  readonly kind: Kind;
  readonly typ: CardGroupType;
  readonly cards: readonly number[];
  /** How many copies of its first card must be there: equal cards are taken all or not at all. */
  readonly exactly: number | undefined;
  /** What taking it subtracts from the number that stands for a hand's counts. */
  readonly weight: number;
}

/** Shapes by the card that leads them, each list in the order in which a search tries them. */
export type Shapes = readonly (readonly Shape[])[];

/** A hand's counts as one number has a digit from 0 to 4 for each card, worth this much. */
const WEIGHT: number[] = [];
for (const [i, card] of POKER_SET.entries()) WEIGHT[card] = 5 ** i;

function shapesLedBy(card: number): Shape[] {
  const shapes: Shape[] = [];
  const add = (kind: Kind, typ: CardGroupType, ...cards: number[]) => {
    const equals = kind === "pair" || kind === "triple" || kind === "quad" || kind === "mixed";
    shapes.push({
      kind,
      typ,
      cards,
      exactly: equals ? cards.filter((c) => c === card).length : undefined,
      weight: cards.reduce((sum, c) => sum + WEIGHT[c]!, 0),
    });
  };
  const { T_DUI, T_CAN, T_TI, T_JU, T_JU123, T_JU2710, T_JU1510 } = CardGroupType;
  const n = numberOf(card);
  const seven = caseOf(card) + 7;
  const ten = caseOf(card) + 10;
  const other = otherCase(card);
  add("pair", T_DUI, card, card);
  add("triple", T_CAN, card, card, card);
  add("quad", T_TI, card, card, card, card);
  if (n <= 8) add("run", n === 1 ? T_JU123 : T_JU, card, card + 1, card + 2);
  if (n === 2) add("2710", T_JU2710, card, seven, ten);
  if (n === 1) add("1510", T_JU1510, card, card + 4, ten);
  add("mixed", T_JU, card, card, other);
  add("mixed", T_JU, card, other, other);
  if (n === 2) add("half 2710", T_DUI, card, seven);
  if (n === 2 || n === 7) add("half 2710", T_DUI, card, ten);
  return shapes;
}

const SHAPES: Shapes = Array.from({ length: BIG + 11 }, (_, card) =>
  POKER_SET.includes(card) ? shapesLedBy(card) : [],
);

const ofKinds = new Map<string, Shapes>();

/** The shapes of these kinds: the same list for all rooms that play with them. */
export function shapesOf(...kinds: readonly Kind[]): Shapes {
  const key = kinds.join();
  const shapes = ofKinds.get(key) ?? SHAPES.map((led) => led.filter(({ kind }) => kinds.includes(kind)));
  ofKinds.set(key, shapes);
  return shapes;
}

/** What a hand may be split into. */
export interface SplitRules {
  readonly shapes: Shapes;
  /** Hu-xi of a group of this type that `first` leads. */
  xi(typ: CardGroupType, first: number): number;
}

/** A pair, or what stands for it: a hand has one at most. */
const isEye = ({ cards }: Shape) => cards.length === 2;

const NO_SPLIT = Number.NEGATIVE_INFINITY;

/**
 * The split of all counted cards with the most hu-xi, or nothing when they do not come out even. `eye` allows
 * one pair. Of equal splits it is the one that trying the cards in the order of POKER_SET meets first.
 *
 * The best total is worked out from the lowest number upwards, remembered by what is left of the hand; the
 * groups are then read off by following that total.
 */
export function bestSplit(
  counts: Counts,
  eye: boolean,
  { shapes, xi }: SplitRules,
): { xi: number; groups: CountedGroup[] } | undefined {
  if (counts.some((copies) => copies > 4)) return undefined;
  const left = [...counts];
  const known = new Map<number, number>();

  const fits = (shape: Shape, eyeFree: boolean) => {
    const { cards, exactly } = shape;
    if (isEye(shape) && !eyeFree) return false;
    if (exactly !== undefined && left[cards[0]!] !== exactly) return false;
    const last = cards.at(-1)!;
    return left[cards[1]!]! > 0 && left[last]! >= (cards.length > 2 && cards[1] === last ? 2 : 1);
  };
  const take = ({ cards }: Shape, copies: 1 | -1) => {
    for (const card of cards) left[card]! -= copies;
  };
  /** The shape's own hu-xi and the most that the rest can still bring. */
  const worth = (shape: Shape, key: number, eyeFree: boolean): number => {
    take(shape, 1);
    const rest = most(key - shape.weight, eyeFree && !isEye(shape));
    take(shape, -1);
    return rest + xi(shape.typ, shape.cards[0]!);
  };
  /** The most hu-xi that the cards left can bring; `key` stands for them. */
  const most = (key: number, eyeFree: boolean): number => {
    if (key === 0) return 0;
    const state = eyeFree ? -key : key;
    let top = known.get(state);
    if (top !== undefined) return top;
    top = NO_SPLIT;
    let n = 1;
    while (!left[n] && !left[n + BIG]) n++;
    for (const card of [n, n + BIG])
      if (left[card])
        for (const shape of shapes[card]!)
          if (fits(shape, eyeFree)) top = Math.max(top, worth(shape, key, eyeFree));
    known.set(state, top);
    return top;
  };

  let key = POKER_SET.reduce((sum, card) => sum + left[card]! * WEIGHT[card]!, 0);
  const total = most(key, eye);
  if (total === NO_SPLIT) return undefined;
  const groups: CountedGroup[] = [];
  for (let rest = total; key > 0; ) {
    const next = POKER_SET.filter((card) => left[card])
      .flatMap((card) => shapes[card]!)
      .find((shape) => fits(shape, eye) && worth(shape, key, eye) === rest)!;
    const group = { typ: next.typ, cards: [...next.cards], xi: xi(next.typ, next.cards[0]!) };
    take(next, 1);
    key -= next.weight;
    eye &&= !isEye(next);
    rest -= group.xi;
    groups.push(group);
  }
  return { xi: total, groups };
}
