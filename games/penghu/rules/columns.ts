/** How the Penghu hand is sorted into columns and rearranged. */
import { numberOf, otherCase } from "../../shared/zipai/cards";
import type { ColumnStyle } from "../../shared/zipai/columns";

/** Sorts a hand into columns of one number each: equal cards together, a pair with the number's other card. */
export function groupHand(hand: readonly number[]): number[][] {
  const left = new Map<number, number>();
  for (const card of hand) left.set(card, (left.get(card) ?? 0) + 1);
  const columns: number[][] = [];
  const form = (...cards: number[]) => {
    for (const card of cards) left.set(card, left.get(card)! - 1);
    columns.push(cards);
  };

  for (const copies of [4, 3])
    for (const [card, held] of left) if (held === copies) form(...new Array<number>(copies).fill(card));
  for (let n = 1; n <= 10; n++) {
    const pair = [n, otherCase(n)].find((card) => left.get(card) === 2);
    if (pair !== undefined) form(pair, pair, ...(left.get(otherCase(pair)) ? [otherCase(pair)] : []));
    else if (left.get(n) && left.get(otherCase(n))) form(n, otherCase(n));
  }
  for (const [card, held] of left) for (let i = 0; i < held; i++) form(card);
  return columns.sort((a, b) => numberOf(a[0]!) - numberOf(b[0]!));
}

/** The hand of the Penghu table. */
export const PENGHU_COLUMNS: ColumnStyle = {
  group: groupHand,
  columnXi: (logic, column) => logic.getHuXi(column),
  locksFrom: 3,
  greysLocked: true,
  maxRows: 3,
  maxColumns: 10,
  aims: false,
};
