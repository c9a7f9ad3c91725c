import { FACE_NAMES, faceOf, groupByRank, suitOf } from "../../shared/poker/cards";
import { equalCards, rankOf } from "../../shared/poker/ranks";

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
  /** Names the group within its hand, as long as the round lasts; a play sends nothing else. */
  id: number;
  type: THLLogicType;
  cards: readonly number[];
  color: number;
  /** The group's rank, 3 to 15 (two). */
  value: number;
}

/**
 * The groups of a hand, highest rank first. The same card `tongHua` times or more stands alone, what is left of a rank
 * together. Groups that are gone change nothing about the others.
 */
export function dealGroups(hand: readonly number[], tongHua: number): CardLayerData[] {
  return [...groupByRank(hand, rankOf)].reverse().flatMap(([value, cards]) => {
    const equal = equalCards(cards).filter((same) => same.length >= tongHua);
    const rest = cards.filter((card) => !equal.some((same) => same[0] === card));
    return [
      ...equal.map((same) => groupOf(THLLogicType.TONG_HUA, same, same[0]!, value)),
      ...(rest.length > 0
        ? [groupOf(Math.min(rest.length, THLLogicType.BOMB), rest, REST + value, value)]
        : []),
    ];
  });
}

/** Above every card that can make a tong hua. */
const REST = 0x40;

const groupOf = (type: THLLogicType, cards: readonly number[], id: number, value: number): CardLayerData => ({
  id,
  type,
  cards,
  value,
  color: suitOf(cards[0]!),
});

/** Whether a group may be played here; any group may lead. */
export function canPlay(group: CardLayerData, last?: CardLayerData): boolean {
  if (!last?.cards.length) return true;
  if (group.type !== last.type) return group.type > last.type && group.type >= THLLogicType.BOMB;
  if (group.type >= THLLogicType.BOMB && group.cards.length !== last.cards.length)
    return group.cards.length > last.cards.length;
  if (group.value !== last.value) return group.value > last.value;
  return group.type === THLLogicType.TONG_HUA && group.color > last.color;
}

/** The groups that may be played here, weakest first. */
export const playable = (groups: readonly CardLayerData[], last?: CardLayerData): CardLayerData[] =>
  groups
    .filter((group) => canPlay(group, last))
    .sort(
      (a, b) => a.type - b.type || a.cards.length - b.cards.length || a.value - b.value || a.color - b.color,
    );

export const KINDS = ["", "单张", "对子", "三张", "炸弹", "同花"];

/** A group in words, as 对子10 or 炸弹 5个K; nothing for a group of no kind. */
export function groupWords({ type, cards }: CardLayerData): string {
  if (!type) return "";
  const count = type >= THLLogicType.BOMB ? ` ${cards.length}个` : "";
  return KINDS[type] + count + FACE_NAMES[faceOf(cards[0]!) - 1];
}
