import { followHint, type SdhFollowHint } from "./follow-hint";
import { findTractors, formOf, isTractor, onlyPairs, pairsOf } from "./forms";
import { colourOf, type Order, orderOf, strongestFirst, TRUMP } from "./order";
import { playError } from "./play";
import { SDH_Color, SDH_Global, SDHLogic } from "./sdh-global";
import type { SdhRoom } from "./variants";

/** Cards and pairs of one colour in a hand. */
export interface SdhColourCount {
  ColorNum: number;
  DoubleNum: number;
}

/**
 * The card rules as the table's views call them: one object for each room, the trump with every call. The lists
 * that are judged come back sorted, strongest card first; the hand view and the play request rely on it.
 */
export class SDH_GameLogic {
  private readonly orders = new Map<number, Order>();

  constructor(readonly room: SdhRoom) {}

  /** The rank of a card; a higher one sorts first. */
  getCardIndexValue(card: number, mainColor?: number): number {
    return this.order(mainColor).rankOf(card);
  }

  /** The colour that a card counts as, 0x40 for every trump. */
  getCardLogicColor(card: number, mainColor?: number): number {
    return colourOf(this.order(mainColor), card);
  }

  /** True for a side card (副牌), that is for anything but a trump. */
  isfupai(card: number, mainColor?: number): boolean {
    return (
      mainColor === SDH_Color.SDH_NO_MAIN_COLOR_VALUE || this.getCardLogicColor(card, mainColor) !== TRUMP
    );
  }

  /** Sorts the list itself and returns it. */
  setResortCardData(cards: number[], mainColor?: number): number[] {
    return cards.sort(strongestFirst(this.order(mainColor)));
  }

  getColorCountAndBouble(hand: readonly number[], logicColor: number, mainColor?: number): SdhColourCount {
    const cards = hand.filter((card) => this.getCardLogicColor(card, mainColor) === logicColor);
    return { ColorNum: cards.length, DoubleNum: pairsOf(cards).length };
  }

  /** How many pairs of trumps the hand holds. */
  getPlayerMainDouble(hand: readonly number[], mainColor?: number): number {
    return this.getColorCountAndBouble(hand, TRUMP, mainColor).DoubleNum;
  }

  /** True when the cards are pairs and nothing else, whatever their ranks. */
  isDoubleLine(cards: readonly number[]): boolean {
    return onlyPairs(cards);
  }

  /** True when the cards are a tractor. */
  getIsLineDouble(cards: number[], mainColor?: number): boolean {
    return isTractor(this.order(mainColor), this.setResortCardData(cards, mainColor));
  }

  /** The form of a play, a `SDHLogic`. */
  getOutCardType(cards: number[], mainColor?: number): number {
    return formOf(this.order(mainColor), this.setResortCardData(cards, mainColor));
  }

  /** Whether a leader may play the selection. */
  getTheFirstCanOut(selection: number[], mainColor?: number, allowThrow = false): boolean {
    const form = this.getOutCardType(selection, mainColor);
    return form !== SDHLogic.CT_ERROR && (allowThrow || form <= SDHLogic.CT_DOUBLE_LINE);
  }

  /** What a follower may choose from; false when there is no lead or no hand. */
  getCanAutoOutCard(hand: number[], lead: number[], mainColor?: number): SdhFollowHint | false {
    if (hand.length === 0 || lead.length === 0) return false;
    for (const cards of [hand, lead]) this.setResortCardData(cards, mainColor);
    return followHint(this.order(mainColor), hand, lead);
  }

  /** Whether a follower may play the selection. */
  getCompareCardData(hand: number[], lead: number[], selection: number[], mainColor?: number): boolean {
    for (const cards of [hand, lead, selection]) this.setResortCardData(cards, mainColor);
    return lead.length > 0 && playError(this.order(mainColor), hand, lead, selection) === SDH_Global.NO_ERROR;
  }

  /** Whether the play takes a card out of a tractor of the hand under the trump of the round. */
  findDOUBLE_LINE(hand: readonly number[], play: readonly number[], mainColor: number): boolean {
    const { variant, tan72 } = this.room;
    if (variant.answerTractor === "tan72" && !tan72) return false;
    const tractors = findTractors(this.order(mainColor), hand, 2);
    return tractors.some((tractor) => tractor.some((card) => play.includes(card)));
  }

  private order(mainColor: number = TRUMP): Order {
    let order = this.orders.get(mainColor);
    if (!order) this.orders.set(mainColor, (order = orderOf(this.room, mainColor)));
    return order;
  }
}
