import { without } from "../../shared/cards";
import { groupByRank, suitOf } from "../../shared/poker/cards";
import { equalCards, rankOf } from "../../shared/poker/many-packs/patterns";

/** Kinds of a group. A bomb beats every lower kind, a tong hua every bomb. */
export enum THLLogicType {
  ERROR = 0,
  SINGLE = 1,
  DOUBLE = 2,
  THREE = 3,
  BOMB = 4,
  /** 同花: the same card many times. */
  TONG_HUA = 5,
}

/** One ready-made group: hands are dealt in groups, and a play is always one whole group. */
export interface CardLayerData {
  /** Names the group within its hand; a play sends nothing else. */
  id: number;
  type: THLLogicType;
  cards: number[];
  color: number;
  /** The group's rank, 3 to 15 (two). */
  value: number;
}

/** How many equal cards make a tong hua. */
const TONG_HUA_SIZE = 4;

const suitOfGroup = (group: CardLayerData): number => suitOf(group.cards[0] ?? 0);

/** The groups of a dealt hand, highest rank first. Every tong hua stands alone, what is left of a rank together. */
export function dealGroups(hand: readonly number[]): CardLayerData[] {
  const sets = [...groupByRank(hand, rankOf).values()].reverse().flatMap((cards) => {
    const tongHua = equalCards(cards).filter((same) => same.length >= TONG_HUA_SIZE);
    const rest = without(cards, tongHua.flat())!;
    return [
      ...tongHua.map((same) => ({ type: THLLogicType.TONG_HUA, cards: same })),
      ...(rest.length > 0 ? [{ type: Math.min(rest.length, THLLogicType.BOMB), cards: rest }] : []),
    ];
  });
  return sets.map(({ type, cards }, i) => ({
    id: i + 1,
    type,
    cards,
    color: suitOf(cards[0]!),
    value: rankOf(cards[0]!),
  }));
}

/** Whether a group may be played here; any group may lead. */
export function canPlay(group: CardLayerData, last?: CardLayerData): boolean {
  if (!last?.cards.length) return true;
  if (group.type !== last.type) return group.type > last.type && group.type >= THLLogicType.BOMB;
  if (group.type >= THLLogicType.BOMB && group.cards.length !== last.cards.length)
    return group.cards.length > last.cards.length;
  if (group.value !== last.value) return group.value > last.value;
  return group.type === THLLogicType.TONG_HUA && suitOfGroup(group) > suitOfGroup(last);
}

/** The groups that may be played here, weakest first. */
export const playable = (groups: readonly CardLayerData[], last?: CardLayerData): CardLayerData[] =>
  groups
    .filter((group) => canPlay(group, last))
    .sort(
      (a, b) =>
        a.type - b.type ||
        a.cards.length - b.cards.length ||
        a.value - b.value ||
        suitOfGroup(a) - suitOfGroup(b),
    );
