import { Suit, suitOf } from "../../shared/poker/cards";
import { groupData, rankOf, threeTwoSort } from "./cards";
import { findAnswers, findLeads, leadHints } from "./hints";
import { beats, classify, describePlay, getCardType, type QFPlayDescriptor } from "./patterns";

/** What the logic reads from the table that owns it. A server or a bot needs none. */
export interface QFLogicTable {
  /** The cards that the server offered as playable for this turn. */
  readonly canOutArray: readonly number[];
}

/** The rules of QF (益阳千分) as its table, its server and its bots call them. */
export class QFLogic {
  readonly #table: QFLogicTable;

  constructor(table: QFLogicTable = { canOutArray: [] }) {
    this.#table = table;
  }

  /** True when `cards` may be played on `last`; an empty `last` opens the trick. */
  canPlay(cards: readonly number[], last: readonly number[] = []): boolean {
    return beats(classify(cards), classify(last));
  }

  /** What a hand can play on `last`, or to open a trick, the likeliest first. A hand can always open. */
  getPlays(hand: readonly number[], last: readonly number[] = []): number[][] {
    return last.length > 0 ? findAnswers(hand, last, describePlay(last)) : findLeads(hand);
  }

  /** The hints of the hint button. Where none beats `last`, the cards that the server offered are the only one. */
  getResult(
    hand: readonly number[],
    last: readonly number[] = [],
    descriptor?: QFPlayDescriptor,
  ): number[][] {
    if (last.length === 0) return leadHints(hand);
    const hints = findAnswers(hand, last, descriptor);
    const offered = this.#table.canOutArray;
    return hints.length === 0 && offered.length > 0 ? [[...offered]] : hints;
  }

  /** Sorts the list itself, highest first, and returns it. */
  sortLogicValue(cards: number[]): number[] {
    return cards.sort((a, b) => rankOf(b) - rankOf(a) || b - a);
  }

  /** As the logic value, but with the jokers far above the twos and a face-down card below all. */
  getCardLogicValue(card: number): number {
    if (card === 0) return 0;
    return rankOf(card) + (suitOf(card) === Suit.joker ? 13 : 0);
  }

  readonly getLogicValue = rankOf;
  readonly getCardType = getCardType;
  readonly groupData = groupData;
  readonly threeTwoSort = threeTwoSort;
}
