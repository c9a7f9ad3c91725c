import { Component, Label, type Node } from "#engine";
import { areSame } from "#games/shared/cards";
import type { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import type { SuitMark } from "./panel";
import type { SuitView } from "./views";

export interface SdhSeatLook {
  /** what the player has bid, in words */
  call: string;
  /** what the player has played to this trick */
  cards: readonly number[];
  /** It is the best play so far. */
  isBest: boolean;
  /** what the player has told of their suits */
  suits: SuitView | null;
}

/** Around the cards of the best play. */
const EDGE = 8;

/** What a player has said and played, in front of the seat. */
export class SdhSeatView extends Component {
  cards!: PokerOutCardManager;
  /** a bubble with what was bid; the player needs none */
  call: Node | null = null;
  /** golden light behind the cards, and the seal on them */
  light!: Node;
  best!: Node;
  suits!: SuitMark;

  show({ call, cards, isBest, suits }: SdhSeatLook): void {
    this.suits.show(suits);
    // The cards may be on their way to their places.
    if (!areSame(cards, this.cards.data)) this.cards.data = cards;
    if (this.call) {
      this.call.active = call !== "";
      this.call.need("des", Label).string = call;
    }
    this.#praise(isBest && cards.length > 0);
  }

  play(cards: readonly number[]): void {
    this.cards.outCard(cards);
  }

  #praise(isBest: boolean): void {
    const { light, best, cards } = this;
    light.active = best.active = isBest;
    if (!isBest) return;
    const { x, y, scale } = cards.node;
    const { box } = cards;
    const middle = box.center;
    light.setSize(box.width * scale + 2 * EDGE, box.height * scale + 2 * EDGE);
    light.setPosition(x + middle.x * scale, y + middle.y * scale);
    best.setPosition(x + box.right * scale - EDGE, y + box.top * scale - EDGE);
  }
}
