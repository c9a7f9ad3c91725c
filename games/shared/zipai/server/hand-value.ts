import { allEqual, type Counts, countCards, POKER_SET } from "../cards";
import type { ZipaiCardGroup } from "../groups";
import type { ZipaiRules, ZipaiSeat } from "../seat";
import type { Shapes } from "../split";

/** What a bot thinks that things are worth, in whole groups. */
export interface Weights {
  /** a hu-xi, while the hand needs more of them, and when it has enough */
  needed: number;
  spare: number;
  /** how likely a copy that nobody has seen comes in time, for three equal cards and for other groups */
  equal: number;
  other: number;
  /** a point that is paid at once */
  point: number;
  /** the price of playing a card, for every two copies that somebody else may have as a pair */
  risk: number;
}
export const WEIGHTS: Weights = { needed: 0.3, spare: 0.01, equal: 0.12, other: 0.06, point: 0, risk: 0 };

/** Two cards, and one that makes them a group. */
interface Chance {
  readonly missing: number;
  readonly group: ZipaiCardGroup;
}
/** By the first card, then by the second one in the order of the search. */
type Chances = ReadonlyMap<number, ReadonlyMap<number, readonly Chance[]>>;

/** The search takes the cards by their numbers, small ones first. */
const ORDER = POKER_SET.slice(0, 10).flatMap((card) => [card, card + 16]);
const PLACE: Counts = [];
for (const [place, card] of ORDER.entries()) PLACE[card] = place;
const WEIGHT = ORDER.map((_, place) => 5 ** place);

const known = new WeakMap<Shapes, Chances>();

/** What every two cards can become, by the shapes of a game. */
function chancesOf(shapes: Shapes): Chances {
  const found = known.get(shapes);
  if (found) return found;
  const chances = new Map<number, Map<number, Chance[]>>();
  for (const { typ, cards } of shapes.flat()) {
    if (cards.length !== 3) continue;
    const group = { typ, cards: [...cards] };
    for (const [i, missing] of cards.entries()) {
      if (cards.indexOf(missing) !== i) continue;
      const [a, b] = cards.filter((_, j) => j !== i).sort((x, y) => PLACE[x]! - PLACE[y]!) as [
        number,
        number,
      ];
      const after = chances.get(a) ?? new Map<number, Chance[]>();
      chances.set(a, after.set(b, [...(after.get(b) ?? []), { missing, group }]));
    }
  }
  known.set(shapes, chances);
  return chances;
}

/** Judges unfinished hands: how many groups they hold or may still get, and how many hu-xi. */
export class HandValue {
  readonly #best = new Map<number, number>();
  readonly #pairs: (readonly [second: number, worth: number])[][];
  /** What can be the pair that some hands need. */
  readonly #eyes: (readonly [second: number, worth: number])[][];
  readonly #groups: (readonly [second: number, third: number, worth: number])[][];

  /** `unseen` has the copies of each card that may still come; `xi` is what a hu-xi is worth to the seat. */
  constructor(
    private readonly rules: ZipaiRules,
    unseen: Counts,
    private readonly xi: number,
    { equal, other }: Weights,
  ) {
    const worth = ({ typ, cards }: ZipaiCardGroup) => 1 + xi * rules.xi(typ, cards[0]!);
    const chances = chancesOf(rules.shapes);
    this.#pairs = ORDER.map((card) =>
      [...(chances.get(card) ?? [])].map(([second, all]) => {
        let open = 1;
        let sum = 0;
        for (const { missing, group } of all) {
          const comes = 1 - (1 - (allEqual(group.cards) ? equal : other)) ** unseen[missing]!;
          sum += open * comes * worth(group);
          open *= 1 - comes;
        }
        return [PLACE[second]!, sum] as const;
      }),
    );
    this.#eyes = ORDER.map(() => []);
    this.#groups = ORDER.map(() => []);
    for (const { typ, cards } of rules.shapes.flat()) {
      const [a, b, c] = cards.map((card) => PLACE[card]!).sort((x, y) => x - y) as [number, number, number];
      const whole = worth({ typ, cards: [...cards] });
      if (cards.length === 2) this.#eyes[a]!.push([b, whole]);
      if (cards.length === 3) this.#groups[a]!.push([b, c, whole]);
    }
  }

  /** The melds and what the hand may become. A hand with a group of four needs a pair too. */
  of({ hand, melds }: Pick<ZipaiSeat, "hand" | "melds">, needsEye: boolean): number {
    const { rules, xi } = this;
    const counts = countCards(hand);
    let sum = melds.reduce((total, { typ, cards }) => total + 1 + xi * rules.xi(typ, cards[0]!), 0);
    const left = ORDER.map((card) => counts[card]!);
    if (rules.keepsTriples)
      for (const [place, copies] of left.entries())
        if (copies >= 3) {
          left[place] = 0;
          sum += 1 + xi * rules.xi(2, ORDER[place]!);
        }
    const key = left.reduce((total, copies, place) => total + copies * WEIGHT[place]!, 0);
    return sum + this.#most(left, key, 0, needsEye);
  }

  /** The most that the cards from this place on can be worth. */
  #most(left: number[], key: number, from: number, eye: boolean): number {
    if (key === 0) return 0;
    const state = eye ? -key : key;
    const found = this.#best.get(state);
    if (found !== undefined) return found;
    let place = from;
    while (!left[place]) place++;
    left[place]!--;
    const own = key - WEIGHT[place]!;
    let top = this.#most(left, own, place, eye);
    for (const [second, worth] of eye ? this.#eyes[place]! : []) {
      if (!left[second]) continue;
      left[second]!--;
      top = Math.max(top, worth + this.#most(left, own - WEIGHT[second]!, place, false));
      left[second]!++;
    }
    for (const [second, worth] of this.#pairs[place]!) {
      if (!left[second]) continue;
      left[second]!--;
      top = Math.max(top, worth + this.#most(left, own - WEIGHT[second]!, place, eye));
      left[second]!++;
    }
    for (const [second, third, worth] of this.#groups[place]!) {
      if (!left[second] || !left[third] || (second === third && left[second] < 2)) continue;
      left[second]!--;
      left[third]!--;
      top = Math.max(top, worth + this.#most(left, own - WEIGHT[second]! - WEIGHT[third]!, place, eye));
      left[second]!++;
      left[third]!++;
    }
    left[place]!++;
    this.#best.set(state, top);
    return top;
  }
}
