/*
 * Checks how a Penghu hand is sorted into columns, and what happens when a card is dragged to
 * another place. The sorting cases call the group function of PENGHU_COLUMNS. The dragging cases
 * go through the shared dropTarget and moveCard with the same style, so they also cover its limits
 * on rows, columns and locking.
 */
import { describe, expect, it } from "vitest";
import { type ColumnLayout, dropTarget, isLocked, moveCard, slotPosition } from "../../shared/zipai/columns";
import { PENGHU_COLUMNS } from "./columns";

describe("Penghu hand", () => {
  // Numbers 16 apart are the two cases of one number. Sets of four and three are taken out first,
  // then a pair takes one card of the other case along: 18, 2, 18, 2 gives 2, 2, 18 and leaves an
  // 18 alone.
  it.each([
    [
      [18, 2, 18, 2],
      [[2, 2, 18], [18]],
    ],
    [
      [21, 5, 5, 5],
      [[5, 5, 5], [21]],
    ],
    [[7, 23], [[7, 23]]],
    [
      [25, 3, 3],
      [[3, 3], [25]],
    ],
    [[19, 3, 19], [[19, 19, 3]]],
    [[8, 8, 8, 8], [[8, 8, 8, 8]]],
    [
      [20, 4, 4, 20, 4, 20],
      [
        [20, 20, 20],
        [4, 4, 4],
      ],
    ],
    [[], []],
  ])("sorts %j", (hand, columns) => expect(PENGHU_COLUMNS.group(hand)).toEqual(columns));

  describe("dropping a card", () => {
    const layout: ColumnLayout = {
      rowSpace: 100,
      colSpace: 100,
      direction: "right",
      cardHeight: 120,
      draggedHeight: 120,
    };
    // Takes the card at `from`, as column and row with the bottom row 0, and lets it go `dx`
    // beside the slot of column `col`. Columns are 100 wide, so 80 past an outer column means a
    // new one. The result is undefined where the card can't go.
    const drop = (columns: number[][], from: [number, number], col: number, dx: number) => {
      const place = { col: from[0], row: from[1] };
      const { x } = slotPosition(layout, { col, row: 0 }, columns.length, layout.cardHeight);
      // The finger may be anywhere on the card: only the card counts.
      const target = dropTarget(columns, PENGHU_COLUMNS, layout, place, { x: -999, y: 0 }, x + dx);
      return target && moveCard(columns, place, target);
    };
    const hand = [[1, 17], [5, 5], [5], [8, 9, 10]];

    it.each([
      {
        why: "joins a column of two on top",
        from: [0, 0],
        at: [1, 30],
        columns: [[17], [5, 5, 1], [5], [8, 9, 10]],
      },
      { why: "does not join a column of three", from: [0, 0], at: [3, 0], columns: undefined },
      {
        why: "goes to the top of its own column",
        from: [3, 1],
        at: [3, 20],
        columns: [...hand.slice(0, 3), [8, 10, 9]],
      },
      {
        why: "opens a column at the right end",
        from: [0, 0],
        at: [3, 80],
        columns: [[17], ...hand.slice(1), [1]],
      },
      { why: "stays, being the bottom card there", from: [3, 0], at: [3, 80], columns: undefined },
      {
        why: "opens a column at the left end",
        from: [1, 1],
        at: [0, -80],
        columns: [[5], [1, 17], [5], [5], [8, 9, 10]],
      },
    ])("$why", ({ from, at, columns }) => {
      expect(drop(hand, from as [number, number], ...(at as [number, number]))).toEqual(columns);
    });

    it("locks three equal cards that were dragged together", () => {
      const joined = drop(hand, [2, 0], 1, 0)!;
      expect(joined[1]).toEqual([5, 5, 5]);
      expect(isLocked(joined[1]!, PENGHU_COLUMNS)).toBe(true);
      // The column is now locked and also has its full three rows, so a further card finds no
      // place.
      expect(drop(joined, [0, 0], 1, 0)).toBeUndefined();
    });

    it("makes no eleventh column", () => {
      const single = Array.from({ length: 8 }, () => [3]);
      // There are ten columns already, and the dragged card would leave its old column standing.
      // From nine, the next line still gets its tenth.
      expect(drop([[1, 2], ...single, [3]], [0, 0], 9, 80)).toBeUndefined();
      expect(drop([...single, [4, 5]], [8, 1], 0, -80)).toHaveLength(10);
    });
  });
});
