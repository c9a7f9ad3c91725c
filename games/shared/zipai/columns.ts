/**
 * A zipai hand as its player holds it: columns of cards side by side, each growing upwards from its bottom card.
 *
 * The columns are plain lists, of card codes or of the card views that show them; every change makes new ones. What
 * the games do differently stands in a {@link ColumnStyle}.
 */
import { allEqual } from "./cards";
import type { CardText, PHZLogic } from "./logic";

export type Columns<T> = readonly (readonly T[])[];

/** How the hand of one game behaves. */
export interface ColumnStyle {
  /** Sorts a hand into columns, from the left. */
  readonly group: (hand: readonly number[]) => number[][];
  /** Hu-xi of one column. */
  readonly columnXi: (logic: PHZLogic, column: readonly CardText[]) => number;
  /** So many equal cards lock their column: it takes no card. */
  readonly locksFrom: number;
  /** The cards of a locked column, and those that the server locks, are grey and cannot be picked up. */
  readonly greysLocked: boolean;
  /** The most cards that a column is filled up to. */
  readonly maxRows: number;
  /** The most columns that a drag spreads the hand over. */
  readonly maxColumns: number;
  /** The finger points at the row and at the gap where the card goes; otherwise cards go on top of a column. */
  readonly aims: boolean;
}

/** Where the columns stand. */
export interface ColumnLayout {
  /** Distance between the anchors of two cards of a column. */
  readonly rowSpace: number;
  /** Distance between the anchors of two columns. */
  readonly colSpace: number;
  /** The columns start at the origin and go right or left, or are centred on it. */
  readonly direction: "right" | "left" | "centred";
  /** Height of a card in its column, and of the card that is being dragged. */
  readonly cardHeight: number;
  readonly draggedHeight: number;
}

export interface Point {
  readonly x: number;
  readonly y: number;
}

/** A card's place: its column and its row, 0 at the bottom. */
export interface Place {
  readonly col: number;
  readonly row: number;
}

/** Where a dragged card goes. */
export interface Target extends Place {
  /** It opens a column of its own in front of column `col`. */
  readonly opens: boolean;
}

/** Hu-xi of the whole hand as its columns stand. */
export function columnsXi(columns: Columns<CardText>, style: ColumnStyle, logic: PHZLogic): number {
  logic.yywhzHu = 0;
  return columns.reduce((sum, column) => sum + style.columnXi(logic, column), 0);
}

/** True when a column takes no card and keeps together. */
export const isLocked = (column: readonly number[], style: ColumnStyle): boolean =>
  column.length >= style.locksFrom && allEqual(column);

/** True when a card of this column is grey and cannot be picked up; `lockedCards` are those that the server locks. */
export const isGrey = (
  card: number,
  column: readonly number[],
  style: ColumnStyle,
  lockedCards: readonly number[] = [],
): boolean => style.greysLocked && (isLocked(column, style) || lockedCards.includes(card));

/** The position of a slot among `count` columns, for a card of this height. */
export function slotPosition(
  layout: ColumnLayout,
  { col, row }: Place,
  count: number,
  height: number,
): Point {
  const { rowSpace, colSpace, direction } = layout;
  const fromEdge = colSpace / 2 + col * colSpace;
  const x = { right: fromEdge, left: -fromEdge, centred: fromEdge - (count * colSpace) / 2 }[direction];
  return { x, y: row * rowSpace + height / 2 };
}

/** How far beside a card a finger may land: it covers what it aims at. */
const REACH = 24;

/** The card that a finger means: of a covered one only its upper part is seen. */
export function placeUnder(
  columns: Columns<unknown>,
  layout: ColumnLayout,
  { x, y }: Point,
): Place | undefined {
  const { rowSpace, colSpace, cardHeight } = layout;
  const off = (col: number) =>
    Math.abs(x - slotPosition(layout, { col, row: 0 }, columns.length, cardHeight).x);
  const col = columns.findIndex((_, i) => off(i) <= colSpace / 2);
  const nearest = col >= 0 ? col : off(0) < off(columns.length - 1) ? 0 : columns.length - 1;
  const top = (columns[nearest]?.length ?? 0) - 1;
  if (top < 0 || off(nearest) > colSpace / 2 + REACH) return undefined;
  if (y < -REACH || y > top * rowSpace + cardHeight + REACH) return undefined;
  return { col: nearest, row: Math.min(top, Math.max(0, Math.ceil((y - cardHeight) / rowSpace))) };
}

/**
 * Where a card goes that was dragged from `from` and released with the finger at `touch` and the card itself at
 * `cardX`; nothing when it goes back to its place.
 */
export function dropTarget(
  columns: Columns<number>,
  style: ColumnStyle,
  layout: ColumnLayout,
  from: Place,
  touch: Point,
  cardX: number,
): Target | undefined {
  const { rowSpace, colSpace } = layout;
  const count = columns.length;
  const slot = (col: number) => slotPosition(layout, { col, row: 0 }, count, layout.cardHeight);
  const alone = columns[from.col]!.length === 1;

  // Low between two columns: a column of its own, unless that would be one too many.
  const mayOpen = count < style.maxColumns || (count === style.maxColumns && alone);
  if (style.aims && mayOpen && touch.y < slot(0).y + rowSpace / 2)
    for (let col = 1; col < count; col++)
      if (slot(col - 1).x + colSpace / 4 < touch.x && touch.x < slot(col).x - colSpace / 4)
        return { col, row: 0, opens: true };

  const x = style.aims ? touch.x : cardX;
  for (const [col, column] of columns.entries()) {
    const own = col === from.col;
    if (Math.abs(x - slot(col).x) >= colSpace * (own ? 1 / 4 : 3 / 4)) continue;
    if (own ? alone : column.length >= style.maxRows || isLocked(column, style)) continue;
    const row = style.aims ? aimedRow(layout, column.length, touch.y, own ? from.row : -1) : column.length;
    if (own && row === undefined) continue;
    // Taken out of its own column, the card has left the rows above it one lower.
    return { col, row: (row ?? 0) - (own && row! > from.row ? 1 : 0), opens: false };
  }

  if (count >= style.maxColumns) return undefined;
  // The ends of the hand are where their bottom cards are now, be it under the finger.
  const end = (col: number) => (from.col === col && from.row === 0 ? cardX : slot(col).x);
  if (cardX > end(count - 1) + colSpace / 2) return { col: count, row: 0, opens: true };
  if (cardX < end(0) - colSpace / 2) return { col: 0, row: 0, opens: true };
  return undefined;
}

/**
 * The row that a finger at height `y` points at in a column of `rows` cards, up to the one above the top card. The
 * card in row `dragged` is larger than the others.
 */
function aimedRow(layout: ColumnLayout, rows: number, y: number, dragged: number): number | undefined {
  const half = layout.rowSpace / 2;
  let aimed: number | undefined;
  for (let row = 0; row < rows; row++) {
    const height = row === dragged ? layout.draggedHeight : layout.cardHeight;
    const off = y - slotPosition(layout, { col: 0, row }, rows, height).y;
    const top = row === rows - 1;
    if ((off > -half || row === 0) && (off < half || top)) aimed = top && off > half ? rows : row;
  }
  return aimed;
}

/** The columns after a dragged card has gone to its target; a column that it leaves empty is gone. */
export function moveCard<T>(columns: Columns<T>, from: Place, { col, row, opens }: Target): T[][] {
  const moved = columns.map((column) => [...column]);
  const card = moved[from.col]!.splice(from.row, 1);
  if (opens) moved.splice(col, 0, card);
  else moved[col]!.splice(row, 0, ...card);
  return moved.filter((column) => column.length > 0);
}

/**
 * Takes cards out, from the left and from the bottom, and leaves the others where they are. `codeOf` reads the card
 * code of an item.
 */
export function takeOut<T>(
  columns: Columns<T>,
  cards: readonly number[],
  codeOf: (item: T) => number,
): { columns: T[][]; taken: T[] } {
  const wanted = [...cards];
  const taken: T[] = [];
  const left = columns.map((column) =>
    column.filter((item) => {
      const at = wanted.indexOf(codeOf(item));
      if (at < 0) return true;
      wanted.splice(at, 1);
      taken.push(item);
      return false;
    }),
  );
  return { columns: left.filter((column) => column.length > 0), taken };
}

/** The columns when cards have only gone: the others stay as their player has put them. Null when there are new ones. */
export function keptColumns<T>(
  columns: Columns<T>,
  hand: readonly number[],
  codeOf: (item: T) => number,
): T[][] | null {
  const gone = columns.flat().map(codeOf);
  for (const code of hand) {
    const at = gone.indexOf(code);
    if (at < 0) return null;
    gone.splice(at, 1);
  }
  return takeOut(columns, gone, codeOf).columns;
}

/** The hand sorted into columns. `make` gives a new card; the others are the same as before. */
export function sortedColumns<T>(
  columns: Columns<T>,
  hand: readonly number[],
  style: ColumnStyle,
  codeOf: (item: T) => number,
  make: (code: number) => T,
): T[][] {
  const spare = columns.flat();
  return style.group(hand).map((column) =>
    column.map((code) => {
      const at = spare.findIndex((item) => codeOf(item) === code);
      return at < 0 ? make(code) : spare.splice(at, 1)[0]!;
    }),
  );
}
