import { clamp, Rect, type Size, type Vec2 } from "#engine";
import type { Cell } from "./hand-groups";

/** How far a chosen card stands above the others. */
export const RAISE = 35;
/** The same where another row stands behind, whose ranks, suits and marks stay free. */
const RAISE_IN_ROWS = 14;

/** How far beside a card a finger may land: it covers what it aims at. */
const REACH = 24;

/** How much of a card is seen above the one in front of it, by its height. */
const STEPS = { rows: 0.82, columns: 0.32 };

interface Measures {
  card: Size;
  /** The room for a row. */
  width: number;
  /** Which point of a row the hand's own place is: 0 is its left end. */
  anchorX: number;
  /** From card to card, where there is room. */
  space: number;
  /** Cards lie in columns that stand no higher than this; null for rows. */
  columnHeight: number | null;
  /** The most that is seen of a card behind another one in its column. */
  columnStep?: number;
  /** All columns have the step of the fullest one. */
  areEven?: boolean;
}

/** Whether the card at an index stands above the others. */
type IsRaised = (index: number) => boolean;

/** Where the cards of a hand lie, each covered by the next, and which of them a finger means. */
export class HandLayout {
  readonly places: readonly (Cell & Vec2)[];
  /** All that a finger can reach, chosen cards included. */
  readonly reach: Rect;
  /** From card to card in a row. */
  readonly step: number;

  /** From row to row. */
  readonly rowStep: number;
  readonly card: Size;
  /** How far a chosen card stands above the others. */
  readonly raise: number;
  /** Cards stand in rows, one behind the other. */
  readonly hasRows: boolean;
  readonly #inColumns: boolean;

  constructor(
    cells: readonly Cell[],
    {
      card,
      width,
      anchorX,
      space,
      columnHeight,
      columnStep = Number.POSITIVE_INFINITY,
      areEven = false,
    }: Measures,
  ) {
    const columns = 1 + Math.max(0, ...cells.map(({ column }) => column));
    const lowest = Math.max(0, ...cells.map(({ row }) => row));
    this.card = card;
    this.#inColumns = columnHeight !== null;
    this.hasRows = columnHeight === null && lowest > 0;
    this.raise = this.hasRows ? RAISE_IN_ROWS : RAISE;
    this.step = Math.min(space, (width - card.width) / Math.max(1, columns - 1));
    // Of a column, by how many cards lie behind its front one.
    const stepOf = (behind: number) =>
      columnHeight === null
        ? card.height * STEPS.rows
        : Math.min(
            columnStep,
            card.height * STEPS.columns,
            (columnHeight - card.height) / Math.max(1, behind),
          );
    this.rowStep = stepOf(lowest);
    const tops = Array.from({ length: columns }, () => lowest);
    for (const { row, column } of cells) tops[column] = Math.min(tops[column]!, row);
    const across = (columns - 1) * this.step + card.width;
    const left = -anchorX * across;
    this.places = cells.map((cell) => ({
      ...cell,
      x: left + card.width / 2 + cell.column * this.step,
      y: (lowest - cell.row) * (areEven ? this.rowStep : stepOf(lowest - tops[cell.column]!)),
    }));
    const high = card.height + lowest * this.rowStep + this.raise;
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
    const { width, height } = this.card;
    const column = clamp(Math.floor((point.x - first.x + width / 2) / this.step), 0, last.column);
    // Columns stand on the same ground; above one, the point means its upper card.
    if (this.#inColumns) {
      const isAbove = point.y > last.y;
      return this.places[isAbove ? "findIndex" : "findLastIndex"]((place) => place.column === column);
    }
    const row = clamp(last.row - Math.ceil((point.y - height / 2) / this.rowStep), 0, last.row);
    return this.places.findLastIndex((place) => place.row === row && place.column <= column);
  }

  /** A card that stands above the others keeps the place that it has left. */
  #boxOf(index: number, isRaised: IsRaised): Rect {
    const { x, y } = this.places[index]!;
    const { width, height } = this.card;
    return new Rect(x - width / 2, y - height / 2, width, height + (isRaised(index) ? this.raise : 0));
  }
}

const grown = ({ x, y, width, height }: Rect, by: number): Rect =>
  new Rect(x - by, y - by, width + 2 * by, height + 2 * by);
