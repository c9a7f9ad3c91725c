import { describe, expect, it } from "vitest";
import { bodySize, HandMahjongState, placeMeld, placeTile, type TileRow } from "./placement";

const { Erect, Fallen, Covered } = HandMahjongState;

/** The box that a tile on the felt covers on the screen, without its lean. */
function box(row: TileRow, slot: number, state: number = Fallen) {
  const { node } = placeTile(row, slot, state);
  const { width, height } = bodySize(row.seat, state);
  const [w, h] = [(width * node.scaleX) / 2, (height * node.scaleY) / 2];
  return { left: node.x - w, right: node.x + w, bottom: node.y - h, top: node.y + h };
}

describe("the own hand", () => {
  it.each([
    ["classic", -516.75, 536.75, 0.9, "table_shoupai_self"],
    ["New", -53, 1276, 1.2, "Erect_0_0"],
  ] as const)("in its %s size runs from %d to %d", (set, first, last, face, frameName) => {
    const row: TileRow = { kind: "hand", seat: 0, set };
    const [start, drawn] = [placeTile(row, 0, Erect), placeTile(row, 13, Erect)];
    expect([start.node.x, drawn.node.x]).toEqual([first, last]);
    expect(start.node).toMatchObject({ frameName, scaleX: 1 });
    expect(start.children.value).toMatchObject({ scaleX: face, scaleY: face, opacity: 255 });
    const gap = (slot: number) => placeTile(row, slot, Erect).node.x - placeTile(row, slot - 1, Erect).node.x;
    expect(gap(13)).toBeGreaterThan(gap(12) * 1.1);
  });

  it("leaves three slots to each meld, and the fourth tile of a gang lies on the middle one", () => {
    for (const seat of [0, 1, 2, 3]) {
      const row: TileRow = { kind: "meld", seat, group: 2 };
      const meld = placeMeld(row);
      const onTable = (slot: number) => {
        const { node } = placeTile(row, slot, Fallen);
        return { x: meld.x + node.x * meld.scaleX, y: meld.y + node.y * meld.scaleY };
      };
      const [first, , third, fourth] = [0, 1, 2, 3].map(onTable) as { x: number; y: number }[];
      for (const [slot, spot] of [
        [6, first],
        [8, third],
      ] as const) {
        const { node } = placeTile({ kind: "hand", seat }, slot, Fallen);
        expect(spot!.x).toBeCloseTo(node.x);
        expect(spot!.y).toBeCloseTo(node.y);
      }
      expect(fourth!.x).toBeCloseTo(meld.x);
      expect(fourth!.y).toBeGreaterThan(meld.y + 5);
      expect(placeTile(row, 3, Fallen).node.zIndex).toBeGreaterThan(placeTile(row, 2, Fallen).node.zIndex);
    }
  });
});

describe("the felt", () => {
  it("has room for everybody's discards", () => {
    const boxes = [0, 1, 2, 3].map((seat) =>
      Array.from({ length: 24 }, (_, slot) => box({ kind: "discards", seat }, slot)),
    );
    for (const [seat, tiles] of boxes.entries())
      for (const one of tiles) {
        expect(Math.max(Math.abs(one.left), Math.abs(one.right))).toBeLessThan(640);
        expect(Math.max(Math.abs(one.bottom), Math.abs(one.top))).toBeLessThan(360);
        for (const other of boxes.slice(seat + 1).flat()) {
          const wide = Math.min(one.right, other.right) - Math.max(one.left, other.left);
          const high = Math.min(one.top, other.top) - Math.max(one.bottom, other.bottom);
          // Leaning tiles may share a corner of their boxes.
          expect(Math.min(wide, high)).toBeLessThan(8);
        }
      }
  });

  it("shows near tiles larger than far ones and above them", () => {
    const discard = (seat: number, slot: number) => placeTile({ kind: "discards", seat }, slot, Fallen).node;
    expect(discard(0, 0).scaleX).toBeGreaterThan(discard(2, 0).scaleX * 1.05);
    const [far, near] = [discard(3, 0), discard(3, 9)];
    expect(far.y).toBeGreaterThan(near.y);
    expect(far.zIndex).toBeLessThan(near.zIndex);
    expect(far.skewX).toBeGreaterThan(0);
  });

  it("stacks the discards that find no line", () => {
    const row: TileRow = { kind: "discards", seat: 0 };
    const [below, above] = [placeTile(row, 0, Fallen).node, placeTile(row, 40, Fallen).node];
    expect(above.x).toBeCloseTo(below.x);
    expect(above.y).toBeGreaterThan(below.y);
    expect(above.zIndex).toBeGreaterThan(placeTile(row, 39, Fallen).node.zIndex);
  });

  it("shows a face only where one lies open, turned to its owner", () => {
    const face = (seat: number, state: number) => placeTile({ kind: "hand", seat }, 0, state).children.value!;
    expect([0, 1, 2, 3].map((seat) => face(seat, Fallen).angle)).toEqual([0, 90, 180, -90]);
    expect([0, 1, 2, 3].map((seat) => face(seat, Erect).opacity)).toEqual([255, 0, 0, 0]);
    expect(face(0, Covered).opacity).toBe(0);
  });
});
