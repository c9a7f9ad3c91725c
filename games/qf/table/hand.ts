import { faceOf, groupByRank } from "#games/shared/poker/cards";
import { rankOf } from "#games/shared/poker/ranks";
import type { CardGroup } from "#games/shared/poker/table/hand-groups";

/** The hand in columns of equal cards: the fullest first, of equal ones the highest. A bomb is only chosen whole. */
export const columnsOf = (cards: readonly number[]): CardGroup[] =>
  [...groupByRank(cards, faceOf).values()]
    .sort((a, b) => b.length - a.length || rankOf(b[0]!) - rankOf(a[0]!))
    .map((column) => ({
      cards: column.sort((a, b) => b - a),
      ...(column.length > 1 && { name: `${column.length}张` }),
      mood: column.length > 6 ? "gold" : column.length > 3 ? "red" : "night",
      // A frame means that the column is chosen.
      isPlain: true,
      isWhole: column.length > 3,
    }));
