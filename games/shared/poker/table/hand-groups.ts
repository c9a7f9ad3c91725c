/** Cards of a hand that belong together: a bomb, a column of equal ones. */
export interface CardGroup {
  /** As they lie. */
  readonly cards: readonly number[];
  /** What the player reads on them: 炸弹, 5张. Without it, they are just cards. */
  readonly name?: string;
  /** How much it is worth a look. */
  readonly mood?: "gold" | "red" | "jade" | "night";
  /** Only its name has that colour; there is no frame. */
  readonly isPlain?: boolean;
  /** Its cards are only chosen together, and beside no others. */
  readonly isWhole?: boolean;
  /** It begins another row, below those before it. */
  readonly startsRow?: boolean;
}

/** Lays the codes of a hand in the order in which the game holds them, and says what belongs together. */
export type Grouping = (codes: readonly number[]) => readonly CardGroup[];

/** Sorts the codes of a hand in which nothing belongs together. */
export type CardOrder = (codes: readonly number[]) => readonly number[];

/** Where a card lies in its hand, counted from the upper left. */
export interface Cell {
  row: number;
  column: number;
}

/** The cell of a card among `count`. A row holds `length` of them; when they need several, the upper one is filled last. */
export function cellInRows(index: number, count: number, length: number): Cell {
  const first = count % length || length;
  if (count <= length || index < first) return { row: 0, column: index };
  return { row: 1 + Math.floor((index - first) / length), column: (index - first) % length };
}

/** The cells of groups that say themselves where rows begin. */
export function cellsOf(groups: readonly { cards: readonly unknown[]; startsRow?: boolean }[]): Cell[] {
  let [row, column] = [0, 0];
  return groups.flatMap(({ cards, startsRow }) => {
    if (startsRow) [row, column] = [row + 1, 0];
    return cards.map(() => ({ row, column: column++ }));
  });
}

/** The cells of columns, one for each group: they stand on the lowest row, the first card of each on top. */
export function cellsInColumns(sizes: readonly number[]): Cell[] {
  const highest = Math.max(0, ...sizes);
  return sizes.flatMap((size, column) =>
    Array.from({ length: size }, (_, i) => ({ row: highest - size + i, column })),
  );
}
