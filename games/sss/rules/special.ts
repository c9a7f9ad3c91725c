import { sortByRank, suitOf } from "../../shared/poker/cards";
import { groupOf, type SSSCardGroup } from "./groups";
import { isFlush, rankOf, SSSLogicType, straightTop } from "./rows";
import { ALL, FIVES, pick } from "./splits";

/** What each special hand scores against every opponent. */
export const typeScore: Readonly<Record<number, number>> = {
  [SSSLogicType.SAN_TONG_HUA]: 4,
  [SSSLogicType.SAN_SHUN_ZI]: 4,
  [SSSLogicType.LIU_DUI_BAN]: 4,
  [SSSLogicType.WU_DUI_CHONG_SAN]: 5,
  [SSSLogicType.SI_TAO_CHONG_SAN]: 6,
  [SSSLogicType.COU_YI_SE]: 10,
  [SSSLogicType.QUAN_XIAO]: 10,
  [SSSLogicType.QUAN_DA]: 10,
  [SSSLogicType.SAN_FEN_TIAN_XIA]: 20,
  [SSSLogicType.SAN_TONG_HUA_SHUN]: 20,
  [SSSLogicType.SHI_ER_HUANG_ZU]: 24,
  [SSSLogicType.YI_TIAO_LONG]: 54,
  [SSSLogicType.QING_LONG]: 108,
};

type Rows = readonly (readonly number[])[];

/** The hand in three rows that all pass the test, the back row first; nothing when there is no such arrangement. */
function inThreeRows(
  hand: readonly number[],
  passes: (cards: readonly number[]) => boolean,
): Rows | undefined {
  const rows = FIVES.filter((bits) => passes(pick(hand, bits)));
  // From the low end, so that the front row gets the higher cards.
  for (const back of rows)
    for (const middle of [...rows].reverse()) {
      if (back & middle) continue;
      const front = pick(hand, ALL ^ back ^ middle);
      if (passes(front)) return [pick(hand, back), pick(hand, middle), front];
    }
  return undefined;
}

/** Tests from the dearest hand down. Cards come sorted by value, with how many values occur how often. */
const TESTS: readonly [
  SSSLogicType,
  (cards: readonly number[], values: Values) => boolean | Rows | undefined,
][] = [
  [SSSLogicType.QING_LONG, (cards, { times }) => times(1) === 13 && isFlush(cards)],
  [SSSLogicType.YI_TIAO_LONG, (_, { times }) => times(1) === 13],
  [SSSLogicType.SHI_ER_HUANG_ZU, (_, { low }) => low > 10],
  [
    SSSLogicType.SAN_TONG_HUA_SHUN,
    (cards) => inThreeRows(cards, (row) => isFlush(row) && straightTop(row) > 0),
  ],
  [SSSLogicType.SAN_FEN_TIAN_XIA, (_, { times }) => times(4) === 3],
  [SSSLogicType.QUAN_DA, (_, { low }) => low > 7],
  [SSSLogicType.QUAN_XIAO, (_, { high }) => high < 11],
  [SSSLogicType.COU_YI_SE, (cards) => new Set(cards.map((card) => suitOf(card) & 0x10)).size === 1],
  [SSSLogicType.SI_TAO_CHONG_SAN, (_, { times }) => times(3) === 4],
  [SSSLogicType.WU_DUI_CHONG_SAN, (_, { pairs, times }) => pairs === 5 && times(3) === 1],
  [SSSLogicType.LIU_DUI_BAN, (_, { pairs }) => pairs === 6],
  [SSSLogicType.SAN_SHUN_ZI, (cards) => inThreeRows(cards, (row) => straightTop(row) > 0)],
  [SSSLogicType.SAN_TONG_HUA, (cards) => inThreeRows(cards, isFlush)],
];

interface Values {
  low: number;
  high: number;
  /** How many values occur exactly so many times. */
  times: (count: number) => number;
  /** Pairs, a four of a kind counting as two. */
  pairs: number;
}

function valuesOf(cards: readonly number[]): Values {
  const values = cards.map(rankOf);
  const counts = [...new Set(values)].map((value) => values.filter((other) => other === value).length);
  const times = (count: number) => counts.filter((other) => other === count).length;
  return { low: Math.min(...values), high: Math.max(...values), times, pairs: 2 * times(4) + times(2) };
}

/** The special hand that thirteen cards make, the one that scores most, arranged; nothing for an ordinary hand. */
export function specialHand(hand: readonly number[]): SSSCardGroup[] | undefined {
  const cards = sortByRank(hand, rankOf);
  const values = valuesOf(cards);
  for (const [kind, test] of TESTS) {
    const found = test(cards, values);
    if (!found) continue;
    const rows = found === true ? [cards.slice(8), cards.slice(3, 8), cards.slice(0, 3)] : found;
    const [back, ...others] = rows.map((row) => groupOf(row));
    return [{ ...back!, cardsType: kind }, ...others];
  }
  return undefined;
}
