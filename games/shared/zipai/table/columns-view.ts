import type { Node, Prefab } from "#engine";
import { CardStock } from "#games/shared/poker/table/card-stock";
import type { HandPoker } from "#games/shared/poker/table/hand-poker";
import { type ColumnLayout, type Columns, slotPosition } from "../columns";
import { dealSeconds, type ZipaiPace } from "../pace";

/** A card of the hand. It stays the same wherever its player puts it. */
export interface HeldCard {
  readonly code: number;
}

/** What is seen of a hand. */
export interface ShownHand {
  columns: Columns<HeldCard>;
  chosen: HeldCard | null;
  /** The chosen card follows the finger: only a trace of it is left in its column. */
  isDragging: boolean;
  isGrey(card: HeldCard, column: readonly HeldCard[]): boolean;
  /** Marked cards: after these the hand waits. */
  waiting: readonly number[];
}

/** Units from card to card, where there is room. */
const SPACE = { column: 88, row: 76 };
/** How far a chosen card stands above its place. */
const RAISE = 20;
const PLACE_SECONDS = 0.12;
const GHOST = 90;

/** The cards of a hand on its node, each at its place or on its way there. */
export class ColumnsView {
  readonly #stock: CardStock;
  #views = new Map<HeldCard, HandPoker>();

  /** Each card is a copy of `card`. */
  constructor(
    private readonly hand: Node,
    card: Prefab,
  ) {
    this.#stock = new CardStock(hand, card);
  }

  /** The room for the columns, whatever size the cards have. */
  get width(): number {
    return this.hand.width / this.hand.scaleX;
  }

  layout(columns: number): ColumnLayout {
    const { height, width } = this.#stock.size;
    const room = (this.width - width) / Math.max(1, columns - 1);
    return {
      rowSpace: SPACE.row,
      colSpace: Math.min(SPACE.column, room),
      direction: "centred",
      cardHeight: height,
      draggedHeight: height,
    };
  }

  show({ columns, chosen, isDragging, isGrey, waiting }: ShownHand): void {
    this.#putBack(columns.flat());
    const layout = this.layout(columns.length);
    for (const [col, column] of columns.entries())
      for (const [row, card] of column.entries()) {
        const known = this.#views.get(card);
        const view = known ?? this.#stock.take(card.code);
        this.#views.set(card, view);
        const isChosen = card === chosen;
        const isGhost = isChosen && isDragging;
        const { x, y } = slotPosition(layout, { col, row }, columns.length, layout.cardHeight);
        view.moveTo({ x, y: y + (isChosen && !isGhost ? RAISE : 0) }, known ? PLACE_SECONDS : 0);
        view.light({ focused: isChosen, canOut: !isGrey(card, column) });
        view.node.opacity = isGhost ? GHOST : 255;
        view.node.need("ting").active = waiting.includes(card.code);
        // A lower card covers the one above it.
        view.node.zIndex = col - (row + 1) * columns.length;
      }
  }

  nodeOf(card: HeldCard | null): Node | undefined {
    return card ? this.#views.get(card)?.node : undefined;
  }

  #putBack(held: readonly HeldCard[]): void {
    for (const [card, view] of this.#views) {
      if (held.includes(card)) continue;
      this.#stock.putBack(view);
      this.#views.delete(card);
    }
  }

  /** The cards come from the dealer. Gives the seconds that it takes. */
  deal(cards: readonly HeldCard[], pace: ZipaiPace): number {
    for (const [i, card] of cards.entries()) {
      const view = this.#views.get(card)!;
      view.fallTo(view.node.position, Math.floor(i / pace.atOnce) * pace.deal);
    }
    return dealSeconds(cards.length, pace);
  }
}
