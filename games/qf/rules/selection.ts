import { faceOf, groupByRank, Suit, suitOf } from "../../shared/poker/cards";
import { rankOf } from "../../shared/poker/ranks";

/**
 * Choosing cards of a hand in columns by tap and slide. Cards are numbered through the columns, from the first card
 * of the first one on. A big column, a bomb, is only chosen whole.
 */

/** The suits from the bottom of a column to its top: diamonds, hearts, clubs, spades. */
const COLUMN_SUITS: readonly number[] = [Suit.diamonds, Suit.hearts, Suit.clubs, Suit.spades];

/** A hand in columns of one face: the fullest first, of equal ones the highest. */
export function groupData(cards: readonly number[]): number[][] {
  return [...groupByRank(cards, faceOf).values()]
    .sort((a, b) => b.length - a.length || rankOf(b[0]!) - rankOf(a[0]!))
    .map((column) =>
      column.sort((a, b) => COLUMN_SUITS.indexOf(suitOf(a)) - COLUMN_SUITS.indexOf(suitOf(b))),
    );
}

/** Which cards are chosen, and the touch that is under way. */
export interface Selection {
  readonly columns: readonly (readonly number[])[];
  /** The numbers of the chosen cards. */
  readonly chosen: ReadonlySet<number>;
  /** The card on which the touch began. */
  readonly start?: number;
  /** The card that the slide reached last. */
  readonly over?: number;
  /** The cards that the slide has crossed, in order. */
  readonly crossed: readonly number[];
}

/** A new hand, nothing chosen. */
export const selectionOf = (columns: readonly (readonly number[])[]): Selection => ({
  columns,
  chosen: new Set(),
  crossed: [],
});

/** The codes of the chosen cards, column by column. */
export const chosenCards = ({ columns, chosen }: Selection): number[] =>
  columns.flat().filter((_, card) => chosen.has(card));

/** Chooses exactly the given cards; of two equal ones the first. Codes that the hand lacks are passed over. */
export function chooseCards(selection: Selection, codes: readonly number[]): Selection {
  const wanted = [...codes];
  const chosen = new Set<number>();
  for (const [card, code] of selection.columns.flat().entries()) {
    const at = wanted.indexOf(code);
    if (at < 0) continue;
    wanted.splice(at, 1);
    chosen.add(card);
  }
  return { ...selection, chosen };
}

/** The finger comes down on a card, or beside the hand. */
export const touchStart = (selection: Selection, card?: number): Selection => ({
  ...selection,
  start: card,
  over: undefined,
});

/** The finger slides. A small column's card flips whenever the finger comes onto it. */
export function touchMove(selection: Selection, card?: number): Selection {
  const { start, over, crossed, chosen } = selection;
  if (start === undefined || card === undefined || card === over) return selection;
  if (!isBig(selection, card)) {
    return { ...selection, over: card, crossed: [...crossed, card], chosen: flipped(chosen, card) };
  }
  return { ...selection, over: card, crossed: crossed.length > 0 ? crossed : [card] };
}

/**
 * The finger leaves a card, or a place beside the hand. A touch that never met a card drops the choice; the hints
 * should then begin anew.
 */
export function touchEnd(selection: Selection, card?: number): Selection {
  const ended = { columns: selection.columns, crossed: [] };
  if (card !== undefined) return { ...ended, chosen: chosenAtEnd(selection, card) };
  return { ...ended, chosen: selection.start === undefined ? new Set() : selection.chosen };
}

function chosenAtEnd(selection: Selection, card: number): ReadonlySet<number> {
  const { over, crossed } = selection;
  const small = (cards: Iterable<number>) => new Set([...cards].filter((other) => !isBig(selection, other)));
  if (over === undefined) {
    if (!isBig(selection, card)) return flipped(small(selection.chosen), card);
    return new Set(selection.chosen.has(card) ? [] : columnOf(selection, card));
  }
  const chosen = new Set(selection.chosen);
  const first = crossed[0]!;
  if (crossed.length === 1) chosen.add(first);
  // Cards of a bomb never mix with others: where both are chosen, the small columns win.
  const kept = small(chosen);
  if (kept.size > 0) return kept;
  if (chosen.size === 0 || !isBig(selection, over)) return chosen;
  return new Set(chosen.has(first) ? columnOf(selection, first) : []);
}

function flipped(chosen: ReadonlySet<number>, card: number): ReadonlySet<number> {
  const next = new Set(chosen);
  if (!next.delete(card)) next.add(card);
  return next;
}

/** The numbers of all cards in the column of a card. */
function columnOf({ columns }: Selection, card: number): number[] {
  let first = 0;
  for (const { length } of columns) {
    if (card < first + length) return Array.from({ length }, (_, row) => first + row);
    first += length;
  }
  return [];
}

const isBig = (selection: Selection, card: number): boolean => columnOf(selection, card).length > 3;
