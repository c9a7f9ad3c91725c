import {
  Component,
  Node,
  onTouch,
  type Prefab,
  Signal,
  type Timer,
  type Touch,
  type Tween,
  tween,
  type Vec2,
} from "#engine";
import { CardStock } from "#games/shared/poker/table/card-stock";
import type { HandPoker } from "#games/shared/poker/table/hand-poker";
import {
  type ColumnLayout,
  type ColumnStyle,
  type Columns,
  dropTarget,
  isGrey,
  keptColumns,
  moveCard,
  type Place,
  placeUnder,
  slotPosition,
  sortedColumns,
} from "../columns";

/** A card of the hand. It stays the same wherever its player puts it. */
interface HeldCard {
  readonly code: number;
}

/** Units from card to card, where there is room. */
const SPACE = { column: 88, row: 76 };
/** A finger that moves less has tapped. */
const SLIDE = 16;
/** How far a chosen card stands above its place, and a dragged one above the finger that covers it. */
const RAISE = 20;
const ABOVE_FINGER = 70;
const PLACE_SECONDS = 0.12;
const DEAL_PACE = 0.02;
const GHOST = 90;

/**
 * A zipai hand in columns. Its node has the room for them, with the lower edge of the bottom cards at its own height.
 * The player arranges cards by dragging, and plays one by dragging it over a line, or by tapping on it and on a button.
 */
export class PHZHandCardManager extends Component {
  /** What each card is a copy of: a node with a `HandPoker` and, on "ting", the mark of a card to play for a wait. */
  card: Prefab | null = null;
  style: ColumnStyle | null = null;
  /** The whole card that follows the finger. */
  dragged: HandPoker | null = null;
  /** Cards that are dragged over this node are played. It's shown while they are. */
  outCardLine: Node | null = null;
  /** Whether the player can play now. */
  enabledOutCard = false;

  /** The player has chosen a card, or put it down again. */
  readonly selected = new Signal();
  /** The player has dragged the chosen card over the line. */
  readonly pulledOut = new Signal();
  /** The cards stand in other columns. */
  readonly arranged = new Signal();

  #columns: Columns<HeldCard> = [];
  /** The player has put cards elsewhere. Until then the hand is sorted, whatever leaves it. */
  #isArranged = false;
  #views = new Map<HeldCard, HandPoker>();
  #stock: CardStock | null = null;
  #chosen: HeldCard | null = null;
  #isDragging = false;
  #marks: { locked: readonly number[]; waiting: readonly number[] } = { locked: [], waiting: [] };
  #reach = new Node("reach");
  #touches: Timer | null = null;
  #deal: Tween<Node> | null = null;

  /** The codes, column by column from the bottom up. */
  get columns(): readonly (readonly number[])[] {
    return this.#columns.map((column) => column.map(({ code }) => code));
  }
  get data(): readonly number[] {
    return this.columns.flat();
  }
  set data(codes: readonly number[]) {
    this.#deal?.stop();
    const columns = this.#columns;
    const codeOf = ({ code }: HeldCard) => code;
    const kept = this.#isArranged ? keptColumns(columns, codes, codeOf) : null;
    this.#isArranged = kept !== null;
    this.#arrange(kept ?? sortedColumns(columns, codes, this.style!, codeOf, (code) => ({ code })));
  }

  /** The card that the player has chosen. */
  get chosen(): number | null {
    return this.#chosen?.code ?? null;
  }

  override onLoad(): void {
    this.#stock = new CardStock(this.node, this.card!);
    this.node.addChild(this.#reach).setAnchor(0.5, 0);
    this.node.on("size", () => this.#show());
    this.#show();
  }

  override onEnable(): void {
    this.#touches = onTouch(this.#reach, {
      start: (touch) => this.#press(touch),
      move: (touch) => this.#drag(touch),
      end: (touch) => this.#lift(touch),
      cancel: (touch) => this.#lift(touch),
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
  }

  // --- the table ---

  /** Deals a hand. Completes when all cards are there; with false when another hand comes before. */
  sendCard(codes: readonly number[]): Promise<boolean> {
    this.data = codes;
    const cards = this.#columns.flat().map((card) => this.#views.get(card)!);
    for (const [i, card] of cards.entries()) card.fallTo(card.node.position, i * DEAL_PACE);
    this.#deal = tween(this.node).delay(codes.length * DEAL_PACE + 0.3);
    return this.#deal.finished();
  }

  /** Plays the chosen card before the server has said so. */
  preOutCard(): void {
    const card = this.#chosen;
    this.#arrange(
      this.#columns
        .map((column) => column.filter((other) => other !== card))
        .filter((column) => column.length > 0),
    );
  }

  /** Puts the chosen card down. */
  lower(): void {
    this.#choose(null);
  }

  /** Marks the cards that can't be played now, and those after which the hand waits. */
  mark(locked: readonly number[], waiting: readonly number[]): void {
    this.#marks = { locked, waiting };
    this.#show();
  }

  // --- fingers ---

  #press(touch: Touch): void {
    const place = placeUnder(this.#columns, this.#layout, this.node.fromWorld(touch.point));
    if (!place) touch.pass();
  }

  #drag(touch: Touch): void {
    if (!this.#isDragging) {
      const card = touch.travelled < SLIDE ? undefined : this.#cardAt(touch.start);
      if (!card) return;
      this.#isDragging = true;
      this.#choose(card);
      this.dragged!.data = card.code;
    }
    const { x, y } = this.node.fromWorld(touch.point);
    this.dragged!.node.setPosition(x, y + ABOVE_FINGER);
    this.#show();
  }

  #lift(touch: Touch): void {
    const card = this.#chosen;
    if (!this.#isDragging) {
      const tapped = touch.lifted && touch.travelled < SLIDE ? this.#cardAt(touch.start) : undefined;
      this.#choose(tapped && tapped !== card ? tapped : null);
      return;
    }
    this.#isDragging = false;
    const isOut = touch.point.y > this.outCardLine!.worldPosition.y;
    if (touch.lifted && isOut && this.enabledOutCard) this.pulledOut.emit();
    else if (touch.lifted && card) this.#drop(card, this.node.fromWorld(touch.point));
    this.#choose(null);
  }

  #drop(card: HeldCard, point: Vec2): void {
    const from = this.#placeOf(card);
    const target = from && dropTarget(this.columns, this.style!, this.#layout, from, point, point.x);
    if (!target) return;
    this.#isArranged = true;
    this.#arrange(moveCard(this.#columns, from, target));
  }

  /** The card that a finger means, if it can be picked up. */
  #cardAt(point: Vec2): HeldCard | undefined {
    const place = placeUnder(this.#columns, this.#layout, this.node.fromWorld(point));
    const card = place && this.#columns[place.col]![place.row]!;
    return card && !this.#isGrey(card, this.#columns[place.col]!) ? card : undefined;
  }

  #placeOf(card: HeldCard): Place | undefined {
    const col = this.#columns.findIndex((column) => column.includes(card));
    return col < 0 ? undefined : { col, row: this.#columns[col]!.indexOf(card) };
  }

  #isGrey(card: HeldCard, column: readonly HeldCard[]): boolean {
    const codes = column.map(({ code }) => code);
    return isGrey(card.code, codes, this.style!, this.#marks.locked);
  }

  // --- what is seen ---

  #choose(card: HeldCard | null): void {
    const isNew = card !== this.#chosen;
    this.#chosen = card;
    this.#show();
    if (isNew) this.selected.emit();
  }

  #arrange(columns: Columns<HeldCard>): void {
    this.#columns = columns;
    if (this.#chosen && !this.#placeOf(this.#chosen)) {
      this.#chosen = null;
      this.#isDragging = false;
    }
    this.#show();
    this.arranged.emit();
  }

  get #layout(): ColumnLayout {
    const { height, width } = this.#stock!.size;
    const room = (this.node.width - width) / Math.max(1, this.#columns.length - 1);
    return {
      rowSpace: SPACE.row,
      colSpace: Math.min(SPACE.column, room),
      direction: "centred",
      cardHeight: height,
      draggedHeight: height,
    };
  }

  #show(): void {
    const stock = this.#stock;
    if (!stock) return;
    const held = this.#columns.flat();
    for (const [card, view] of this.#views) {
      if (held.includes(card)) continue;
      stock.putBack(view);
      this.#views.delete(card);
    }
    const layout = this.#layout;
    for (const [col, column] of this.#columns.entries())
      for (const [row, card] of column.entries()) {
        const known = this.#views.get(card);
        const view = known ?? stock.take(card.code);
        this.#views.set(card, view);
        const isChosen = card === this.#chosen;
        const isGhost = isChosen && this.#isDragging;
        const { x, y } = slotPosition(layout, { col, row }, this.#columns.length, layout.cardHeight);
        view.moveTo({ x, y: y + (isChosen && !isGhost ? RAISE : 0) }, known ? PLACE_SECONDS : 0);
        view.light(isChosen, !this.#isGrey(card, column));
        view.node.opacity = isGhost ? GHOST : 255;
        view.node.need("ting").active = this.enabledOutCard && this.#marks.waiting.includes(card.code);
        // A lower card covers the one above it, and the dragged one covers all.
        view.node.zIndex = col - (row + 1) * this.#columns.length;
      }
    const rows = Math.max(0, ...this.#columns.map(({ length }) => length));
    this.#reach.setSize(this.node.width, rows * layout.rowSpace + layout.cardHeight);
    this.#reach.active = held.length > 0;
    this.dragged!.node.active = this.#isDragging;
    // On its way to the line, the card passes over what lies on the table.
    this.node.zIndex = this.#isDragging ? 1 : 0;
    this.outCardLine!.active = this.#isDragging && this.enabledOutCard;
  }
}
