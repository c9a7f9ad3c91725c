import { rankOf } from "../../shared/poker/many-packs/patterns";
import { type CardLayerData, playable, THLLogicType } from "./groups";

/** The table's rule engine: names of groups, their order, and what may be played. */
export class THLLogic {
  readonly indexType: { readonly [kind: number]: string } = {
    [THLLogicType.SINGLE]: "单张",
    [THLLogicType.DOUBLE]: "对子",
    [THLLogicType.THREE]: "三张",
    [THLLogicType.BOMB]: "炸弹",
    [THLLogicType.TONG_HUA]: "同花",
  };

  readonly indexName: { readonly [value: number]: string } = {
    ...Object.fromEntries([3, 4, 5, 6, 7, 8, 9, 10].map((value) => [value, String(value)])),
    11: "J",
    12: "Q",
    13: "K",
    14: "A",
    15: "2",
  };

  readonly getCardLogicValue = rankOf;

  /** The groups that may be played now, weakest first. */
  readonly getResult = playable;

  /** Sorts cards in place, highest first. Takes codes as numbers or as decimal text. */
  sortLogicValue<Code extends number | string>(cards: Code[]): Code[] {
    return cards.sort((a, b) => rankOf(Number(b)) - rankOf(Number(a)) || Number(b) - Number(a));
  }

  /** A group in words, as 对子10 or 炸弹 5个K; nothing for a group of no kind. */
  describe({ type, cards, value }: CardLayerData): string {
    const kind = this.indexType[type];
    const count = type >= THLLogicType.BOMB ? ` ${cards.length}个` : "";
    return kind ? kind + count + (this.indexName[value] ?? "") : "";
  }
}
