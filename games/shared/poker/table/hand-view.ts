import type { Node, Prefab, Rect, Vec2 } from "#engine";
import { CardStock } from "./card-stock";
import { HandLayout } from "./hand-layout";
import { HandMarks, type MarkLook } from "./hand-marks";
import { HandPoker } from "./hand-poker";
import { type HandShape, type HandState, type HeldCard, type HeldGroup, isSameCard } from "./hand-state";
import { keptOrder } from "./kept-order";

const FADE_SECONDS = 0.15;

/** From card to card of those that lie between two others. */
const BETWEEN = 0.001;

/** A card, and where in the world. */
export interface Seen {
  code: number;
  point: Vec2;
}

/** How the cards of a hand may lie, and what shows which of them belong together. */
interface Room extends HandShape {
  cardSpace: number;
  columnHeight: number;
  columnStep: number;
  areEven: boolean;
  isSunk: boolean;
  mark: ((look: MarkLook) => Prefab) | null;
}

/** Shows a hand as its state is, and tells which of its cards a finger means. Points are in the space of the row's node. */
export class HandView {
  #stock: CardStock;
  /** From the lowest to the one on top. */
  #cards = new Map<HeldCard, HandPoker>();
  #layout!: HandLayout;
  #marks: HandMarks;

  constructor(
    private readonly row: Node,
    card: Prefab,
    private readonly state: HandState,
    private readonly room: Room,
  ) {
    this.#stock = new CardStock(row, card);
    this.#marks = new HandMarks(row, room.mark, room.isSunk);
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

  /** In a column, a raised card would hide the one behind it: there, chosen ones shine. */
  #isRaised = (index: number): boolean => !this.room.inColumns && this.state.cards[index]!.raised;

  /** Cards take some seconds to a new place. Pulled ones hang so high above the others. */
  show(seconds = 0, height = 0): void {
    const { cards, groups, cells, pulled } = this.state;
    const { inColumns, cardSpace, columnHeight, columnStep, areEven } = this.room;
    const before = this.#cards;
    const heights = new Map([...before.keys()].map((card, i) => [card, this.#layout.places[i]!.y]));
    this.#layout = new HandLayout(cells, {
      card: this.#stock.size,
      width: this.row.width,
      anchorX: this.row.anchorX,
      space: cardSpace,
      columnHeight: inColumns ? columnHeight : null,
      columnStep,
      areEven,
    });
    const { places: rest, raise } = this.#layout;
    const places = cards.map((card, i) => {
      const hangs = pulled && (card.raised || card.focused);
      const { x, y } = rest[i]!;
      return { x, y: y + (hangs ? raise + height : this.#isRaised(i) ? raise : 0), hangs };
    });
    const moving = new Set(seconds ? this.#overtakers([...before.keys()], heights) : []);
    this.#clear(before, moving);
    this.#cards = new Map(cards.map((card) => [card, before.get(card) ?? this.#stock.take(card.code)]));
    for (const [i, card] of cards.entries()) {
      const view = this.#cards.get(card)!;
      const { x, y, hangs } = places[i]!;
      if (moving.has(card)) view.changeTo({ x, y });
      else view.moveTo({ x, y }, before.has(card) && !hangs ? seconds : 0);
      view.depth = i;
      const { mood, isPlain, cards: same } = groups.find((group) => group.cards.includes(card))!;
      view.isCovered = inColumns && card !== same.at(-1);
      view.light({
        ...card,
        focused: card.focused && !pulled,
        shines: inColumns && card.raised,
        isEdged: this.#layout.hasRows && card.raised,
        mood: isPlain ? "night" : mood,
      });
    }
    let next = 0;
    const placed = groups.map((group) => {
      const own = places.slice(next, next + group.cards.length);
      next += own.length;
      const shown = inColumns ? inColumn(group) : group;
      const slides = !group.cards.some((card) => moving.has(card));
      return { group: shown, places: own, zIndex: next - 0.5, inColumn: inColumns, slides };
    });
    // A group that is being torn has no frame any more.
    const together = placed.filter(({ group }) => new Set(group.cards.map(({ raised }) => raised)).size < 2);
    this.#marks.show(pulled ? [] : inColumns ? placed : together, this.#layout, seconds);
  }

  /** Cards that come to another row, or pass others on their way. */
  #overtakers(before: readonly HeldCard[], heights: ReadonlyMap<HeldCard, number>): readonly HeldCard[] {
    const { cards } = this.state;
    const kept = keptOrder(before, cards);
    const { places } = this.#layout;
    const isSame = (card: HeldCard, i: number) =>
      kept.has(card) && (this.room.inColumns || heights.get(card) === places[i]!.y);
    return cards.filter((card, i) => heights.has(card) && !isSame(card, i));
  }

  /** What is gone goes out. Until then it lies between the cards that were beside it, as does what is `moving`. */
  #clear(before: ReadonlyMap<HeldCard, HandPoker>, moving: ReadonlySet<HeldCard>): void {
    const { cards } = this.state;
    const coming = cards.flatMap((card, at) => (before.has(card) ? [] : { code: card.code, at }));
    const staying = new Map<Node, number>();
    const replaced: HandPoker[] = [];
    for (const [card, view] of before) {
      const at = cards.indexOf(card);
      if (at >= 0) {
        if (!moving.has(card) && !view.isGoing) staying.set(view.node, at);
        continue;
      }
      // The same card takes its place at once.
      const same = coming.findIndex(({ code }) => isSameCard(code, card.code));
      if (same < 0) view.fadeOut(FADE_SECONDS, () => this.#stock.putBack(view));
      else {
        staying.set(view.node, coming.splice(same, 1)[0]!.at);
        replaced.push(view);
      }
    }
    // Others may still go out since the hand has last changed.
    const drawn = this.row.drawOrder.filter((node) => node.active && node.getComponent(HandPoker));
    layer(drawn, staying);
    for (const view of replaced) this.#stock.putBack(view);
  }

  /** Where a card is seen, in the world; of equal ones, the chosen one counts first. */
  pointsOf(codes: readonly number[]): Vec2[] {
    const held = [...this.state.raised, ...this.state.cards.filter(({ raised }) => !raised)];
    return codes.flatMap((code) => {
      const at = held.findIndex((card) => isSameCard(card.code, code));
      const [card] = at < 0 ? [] : held.splice(at, 1);
      return card ? [this.#cards.get(card)!.node.worldPosition] : [];
    });
  }

  /** The cards come to their places from where they have been seen, new ones from where the `others` lie. */
  glide(seen: readonly Seen[], seconds: number, others: readonly Node[]): void {
    const left = [...seen];
    const sources = [...others];
    const known = new Map<Seen, Node>();
    const staying = new Map<Node, number>();
    for (const [i, card] of this.state.cards.entries()) {
      const at = left.findIndex(({ code }) => isSameCard(card.code, code));
      const [before] = at < 0 ? [] : left.splice(at, 1);
      const source = before ? undefined : sources.shift();
      const from = before?.point ?? source?.worldPosition;
      if (!from) continue;
      const view = this.#cards.get(card)!;
      const { x, y } = view.place;
      const start = this.row.fromWorld(from);
      if (before) known.set(before, view.node);
      if (before && !this.room.inColumns && Math.abs(start.y - y) > this.#layout.rowStep / 2) {
        view.moveTo(start);
        view.changeTo({ x, y });
        continue;
      }
      staying.set(view.node, i);
      const scale = source ? source.worldBox.width / view.node.worldBox.width : 1;
      view.travel({ ...start, scale }, [{ seconds, to: { x, y, scale: 1 } }]);
    }
    layer(
      seen.flatMap((one) => known.get(one) ?? []),
      staying,
    );
  }

  /** The cards come one after the other, some seconds apart. */
  deal(pace: number): void {
    for (const [i, card] of this.state.cards.entries())
      this.#cards.get(card)!.fallTo(this.#layout.places[i]!, (i + 1) * pace);
    this.#marks.fadeIn((this.state.cards.length + 1) * pace);
  }
}

/**
 * What goes out of a hand lies between the cards that were beside it. The nodes come from the lowest to the one on top, with
 * the new places of those that stay.
 */
function layer(nodes: readonly Node[], staying: ReadonlyMap<Node, number>): void {
  const sorted = [...staying].sort(([, a], [, b]) => a - b).map(([node]) => node);
  const kept = keptOrder(nodes, sorted);
  const lowest = sorted.find((node) => kept.has(node));
  let depth = (lowest ? staying.get(lowest)! : 0) - 1;
  for (const node of nodes) {
    if (kept.has(node)) depth = staying.get(node)!;
    else if (!staying.has(node)) depth += BETWEEN;
    else continue;
    node.zIndex = depth;
  }
}

/** A column that is chosen as a whole has a golden frame: it can't rise, and must not look like one that is only worth much. */
const inColumn = (group: HeldGroup): HeldGroup =>
  group.isWhole && group.cards.every(({ raised }) => raised)
    ? { ...group, mood: "gold", isPlain: false }
    : group;
