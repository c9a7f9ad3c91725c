/*
 * Checks what PHZLogic counts for single columns, with and without a room, and how a pass hands
 * out its one point for a short column.
 */
import { describe, expect, it } from "vitest";
import { PHZLogic } from "./logic";

describe("hu-xi", () => {
  // Order matters: [1, 2, 3, 5] counts 3 but [5, 1, 2, 3] counts 0, because the first three
  // entries are the ones judged.
  it.each([
    [[17, 17], 0],
    [[17, 17, 17, 17], 12],
    [[1, 1, 1, 1], 9],
    [[17, 17, 17], 6],
    [["3", "3", "3"], 3],
    [[1, 1, 1, 5], 3],
    [[3, 1, 2], 3],
    [[1, 2, 3, 5], 3],
    [[5, 1, 2, 3], 0],
    [[26, 18, 23], 6],
    [[2, 2, 7], 0],
    [[2, 7, 26], 0],
    [[4, 5, 6], 0],
  ])("a column %j counts %i", (column, xi) => expect(new PHZLogic().getHuXi(column)).toBe(xi));

  it("counts a column 1-5-10 only in a room that plays it", () => {
    const columns = [
      [1, 5, 10],
      [21, 17, 26],
    ];
    const inRoom = (params?: object) =>
      columns.map((column) => new PHZLogic(() => ({ params })).getHuXi(column));
    expect(inRoom({ can_1510: 1 })).toEqual([3, 6]);
    expect(inRoom({ can_1510: 0 })).toEqual([0, 0]);
    expect(inRoom()).toEqual([0, 0]);
  });

  it("gives one short column of a WHZ hand a point in each pass", () => {
    const logic = new PHZLogic();
    const pass = (...columns: number[][]) => {
      logic.yywhzHu = 0;
      return columns.map((column) => logic.getWHZHuXi(column));
    };
    expect(pass([2, 2, 7], [5, 5, 9], [3, 3, 3], [2, 7])).toEqual([1, 0, 1, 0]);
    // The full set [2, 7, 10] scores without touching yywhzHu, so [18, 26] can still take the
    // short column's point and [4, 4] gets none.
    expect(pass([2, 7, 10], [18, 26], [4, 4])).toEqual([1, 1, 0]);
    expect(pass([2], [2, 23], [7, 4, 2], [4, 4, 4, 4], [1, 2, 3], [9, 9])).toEqual([0, 0, 0, 1, 0, 1]);
  });
});
