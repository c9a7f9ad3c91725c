import {
  isBomb,
  isDouble,
  isFourPairs,
  isLineOfSets,
  isOneRank,
  isSingle,
  isThree,
  isTongZi,
  isXi,
  ordered,
  rankOf,
} from "../../shared/poker/many-packs/patterns";

/** The jokers of this game carry their own codes, in the hand, in messages and as picture names alike. */
export const SMALL_JOKER = 0x41;
export const BIG_JOKER = 0x42;

/** Pattern kinds, numbered as the server names them. From BOMB on, a higher kind beats every lower one. */
export enum DTZLogicType {
  ERROR = 0,
  SINGLE = 1,
  DOUBLE = 2,
  THREE = 3,
  DOUBLE_LINE = 4,
  /** A plane: neighbouring threes. */
  THREE_LINE = 5,
  BOMB = 6,
  /** 筒子: the same card three times. */
  TONGZI = 7,
  /** 地炸: two of every suit of one rank; only with three packs. */
  DIZHA = 8,
  /** 喜: the same card four times. */
  XI = 9,
}

/** The room options that the rules read. */
export interface DTZParams {
  /** Packs: 3, 4, or 5 for the four-xi play. */
  jiFuPai?: number;
  /** 1 when threes and planes may carry other cards. */
  keDaiPai?: number;
}

export const isDiZha = (cards: readonly number[]): boolean => isFourPairs(cards) && isOneRank(cards);

/** True when the ranks rise by one, or fall by one, from each card to the next. */
export function isLine(cards: readonly number[]): boolean {
  const steps = cards.slice(1).map((card, i) => rankOf(card) - rankOf(cards[i]!));
  return Math.abs(steps[0] ?? 0) === 1 && steps.every((step) => step === steps[0]);
}

export const isDoubleLine = (cards: readonly number[]): boolean => isLineOfSets(cards, 2, isDouble, isLine);
export const isThreeLine = (cards: readonly number[]): boolean => isLineOfSets(cards, 3, isThree, isLine);

const TESTS: [DTZLogicType, (cards: readonly number[]) => boolean][] = [
  [DTZLogicType.SINGLE, isSingle],
  [DTZLogicType.DOUBLE, isDouble],
  [DTZLogicType.DOUBLE_LINE, isDoubleLine],
  [DTZLogicType.THREE, isThree],
  [DTZLogicType.THREE_LINE, isThreeLine],
  [DTZLogicType.DIZHA, isDiZha],
  [DTZLogicType.TONGZI, isTongZi],
  [DTZLogicType.XI, isXi],
  [DTZLogicType.BOMB, isBomb],
];

/** The kind of a set of cards in any order. Threes with other cards attached have no kind of their own: ERROR. */
export function getCardType(cards: readonly number[]): DTZLogicType {
  const inOrder = ordered(cards);
  return TESTS.find(([, test]) => test(inOrder))?.[0] ?? DTZLogicType.ERROR;
}

/** The kind as it counts in a room: without three packs there is no dizha, and eight of a rank are a bomb. */
export function kindIn(cards: readonly number[], params: DTZParams): DTZLogicType {
  const kind = getCardType(cards);
  return kind === DTZLogicType.DIZHA && params.jiFuPai !== 3 ? DTZLogicType.BOMB : kind;
}
