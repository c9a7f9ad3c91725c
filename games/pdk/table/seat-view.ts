import { Component, type Label, type Node } from "#engine";
import type { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

interface PdkSeatLook {
  last: readonly number[] | null;
  left: number | null;
  isLast: boolean;
  bet: number;
}

/** What a seat has done, in front of it: its cards or a word, and how many it has left. */
export class PdkSeatView extends Component {
  cards: PokerOutCardManager | null = null;
  /** 不要 */
  pass: Node | null = null;
  left: Label | null = null;
  /** 报单 */
  jingbao: Node | null = null;
  bet: Label | null = null;

  /** `left` is null where nobody may know it. Who has one card left tells everybody. */
  show({ last, left, isLast, bet }: PdkSeatLook): void {
    const cards = last ?? [];
    const row = this.cards!;
    // The cards may lie in another order, and be on their way to their places.
    if (cards.length !== row.data.length || !cards.every((card) => row.data.includes(card))) row.data = cards;
    this.pass!.active = last?.length === 0;
    this.left!.string = left ? `余 ${left}` : "";
    this.left!.node.parent!.active = !!left && !isLast;
    this.jingbao!.active = isLast;
    this.bet!.string = bet ? BETS[bet]! : "";
    this.bet!.node.active = bet > 0;
  }

  /** Cards come from the player. */
  play(cards: readonly number[]): void {
    this.pass!.active = false;
    this.cards!.outCard(cards);
  }
}

const BETS: Readonly<Record<number, string>> = { 1: "不加倍", 2: "加倍", 4: "超级加倍" };
