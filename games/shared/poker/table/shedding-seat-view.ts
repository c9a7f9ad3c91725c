import { Component, type Label, type Node, Tween, tween } from "#engine";
import { areSame } from "../../cards";
import type { PokerOutCardManager } from "./poker-out-card-manager";

export interface SeatLook {
  /** what the seat has done since somebody last led; no cards are a pass */
  last: readonly number[] | null;
  /** how many cards are left; null where nobody may know it */
  left: number | null;
  /** One card is left: that tells everybody. */
  isLast: boolean;
  /** The play has to be beaten. */
  isBest: boolean;
  /** Another one has beaten it. */
  isBeaten?: boolean;
}

/** A great play grows, holds and shines, in seconds. */
const GREAT = { scale: 1.2, grow: 0.3, hold: 0.2, back: 0.1 };

/** What a seat has done, in front of it: its cards or a word, and how many it has left. */
export class SheddingSeatView extends Component {
  cards!: PokerOutCardManager;
  /** 不要 */
  pass!: Node;
  left!: Label;
  /** 报单 */
  jingbao!: Node;
  /** shines behind a great play */
  glow!: Node;

  /** Of the cards, but for those of a great play. */
  protected scale = 1;

  override onLoad(): void {
    this.scale = this.cards.node.scale;
  }

  show({ last, left, isLast, isBest, isBeaten = false }: SeatLook): void {
    const cards = last ?? [];
    const row = this.cards;
    // The cards may lie in another order, and be on their way to their places.
    if (!areSame(cards, row.data)) row.data = cards;
    this.pass.active = last?.length === 0;
    this.left.string = left ? `余 ${left}` : "";
    this.left.node.parent!.active = !!left && !isLast;
    this.jingbao.active = isLast;
    row.showBest(isBest);
    row.showBeaten(isBeaten);
  }

  /** Cards come from the player. */
  play(cards: readonly number[], isGreat = false): void {
    this.pass.active = false;
    this.cards.outCard(cards);
    if (isGreat) this.#praise();
  }

  #praise(): void {
    const { node } = this.cards;
    const glow = this.glow;
    Tween.stopAll(glow);
    Tween.stopAll(node);
    glow.x = node.x + this.cards.getOutCardMidPointX() * this.scale;
    tween(glow)
      .set({ active: true, opacity: 0 })
      .delay(GREAT.grow)
      .to(GREAT.back, { opacity: 255 })
      .to(2 * GREAT.grow, { opacity: 0 })
      .set({ active: false })
      .start();
    tween(node)
      .to(GREAT.grow, { scale: this.scale * GREAT.scale }, "quadOut")
      .delay(GREAT.hold)
      .to(GREAT.back, { scale: this.scale }, "backOut")
      .start();
  }
}
