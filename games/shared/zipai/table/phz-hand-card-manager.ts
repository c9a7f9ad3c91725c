import { ClientRecord } from "#client/config/client-record";
import { showToast } from "#client/framework/dialogs/tell";
import { Choice } from "#client/table/choice";
import {
  Component,
  Label,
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
import type { HandPoker } from "#games/shared/poker/table/hand-poker";
import {
  type ColumnLayout,
  type ColumnStyle,
  type Columns,
  dropTarget,
  isGrey,
  isLocked,
  keptColumns,
  moveCard,
  type Place,
  placeUnder,
  sortedColumns,
} from "../columns";
import { USUAL_PACE, type ZipaiPace } from "../pace";
import { ColumnsView, type HeldCard } from "./columns-view";

/** A finger that moves less has tapped. */
const SLIDE = 16;
/** How far a dragged card stands above the finger that covers it. */
const ABOVE_FINGER = 70;
/**
 * So much of a dragged card must be above the line for it to be played. Whoever puts a card on top of a column lifts it
 * less.
 */
const OUT = 2 / 3;
/** Where the words stand on the line, and meanwhile beside the card: above what the players have let go, and what they wait for. */
const WORDS = { x: 0, y: 26 };
const BESIDE_CARD = { x: 110, y: 64 };
/** A card in a column shows half of itself. */
const TAPPED = 0.5;
/** The middle of a hand is so far above its lower edge. */
const MIDDLE = 120;
/** The record of who has played a card by dragging it, and needs to be shown no more how. */
const HAS_DRAGGED = "ZIPAI_HAS_DRAGGED";

const codeOf = ({ code }: HeldCard): number => code;

/**
 * A zipai hand in columns. Its node has the room for them, with the lower edge of the bottom cards at its own height.
 * The player arranges cards by dragging, and plays one by dragging it over a line, or by tapping on it and on a button.
 */
export class PHZHandCardManager extends Component {
  /** What each card is a copy of: a node with a `HandPoker` and, on "ting", the mark of a card to play for a wait. */
  card!: Prefab;
  style!: ColumnStyle;
  /** The whole card that follows the finger. */
  dragged!: HandPoker;
  /** Cards that are dragged over this node are played. It's shown while the player can, and says so on "hint". */
  outCardLine!: Node;
  pace: ZipaiPace = USUAL_PACE;
  /** Whether the player can play now. */
  enabledOutCard = false;

  /** The player has chosen a card, or put it down again. */
  readonly selected = new Signal();
  /** The player has dragged the chosen card over the line. */
  readonly pulledOut = new Signal();
  /** The cards stand in other columns. */
  readonly arranged = new Signal();

  /** Where cards come from and go to that have no place of their own in the hand. */
  readonly middle = new Node("middle");

  #columns: Columns<HeldCard> = [];
  readonly #arrangement = new Choice<Columns<HeldCard>>();
  #view: ColumnsView | null = null;
  #chosen: HeldCard | null = null;
  /** What the finger has landed on. When that leaves the hand, the finger doesn't take the card that follows there. */
  #touched: HeldCard | null = null;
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
    this.#arrange(
      keptColumns(this.#columns, codes, codeOf) ?? this.#arrangement.of(codes) ?? this.#sorted(codes),
    );
  }

  /** The card that the player has chosen. */
  get chosen(): number | null {
    return this.#chosen?.code ?? null;
  }

  /** Where the chosen card is seen, and how large it is there beside one that everybody sees. */
  get chosenPlace(): { node: Node; size: number } {
    if (this.dragged.node.active) return { node: this.dragged.node, size: 1 };
    return { node: this.#view!.nodeOf(this.#chosen) ?? this.middle, size: TAPPED };
  }

  /** How large the cards are; the usual size is 1. */
  set scale(scale: number) {
    this.node.scale = scale;
    this.#show();
  }

  override onLoad(): void {
    this.#view = new ColumnsView(this.node, this.card);
    this.node.addChild(this.#reach).setAnchor(0.5, 0);
    this.node.addChild(this.middle).y = MIDDLE;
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
    this.#deal = tween(this.node).delay(this.#view!.deal(this.#columns.flat(), this.pace));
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

  /** Sorts the cards again: they stay where they are while others only leave the hand. */
  sort(): void {
    this.#arrange(this.#sorted(this.data));
  }

  /** Marks the cards that can't be played now, and those after which the hand waits. */
  mark(locked: readonly number[], waiting: readonly number[]): void {
    this.#marks = { locked, waiting };
    this.#show();
  }

  // --- fingers ---

  #press(touch: Touch): void {
    const place = placeUnder(this.#columns, this.#layout, this.node.fromWorld(touch.point));
    this.#touched = place ? this.#columns[place.col]![place.row]! : null;
    if (!place) touch.pass();
  }

  #drag(touch: Touch): void {
    if (!this.#isDragging) {
      const card = touch.travelled < SLIDE ? null : this.#meant;
      if (!card) return;
      this.#isDragging = true;
      this.#choose(card);
      this.dragged.data = card.code;
    }
    this.#follow(touch);
    this.#show();
  }

  #follow(touch: Touch): void {
    const { x, y } = this.node.fromWorld(touch.point);
    this.dragged.node.setPosition(x, y + ABOVE_FINGER);
  }

  /** The dragged card is played when the finger lets it go. */
  get #isOut(): boolean {
    const { y, height } = this.dragged.node.worldBox;
    return (
      this.#isDragging && this.enabledOutCard && y + (1 - OUT) * height > this.outCardLine.worldPosition.y
    );
  }

  #lift(touch: Touch): void {
    const card = this.#chosen;
    if (!this.#isDragging) {
      if (touch.lifted && !this.#meant) this.#tellWhyGrey();
      const tapped = touch.lifted && touch.travelled < SLIDE ? this.#meant : null;
      this.#choose(tapped !== card ? tapped : null);
      return;
    }
    this.#follow(touch);
    const isOut = this.#isOut;
    this.#isDragging = false;
    if (touch.lifted && isOut) {
      ClientRecord.saveRecord(HAS_DRAGGED, true);
      this.pulledOut.emit();
    } else if (touch.lifted && card) this.#drop(card, this.node.fromWorld(touch.point));
    this.#choose(null);
  }

  #drop(card: HeldCard, point: Vec2): void {
    const from = this.#placeOf(card);
    const target = from && dropTarget(this.columns, this.style, this.#layout, from, point, point.x);
    if (!target) return;
    this.#arrange(moveCard(this.#columns, from, target));
  }

  /** Where the card is that the finger has landed on, as long as the hand has it. */
  get #column(): readonly HeldCard[] | undefined {
    return this.#columns.find((column) => column.includes(this.#touched!));
  }

  /** The card that the finger means, if it can be picked up. */
  get #meant(): HeldCard | null {
    const column = this.#column;
    return column && !this.#isGrey(this.#touched!, column) ? this.#touched : null;
  }

  #tellWhyGrey(): void {
    const column = this.#column?.map(codeOf);
    if (!column) return;
    void showToast(isLocked(column, this.style) ? "三张或四张一样的不能拆开" : "这张牌现在不能打");
  }

  #sorted(codes: readonly number[]): Columns<HeldCard> {
    return sortedColumns(this.#columns, codes, this.style, codeOf, (code) => ({ code }));
  }

  #placeOf(card: HeldCard): Place | undefined {
    const col = this.#columns.findIndex((column) => column.includes(card));
    return col < 0 ? undefined : { col, row: this.#columns[col]!.indexOf(card) };
  }

  get #layout(): ColumnLayout {
    return this.#view!.layout(this.#columns.length);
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
    if (columns.length) this.#arrangement.keep(this.data, columns);
    if (this.#chosen && !this.#placeOf(this.#chosen)) {
      this.#chosen = null;
      this.#isDragging = false;
    }
    this.#show();
    this.arranged.emit();
  }

  readonly #isGrey = (card: HeldCard, column: readonly HeldCard[]): boolean =>
    isGrey(
      card.code,
      column.map(({ code }) => code),
      this.style,
      this.#marks.locked,
    );

  #show(): void {
    const view = this.#view;
    if (!view) return;
    const columns = this.#columns;
    const isDragging = this.#isDragging;
    const waiting = this.enabledOutCard ? this.#marks.waiting : [];
    view.show({ columns, chosen: this.#chosen, isDragging, isGrey: this.#isGrey, waiting });
    const { rowSpace, cardHeight } = this.#layout;
    const rows = Math.max(0, ...columns.map(({ length }) => length));
    this.#reach.setSize(view.width, rows * rowSpace + cardHeight);
    this.#reach.active = rows > 0;
    this.dragged.node.active = isDragging;
    // On its way to the line, the card passes over what lies on the table.
    this.node.zIndex = isDragging ? 1 : 0;
    this.#showLine();
  }

  /** Says in the player's turn what there is to do. */
  #showLine(): void {
    const line = this.outCardLine;
    line.active = this.enabledOutCard;
    const hint = line.need("hint", Label);
    const side = this.dragged.node.x > 0 ? -1 : 1;
    hint.node.position = this.#isDragging ? { x: side * BESIDE_CARD.x, y: BESIDE_CARD.y } : WORDS;
    hint.string = this.#isOut ? "松手出牌" : this.#isDragging ? "拖过线出牌" : "轮到您出牌";
    line.need("finger").active = !this.#isDragging && !ClientRecord.getRecord(HAS_DRAGGED);
  }
}
