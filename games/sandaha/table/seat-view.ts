import { Component, Label, type Node, Tween, tween } from "#engine";
import { areSame } from "#games/shared/cards";
import type { Entrance, PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import type { CountMark, SuitMark } from "./panel";
import type { SuitView } from "./views";

export interface SdhSeatLook {
  /** what the player has bid, in words */
  call: string;
  /** It is the bid to beat. */
  hasBestBid: boolean;
  /** 拍: it has doubled the round. */
  hasRaised: boolean;
  /** what the player has played to this trick */
  cards: readonly number[];
  /** It is the best play so far. */
  isBest: boolean;
  /** It belongs to a throw, and hasn't won it. */
  isThrown: boolean;
  /** It is the latest play. */
  isLatest: boolean;
  /** what the player has told of their suits */
  suits: SuitView | null;
}

/** So many cards are hard to count. */
const MANY = 5;

/** From the right edge of the last card to the middle of the count. */
const LAST_CORNER = 22;

/** Seconds in which slammed cards grow, hang and fall. */
const SLAM = { grow: 0.16, hold: 0.2, fall: 0.08 };

/** What a player has said and played, in front of the seat. */
export class SdhSeatView extends Component {
  cards!: PokerOutCardManager;
  /** a bubble with what was bid, the bid to beat in "best" */
  call!: Node;
  /** the mark on it for 拍 */
  raised!: Node;
  suits!: SuitMark;
  /** lies on the cards */
  count!: CountMark;

  /** Of the cards on the table. */
  #scale = 1;

  override onLoad(): void {
    this.#scale = this.cards.node.scale;
  }

  show({ call, hasBestBid, hasRaised, cards, isBest, isThrown, isLatest, suits }: SdhSeatLook): void {
    this.suits.show(suits);
    // The cards may be on their way to their places.
    if (!areSame(cards, this.cards.data)) this.cards.data = cards;
    this.call.active = call !== "";
    this.call.need("des", Label).string = hasBestBid ? "" : call;
    this.call.need("best", Label).string = hasBestBid ? call : "";
    this.raised.active = hasRaised;
    this.cards.showBest(isBest);
    this.cards.showThrown(isThrown);
    const isLong = isLatest && cards.length >= MANY;
    this.count.show(isLong ? cards.length : null);
    if (!isLong) return;
    // There the last card shows neither a rank nor the mark of a trump.
    const { right, top } = this.cards.box;
    this.count.node.setPosition(right - LAST_CORNER, top - this.cards.lying[0]!.height);
  }

  play(cards: readonly number[], enter: Entrance): void {
    this.cards.outCard(cards, enter);
  }

  /** The cards strike the table. */
  slam(): void {
    const { node } = this.cards;
    Tween.stopAll(node);
    tween(node)
      .to(SLAM.grow, { scale: 1 }, "quadOut")
      .delay(SLAM.hold)
      .to(SLAM.fall, { scale: this.#scale }, "backOut")
      .start();
  }
}
