/** Patterns and hints for loose cards. The tables of this game play with ready-made groups instead (`groups.ts`). */
import { faceOf, Suit, suitOf } from "../../shared/poker/cards";
import { type PackRules, searchBomb } from "../../shared/poker/many-packs/bombs";
import { leadHints, searchDouble, searchSingle, searchThree } from "../../shared/poker/many-packs/hints";
import {
  isBomb,
  isDouble,
  isLineOfSets,
  isSingle,
  isThree,
  ordered,
  rankOf,
  TWO,
} from "../../shared/poker/many-packs/patterns";
import { THLLogicType } from "./groups";

/** The room options that the searches read. Rooms are created without them: nothing is carried, and the xi counts. */
export interface THLPackParams {
  jiFuPai?: number;
  keDaiPai?: boolean;
}

const rulesOf = ({ jiFuPai, keDaiPai }: THLPackParams): PackRules => ({
  threePacks: jiFuPai === 3,
  attachments: keDaiPai === true,
});

/** The rank with the jokers right above the two. */
export const getLogicValue = (card: number): number =>
  suitOf(card) === Suit.joker ? faceOf(card) + 2 : rankOf(card);

/**
 * Whether each card's neighbour `step` cards further on is one rank away: up or down in the order given, or, in any
 * order, down from the king with the ace and the two at the low end.
 */
export function isLine(cards: readonly number[], step = 1): boolean {
  if (cards.length <= step || cards.length === 1 || cards.length % step > 0) return false;
  const goes = (values: number[], by: number) =>
    values.slice(step).every((value, i) => value - values[i]! === by);
  const values = cards.map(getLogicValue);
  const faces = cards.map(faceOf).sort((a, b) => b - a);
  return goes(values, -1) || goes(values, 1) || goes(faces, -1);
}

export const isSingleLine = (cards: readonly number[]): boolean =>
  cards.length >= 5 && getLogicValue(cards[0]!) <= TWO && isLine(cards);
export const isDoubleLine = (cards: readonly number[]): boolean => isLineOfSets(cards, 2, isDouble, isLine);
export const isThreeLine = (cards: readonly number[]): boolean => isLineOfSets(cards, 3, isThree, isLine);
/** Four pairs of equal cards, of one rank or of several. */
export { isFourPairs as isDiZha } from "../../shared/poker/many-packs/patterns";

/** The kind of loose cards. A tong hua is never recognised: only the server makes one. */
export function getCardType(cards: readonly number[]): THLLogicType {
  if (isSingle(cards)) return THLLogicType.SINGLE;
  if (isDouble(cards)) return THLLogicType.DOUBLE;
  if (isThree(cards)) return THLLogicType.THREE;
  return isBomb(cards) ? THLLogicType.BOMB : THLLogicType.ERROR;
}

/** What to lead with. */
export const tishi = (hand: readonly number[], params: THLPackParams = {}): number[][] =>
  leadHints(hand, rulesOf(params));

/** What beats a play of `count` cards of this kind and rank. */
export function searchResultForCardType(
  hand: readonly number[],
  count: number,
  kind: THLLogicType,
  rank = 0,
  params: THLPackParams = {},
): number[][] {
  const rules = rulesOf(params);
  switch (kind) {
    case THLLogicType.SINGLE:
      return searchSingle(hand, rules, rank);
    case THLLogicType.DOUBLE:
      return searchDouble(hand, rules, rank);
    case THLLogicType.THREE:
      return searchThree(hand, rules, rank);
    case THLLogicType.BOMB:
      return searchBomb(hand, rules, rank, count).found;
    default:
      console.warn("未处理的类型", kind);
      return [];
  }
}

/** Straights of `size` cards that begin above `above`; aces and twos may also begin one, as 1 and 2. */
export function searchSingleLine(hand: readonly number[], above = 0, size = 5): number[][] {
  const high = ordered(hand).map((card) => ({ card, value: getLogicValue(card) }));
  const low = high
    .filter(({ card }) => suitOf(card) !== Suit.joker && faceOf(card) <= 2)
    .map(({ card }) => ({ card, value: faceOf(card) }));
  const all = [...low, ...high].filter(({ value }) => value <= TWO);
  return all.flatMap((first) => {
    const others = Array.from({ length: size - 1 }, (_, i) =>
      all.find(({ value }) => value === first.value + i + 1),
    );
    const line = [first, ...others].flatMap((entry) => (entry ? [entry.card] : []));
    return first.value > above && line.length === size && isSingleLine(line) ? [line] : [];
  });
}
