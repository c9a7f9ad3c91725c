/*
 * Pins the geometry of `placeTile` by comparing tiles with each other, so most numbers of the
 * views can be tuned without touching these tests. Slots of the own hand, melds and discards go
 * through it, and positions, scales and drawing order come back.
 */
import { expect, it } from "vitest";
import { HandMahjongState, placeTile, type TileRow } from "./placement";
import { TABLE_VIEWS, type ViewName } from "./table-view";

const { Erect, Fallen } = HandMahjongState;
const VIEWS = Object.keys(TABLE_VIEWS) as ViewName[];

it("leaves room before the drawn tile of the own hand, which is as long in every view", () => {
  for (const view of VIEWS) {
    const x = (slot: number) => placeTile({ kind: "hand", seat: 0, view }, slot, Erect).x;
    // Slot 0 has share 0 and slot 13 share 1, so these are the two ends of the own row, whatever
    // the view.
    expect([x(0), x(13)]).toEqual([-516.75, 536.75]);
    expect(x(13) - x(12)).toBeGreaterThan((x(12) - x(11)) * 1.1);
  }
});

it.each([0, 1, 2, 3])(
  "lays melds of seat %d apart, and the fourth tile of a gang on the middle one",
  (seat) => {
    const at = (group: number, slot: number) =>
      placeTile({ kind: "meld", seat, group, view: "flat" }, slot, Fallen);
    const way = (one: { x: number; y: number }, two: { x: number; y: number }) =>
      Math.hypot(one.x - two.x, one.y - two.y);
    // Along the hand, neighbours in a meld are MELD_SIZE apart, and the next meld begins 3 - 2 *
    // MELD_SIZE after the last tile.
    expect(way(at(0, 2), at(1, 0))).toBeGreaterThan(way(at(0, 1), at(0, 2)) * 1.2);
    const [middle, fourth] = [at(0, 1), at(0, 3)];
    expect(fourth.x).toBeCloseTo(middle.x);
    expect(fourth.y).toBeGreaterThan(middle.y + 5);
    expect(fourth.zIndex).toBeGreaterThan(at(0, 2).zIndex);
  },
);

it("shows near tiles above far ones, and larger where the player sees them from the chair", () => {
  const discard = (view: ViewName, seat: number, slot: number) =>
    placeTile({ kind: "discards", seat, view }, slot, Fallen);
  expect(discard("deep", 0, 0).scaleX).toBeGreaterThan(discard("deep", 2, 0).scaleX * 1.05);
  expect(discard("flat", 0, 0).scaleX).toBe(discard("flat", 2, 0).scaleX);
  for (const view of VIEWS) {
    const [far, near] = [discard(view, 3, 0), discard(view, 3, 7)];
    expect(far.y).toBeGreaterThan(near.y);
    expect(far.zIndex).toBeLessThan(near.zIndex);
  }
});

it("stacks the discards that find no line, the player's own first where they don't cover the middle", () => {
  const row: TileRow = { kind: "discards", seat: 0, view: "deep" };
  const [below, above] = [placeTile(row, 16, Fallen), placeTile(row, 24, Fallen)];
  expect(above.x).toBeCloseTo(below.x);
  expect(above.y).toBeGreaterThan(below.y);
  expect(above.zIndex).toBeGreaterThan(placeTile(row, 23, Fallen).zIndex);
});
