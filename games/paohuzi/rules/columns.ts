/** How the hands of the Paohuzi and WHZ tables are sorted into columns and rearranged. */
import { BIG, caseOf, countCards, numberOf, otherCase, POKER_SET } from "../../shared/zipai/cards";
import type { ColumnStyle } from "../../shared/zipai/columns";

/** What a column holds. Columns that start at the same number stand in this order. */
const Kind = { four: 0, three: 1, set: 2, pair: 3, run: 4, neighbours: 5, rest: 6 } as const;
type Kind = (typeof Kind)[keyof typeof Kind];

/**
 * Sorts a hand into columns by what zipai players keep together. `mixes` says whether the small and the big card of a
 * number may stand in one column.
 */
function groupHand(hand: readonly number[], mixes: boolean): number[][] {
  const left = countCards(hand);
  const columns: { kind: Kind; cards: number[] }[] = [];
  const form = (kind: Kind, ...cards: number[]): boolean => {
    if (!cards.every((card) => left[card])) return false;
    for (const card of cards) left[card] = 0;
    columns.push({ kind, cards });
    return true;
  };

  for (const [copies, kind] of [
    [4, Kind.four],
    [3, Kind.three],
    [2, Kind.pair],
  ] as const)
    for (const card of POKER_SET)
      if (left[card] === copies) form(kind, ...new Array<number>(copies).fill(card));

  // Every card that is left now is there once.
  for (const set of [
    [17, 18, 19],
    [1, 2, 3],
    [2, 7, 10],
    [18, 23, 26],
  ])
    form(Kind.set, ...set);
  const bigFirst = (last: number, step: (card: number) => void) => {
    for (let n = 1; n <= last; n++) for (const card of [n + BIG, n]) step(card);
  };
  bigFirst(8, (card) => form(Kind.run, card, card + 1, card + 2));
  if (mixes) {
    for (const { kind, cards } of columns) {
      const other = otherCase(cards[0]!);
      if (kind !== Kind.pair || !left[other]) continue;
      left[other] = 0;
      cards.push(other);
    }
  } else {
    for (const bits of [BIG, 0])
      for (let card = bits + 1; card <= bits + 8; card++)
        form(Kind.pair, card, card + 1) || form(Kind.pair, card, card + 2);
  }
  bigFirst(9, (card) => form(Kind.neighbours, card, card + 1));
  if (mixes) for (let n = 1; n <= 10; n++) form(Kind.rest, n, n + BIG);
  for (const card of POKER_SET) form(Kind.rest, card);

  const first = ({ cards }: { cards: number[] }) => cards[0]!;
  return columns
    .sort(
      (a, b) =>
        numberOf(first(a)) - numberOf(first(b)) || a.kind - b.kind || caseOf(first(b)) - caseOf(first(a)),
    )
    .map(({ cards }) => cards);
}

/** The hand of the PaoHZ scene. */
export const PAOHUZI_COLUMNS: ColumnStyle = {
  group: (hand) => groupHand(hand, true),
  columnXi: (logic, column) => logic.getHuXi(column),
  locksFrom: 3,
  greysLocked: true,
  maxRows: 4,
  maxColumns: 11,
  aims: true,
};

/** The hand of the WHZ scene: equal cards may be parted, so no column that a hand can have is locked. */
export const WHZ_COLUMNS: ColumnStyle = {
  ...PAOHUZI_COLUMNS,
  group: (hand) => groupHand(hand, false),
  columnXi: (logic, column) => logic.getWHZHuXi(column),
  locksFrom: 5,
  greysLocked: false,
};
