import { highestFirst, logicValue, lowestFirst } from "./cards";
import { findAnswers, findLeads, straightIn } from "./hints";
import { BBTZLogicType, beats, classify } from "./patterns";
import { type Arrangement, arrange, richestOrder, splitHand } from "./sorting";

/** What the logic shares with the table that owns it. A server or a bot needs none. */
export interface BBTZLogicTable {
  /** How many cards rode with the last four that was classified; the voice of the play names the number. */
  isSiDaiType: number;
  /** The extraction order in which the hand is shown; nothing when it lies in plain order. */
  readonly sortOrder: number | undefined;
}

/** The rules of BBTZ (半边天炸) as its table, its server and its bots call them. */
export class BBTZLogic {
  readonly #table: BBTZLogicTable;

  constructor(table: BBTZLogicTable = { isSiDaiType: 1, sortOrder: 0 }) {
    this.#table = table;
  }

  /** True when `cards` may be played on `last`; an empty `last` opens the trick. */
  canPlay(cards: readonly number[], last: readonly number[] = []): boolean {
    return beats(classify(cards), classify(last));
  }

  /** What a hand can play on `last`, or to open a trick, the likeliest first. A hand can always open. */
  getPlays(hand: readonly number[], last: readonly number[] = []): number[][] {
    return last.length > 0 ? findAnswers(hand, last) : findLeads(hand);
  }

  /** The hints of the hint button: answers to `last` from the hand as it is shown. Who leads gets none. */
  getResult(hand: readonly number[], last: readonly number[]): number[][] {
    return findAnswers(hand, last, this.#table.sortOrder);
  }

  /** The kind of a play, `ERROR` for a pass. For a four with riders it tells the table how many they are. */
  getCardType(cards: readonly number[] = []): BBTZLogicType {
    const { kind, wing } = classify(cards);
    if (kind === BBTZLogicType.SI_DAI) this.#table.isSiDaiType = wing.length;
    return kind;
  }

  /** The value and the riders of a three, or false for any other play. */
  isThree1(cards: readonly number[]): { body: number; wing: number[] } | false {
    const { kind, key, wing } = classify(cards);
    return kind === BBTZLogicType.THREE && { body: key, wing };
  }

  /**
   * Sorts the list itself, lowest first, and tells whether it begins with a 510K: such a row stays in this order.
   * `isWSKColor` asks for a pure one whose key is above `threshold`.
   */
  WuShik(cards: number[], threshold = 0): { isWSK: boolean; isWSKColor: boolean } {
    const { kind, key } = classify(this.formatSort(cards).slice(0, 3));
    const pure = kind === BBTZLogicType.Z510K;
    return { isWSK: pure || kind === BBTZLogicType.F510K, isWSKColor: pure && key > threshold };
  }

  /** Sorts the list itself as a hand lies, highest first, and returns it. */
  sortCard(cards: number[]): number[] {
    return cards.sort(highestFirst);
  }

  /** Sorts the list itself, lowest first, and returns it. */
  formatSort(cards: number[]): number[] {
    return cards.sort(lowestFirst);
  }

  /** The hand as it lies on the table in the current sort mode. */
  arrange(cards: readonly number[]): Arrangement {
    return arrange(cards, this.#table.sortOrder);
  }

  readonly getCardLogicValue = logicValue;
  readonly getCanOutCards = straightIn;
  readonly sortCardByDegree = splitHand;
  readonly richestOrder = richestOrder;
}
