import { clamp, Rect, type Size, type Vec2 } from "#engine";
import { type Cell, cellOf } from "./hand-state";

/** How far a chosen card stands above the others. */
export const RAISE = 35;

/** How far beside a card a finger may land: it covers what it aims at. */
const REACH = 24;

/** How much of a card is seen above the row in front of it, by its height. */
const ROW_STEP = 0.7;

interface Measures {
  card: Size;
  /** The room for a row. */
  width: number;
  /** Which point of a row the hand's own place is: 0 is its left end. */
  anchorX: number;
  /** From card to card, where there is room. */
  space: number;
  /** Cards in a row. */
  rowLength: number;
}

/** Whether the card at an index stands above the others. */
type IsRaised = (index: number) => boolean;

/** Where the cards of a hand lie, each covered by the next, and which of them a finger means. */
export class HandLayout {
  readonly places: readonly (Cell & Vec2)[];
  /** All that a finger can reach, chosen cards included. */
  readonly reach: Rect;

  readonly #card: Size;
  readonly #step: number;
  readonly #rowStep: number;

  constructor(count: number, { card, width, anchorX, space, rowLength }: Measures) {
    const columns = Math.min(count, rowLength);
    const rows = cellOf(count - 1, count, rowLength).row + 1;
    this.#card = card;
    this.#step = Math.min(space, (width - card.width) / Math.max(1, columns - 1));
    this.#rowStep = card.height * ROW_STEP;
    const across = (columns - 1) * this.#step + card.width;
    const left = -anchorX * across;
    this.places = Array.from({ length: count }, (_, index) => {
      const cell = cellOf(index, count, rowLength);
      return {
        ...cell,
        x: left + card.width / 2 + cell.column * this.#step,
        y: (rows - 1 - cell.row) * this.#rowStep,
      };
    });
    const high = card.height + (rows - 1) * this.#rowStep + RAISE;
    this.reach = grown(new Rect(left, -card.height / 2, across, high), REACH);
  }

  /** The card that a finger means when it lands there, if any. */
  cardUnder(point: Vec2, isRaised: IsRaised): number | null {
    const index = this.cardNear(point, isRaised);
    return grown(this.#boxOf(index, isRaised), REACH).contains(point) ? index : null;
  }

  /** The card that is seen there; beside all cards, the one in whose column the point lies. */
  cardNear(point: Vec2, isRaised: IsRaised): number {
    const seen = this.places.findLastIndex((_, index) => this.#boxOf(index, isRaised).contains(point));
    if (seen >= 0) return seen;
    const [first, last] = [this.places[0]!, this.places.at(-1)!];
    const { width, height } = this.#card;
    const column = Math.max(0, Math.floor((point.x - first.x + width / 2) / this.#step));
    const row = clamp(last.row - Math.ceil((point.y - height / 2) / this.#rowStep), 0, last.row);
    return this.places.findLastIndex((place) => place.row === row && place.column <= column);
  }

  /** A card that stands above the others keeps the place that it has left. */
  #boxOf(index: number, isRaised: IsRaised): Rect {
    const { x, y } = this.places[index]!;
    const { width, height } = this.#card;
    return new Rect(x - width / 2, y - height / 2, width, height + (isRaised(index) ? RAISE : 0));
  }
}

const grown = ({ x, y, width, height }: Rect, by: number): Rect =>
  new Rect(x - by, y - by, width + 2 * by, height + 2 * by);
