import { Component, type Label, type Node, Tween, tween } from "#engine";
import type { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

interface PdkSeatLook {
  last: readonly number[] | null;
  left: number | null;
  isLast: boolean;
  bet: number;
  isShutOut: boolean;
}

/** A great play grows, holds and shines, in seconds. */
const GREAT = { scale: 1.5, grow: 0.3, hold: 0.2, back: 0.1 };

/** What a seat has done, in front of it: its cards or a word, and how many it has left. */
export class PdkSeatView extends Component {
  cards: PokerOutCardManager | null = null;
  /** 不要 */
  pass: Node | null = null;
  left: Label | null = null;
  /** 报单 */
  jingbao: Node | null = null;
  bet: Label | null = null;
  /** 被关 */
  shutOut: Node | null = null;
  /** shines behind a great play */
  glow: Node | null = null;

  /** `left` is null where nobody may know it. Who has one card left tells everybody. */
  show({ last, left, isLast, bet, isShutOut }: PdkSeatLook): void {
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
    this.shutOut!.active = isShutOut;
  }

  /** Cards come from the player. Nothing but a bomb can beat a great play. */
  play(cards: readonly number[], isGreat = false): void {
    this.pass!.active = false;
    this.cards!.outCard(cards);
    if (isGreat) this.#praise();
  }

  #praise(): void {
    const { node } = this.cards!;
    const glow = this.glow!;
    const { scale } = node;
    Tween.stopAll(glow);
    Tween.stopAll(node);
    glow.x = node.x + this.cards!.getOutCardMidPointX() * scale;
    tween(glow)
      .set({ active: true, opacity: 0 })
      .delay(GREAT.grow)
      .to(GREAT.back, { opacity: 255 })
      .to(2 * GREAT.grow, { opacity: 0 })
      .set({ active: false })
      .start();
    tween(node)
      .to(GREAT.grow, { scale: scale * GREAT.scale }, "quadOut")
      .delay(GREAT.hold)
      .to(GREAT.back, { scale }, "backOut")
      .start();
  }
}

const BETS: Readonly<Record<number, string>> = { 1: "不加倍", 2: "加倍", 4: "超级加倍" };
