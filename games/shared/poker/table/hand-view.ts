import type { Node, Prefab, Rect, Vec2 } from "#engine";
import { CardStock } from "./card-stock";
import { HandLayout, RAISE } from "./hand-layout";
import type { HandPoker } from "./hand-poker";
import type { HandState, HeldCard } from "./hand-state";

/** How the cards of a hand may lie. */
interface Room {
  cardSpace: number;
  rowLength: number;
}

/** Shows a hand as its state is, and tells which of its cards a finger means. Points are in the space of the row's node. */
export class HandView {
  #stock: CardStock;
  #cards = new Map<HeldCard, HandPoker>();
  #layout!: HandLayout;

  constructor(
    private readonly row: Node,
    card: Prefab,
    private readonly state: HandState,
    private readonly room: Room,
  ) {
    this.#stock = new CardStock(row, card);
    this.show();
  }

  /** All that a finger can reach, chosen cards included. */
  get reach(): Rect {
    return this.#layout.reach;
  }

  /** The card that a finger means when it lands there. */
  cardUnder(point: Vec2): HeldCard | null {
    const index = this.#layout.cardUnder(point, this.#isRaised);
    return index === null ? null : this.state.cards[index]!;
  }

  /** The card that a sliding finger has come to, also when it has left the hand. */
  cardNear(point: Vec2): HeldCard {
    return this.state.cards[this.#layout.cardNear(point, this.#isRaised)]!;
  }

  #isRaised = (index: number): boolean => this.state.cards[index]!.raised;

  /** Cards take some seconds to a new place. Pulled ones hang so high above the others. */
  show(seconds = 0, height = 0): void {
    const { cards, pulled } = this.state;
    for (const [card, view] of this.#cards) {
      if (cards.includes(card)) continue;
      this.#stock.putBack(view);
      this.#cards.delete(card);
    }
    this.#layout = new HandLayout(cards.length, {
      card: this.#stock.size,
      width: this.row.width,
      anchorX: this.row.anchorX,
      space: this.room.cardSpace,
      rowLength: this.room.rowLength,
    });
    for (const [i, card] of cards.entries()) {
      const known = this.#cards.get(card);
      const view = known ?? this.#stock.take(card.code);
      this.#cards.set(card, view);
      view.node.zIndex = i;
      view.light(card.focused && !pulled, card.canOut);
      const hangs = pulled && (card.raised || card.focused);
      const above = hangs ? RAISE + height : card.raised ? RAISE : 0;
      const { x, y } = this.#layout.places[i]!;
      view.moveTo({ x, y: y + above }, known && !hangs ? seconds : 0);
    }
  }

  /** The cards come one after the other, some seconds apart. */
  deal(pace: number): void {
    for (const [i, card] of this.state.cards.entries())
      this.#cards.get(card)!.fallTo(this.#layout.places[i]!, (i + 1) * pace);
  }
}
