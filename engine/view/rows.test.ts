/*
 * Fills two sheets one piece after the other and checks the corner or the null that comes back.
 */
import { expect, it } from "vitest";
import { GAP, Rows } from "./rows";

it("finds a place of its own for everything, until the sheet is full", () => {
  const rows = new Rows(100, 100);
  expect(rows.place(60, 40)).toEqual({ x: 0, y: 0 });
  expect(rows.place(101, 10), "wider than the sheet").toBeNull();
  expect(rows.place(30, 20)).toEqual({ x: 60 + GAP, y: 0 });
  // The row is taken up to 94, and 94 + 30 goes beyond 100, so a new one begins under the tallest
  // piece.
  expect(rows.place(30, 20)).toEqual({ x: 0, y: 40 + GAP });
  expect(rows.place(30, 60), "higher than what is left").toBeNull();
  expect(rows.place(30, 50)).toEqual({ x: 30 + GAP, y: 40 + GAP });
  expect(rows.bottom).toBe(40 + GAP + 50);

  const whole = new Rows(300, 200);
  expect(whole.place(300, 200)).toEqual({ x: 0, y: 0 });
  expect(whole.place(1, 1)).toBeNull();
});
