import { groupOf, type RowPlace, type SSSCardGroup } from "./groups";
import { readRow, SSSLogicType, type SSSOrder } from "./rows";
import { specialHand } from "./special";
import { ALL, FIVES, PAIRS, pick, THREES } from "./splits";

const { THREE, HU_LU, TIE_ZHI, TONG_HUA_SHUN, WU_TONG } = SSSLogicType;

/** Points of a row that wins, by place (back, middle, front) and kind; every other row wins one. */
const POINTS: readonly Readonly<Record<number, number>>[] = [
  { [TIE_ZHI]: 4, [TONG_HUA_SHUN]: 5, [WU_TONG]: 10 },
  { [HU_LU]: 2, [TIE_ZHI]: 8, [TONG_HUA_SHUN]: 10, [WU_TONG]: 20 },
  { [THREE]: 3 },
];

/** The points that a row of this kind takes from an opponent whose row it beats. */
export const pointsOf = (kind: SSSLogicType, place: RowPlace): number => POINTS[place]![kind] ?? 1;

/**
 * How strong opponents' rows are: for each place the strengths that 5, 10, 15 ... 95 of 100 rows stay below, taken
 * from 14,000 hands arranged with these very numbers. A strength reads as kind, pairs in a flush, cards.
 */
const LADDERS: readonly (readonly number[])[] = [
  [
    0x3072300, 0x30a4500, 0x5050000, 0x6080000, 0x60a0000, 0x60d0000, 0x60f0000, 0x70b9500, 0x70cb900,
    0x70db900, 0x70e9800, 0x70ec900, 0x70edb00, 0x8030000, 0x8060000, 0x8080000, 0x80b0000, 0x80d0000,
    0x9020000,
  ],
  [
    0x2069500, 0x209a500, 0x20b9300, 0x20cb700, 0x20dba00, 0x20ea500, 0x20ed400, 0x3054300, 0x3082300,
    0x3096400, 0x30a8300, 0x30ba400, 0x30d9600, 0x5060000, 0x6060000, 0x6080000, 0x60b0000, 0x60f0000,
    0x70cba00,
  ],
  [
    0x10b8600, 0x10cb800, 0x10da900, 0x10dc900, 0x10e9700, 0x10eba00, 0x10ecb00, 0x10eda00, 0x10edc00,
    0x203d000, 0x206a000, 0x2086000, 0x209b000, 0x20ad000, 0x20bd000, 0x20ca000, 0x20d7000, 0x20dc000,
    0x20ea000,
  ],
];
const TOP_STRENGTH = 0xc000000;

/** The share of opponents' rows that a row beats in its place, from 0 to 1. */
function chanceOf(strength: number, place: RowPlace): number {
  const steps = LADDERS[place]!;
  const above = steps.findIndex((step) => step > strength);
  const passed = above < 0 ? steps.length : above;
  const from = steps[passed - 1] ?? 0;
  const to = steps[passed] ?? TOP_STRENGTH;
  return (passed + (strength - from) / (to - from)) / (steps.length + 1);
}

interface Candidate {
  /** The choices of the back, middle and front row. */
  rows: readonly [number, number, number];
  worth: number;
}

/**
 * Good arrangements of thirteen cards, the best first: a special hand if they make one, then of every combination
 * of kinds the arrangement that promises most points, without those that are weaker in each row.
 */
export function recommend(hand: readonly number[], order?: SSSOrder, most = 5): SSSCardGroup[][] {
  const strengths = new Int32Array(ALL + 1);
  const kinds = new Uint8Array(ALL + 1);
  const worths = [new Float64Array(ALL + 1), new Float64Array(ALL + 1), new Float64Array(ALL + 1)] as const;
  const rank = (bits: number, places: readonly RowPlace[]) => {
    const { kind, strength } = readRow(pick(hand, bits), order);
    strengths[bits] = strength;
    kinds[bits] = kind;
    // A row that wins takes its points, and one that loses would have given one away.
    for (const place of places) worths[place][bits] = chanceOf(strength, place) * (pointsOf(kind, place) + 1);
  };
  for (const bits of FIVES) rank(bits, [0, 1]);
  for (const bits of THREES) rank(bits, [2]);

  const best = new Map<number, Candidate>();
  for (const [one, other] of PAIRS) {
    const front = ALL ^ one ^ other;
    const [back, middle] = strengths[one]! >= strengths[other]! ? [one, other] : [other, one];
    if (strengths[front]! > strengths[middle]!) continue;
    const worth = worths[0][back]! + worths[1][middle]! + worths[2][front]!;
    const combination = (kinds[back]! << 8) | (kinds[middle]! << 4) | kinds[front]!;
    if (worth > (best.get(combination)?.worth ?? 0))
      best.set(combination, { rows: [back, middle, front], worth });
  }

  const candidates = [...best.values()].sort((a, b) => b.worth - a.worth);
  const outdone = ({ rows }: Candidate, at: number) =>
    candidates
      .slice(0, at)
      .some((other) => other.rows.every((bits, i) => strengths[bits]! >= strengths[rows[i]!]!));
  const ordinary = candidates
    .filter((candidate, at) => !outdone(candidate, at))
    .map(({ rows }) => rows.map((bits) => groupOf(pick(hand, bits), order)));
  const special = specialHand(hand);
  return [...(special ? [special] : []), ...ordinary].slice(0, most);
}

/** The first arrangement that is allowed, however bad. */
export function anyArrangement(hand: readonly number[], order?: SSSOrder): SSSCardGroup[] {
  const strength = (cards: readonly number[]) => readRow(cards, order).strength;
  for (const [one, other] of PAIRS) {
    const fives = [pick(hand, one), pick(hand, other)].sort((a, b) => strength(b) - strength(a));
    const front = pick(hand, ALL ^ one ^ other);
    if (strength(front) <= strength(fives[1]!)) return [...fives, front].map((row) => groupOf(row, order));
  }
  throw new Error(`No arrangement for ${hand}`);
}
