/*
 * Checks where a layout puts its children and how large it makes its node. Most cases build a node
 * outside the scene and call `layOut` themselves, so the places can be worked out from the sizes
 * alone. The others put the node into the scene and advance the clock, which shows that changes
 * are noticed and settled by the frame.
 */
import { beforeEach, describe, expect, it } from "vitest";
import type { Node } from "../core/node";
import type { Scene } from "../core/scene";
import type { VirtualClock } from "../core/virtual-clock";
import { instantiate } from "../prefab/instantiate";
import { box, startStage } from "../testing";
import { Label } from "./label";
import { Layout } from "./layout";

let clock: VirtualClock;
let scene: Scene;

beforeEach(() => {
  ({ clock, scene } = startStage());
});

/** A box of 200 x 100 with its origin in the middle, and children of the given sizes. */
const laidOut = (fields: Partial<Layout>, sizes: [width: number, height: number][]): Node => {
  const node = box("layout", 200, 100);
  const layout = Object.assign(node.addComponent(Layout), fields);
  // The children start at (7, 7), so a 7 in an expected place means that the layout left that
  // coordinate alone.
  for (const [width, height] of sizes) node.addChild(box("child", width, height, 7, 7));
  layout.layOut();
  return node;
};

const places = (node: Node) => node.children.map(({ x, y }) => [x, y]);

describe("a layout", () => {
  // The box reaches from -100 to 100. In the first row the children begin at -100, -70 and -30, so
  // their middles are at -90, -55 and 10. Spread out, they need 130 + 2 * 5 = 140; the 60 left
  // give 20 to each child, half of it in front: -100 + 10 + 10 = -80.
  it.each<[string, Partial<Layout>, number[][]]>([
    [
      "a row from the left",
      { spacing: 10 },
      [
        [-90, 7],
        [-55, 7],
        [10, 7],
      ],
    ],
    [
      "a row in the middle that overlaps",
      { spacing: -10, align: "center", across: "center" },
      [
        [-45, 0],
        [-30, 0],
        [15, 0],
      ],
    ],
    [
      "a row at the right and the top, with padding",
      { align: "end", across: "start", padding: { right: 20, top: 5 } },
      [
        [-40, 35],
        [-15, 30],
        [40, 35],
      ],
    ],
    [
      "a column",
      { type: "column", spacing: 5, across: "end" },
      [
        [90, 40],
        [85, 10],
        [60, -20],
      ],
    ],
    [
      "a row that is spread over its room",
      { align: "spread", across: "center", spacing: 5 },
      [
        [-80, 0],
        [-30, 0],
        [50, 0],
      ],
    ],
    [
      "a grid",
      { type: "grid", columns: 2, spacing: 10, lineSpacing: 4 },
      [
        [-90, 35],
        [-55, 35],
        [-60, 6],
      ],
    ],
    [
      "a grid as wide as the node",
      { type: "grid", spacing: 75 },
      [
        [-90, 35],
        [10, 35],
        [-60, 10],
      ],
    ],
  ])("makes %s", (_what, fields, expected) => {
    // In the last grid, 20 + 75 + 30 = 125 fits into 200, but another 75 + 80 doesn't, so the
    // third child opens a new line. The first line is 30 high, which centres the child of height
    // 20 at 50 - 5 - 10 = 35.
    const sizes: [number, number][] = [
      [20, 20],
      [30, 30],
      [80, 20],
    ];
    expect(places(laidOut(fields, sizes))).toEqual(expected);
  });

  it("lets one child fill the room that the others leave", () => {
    const node = laidOut({ spacing: 10, padding: { top: 30 } }, [
      [20, 20],
      [30, 30],
      [40, 20],
    ]);
    const layout = node.need("", Layout);
    const [, middle, last] = node.children;
    // The others and the gaps take 20 + 40 + 2 * 10 = 80 of 200, which leaves 120. Across, the
    // child gets 100 less the top padding of 30.
    layout.grow = middle!;
    layout.layOut();
    expect([middle!.size, middle!.position]).toEqual([
      { width: 120, height: 70 },
      { x: -10, y: 7 },
    ]);
    // Outside the scene no frame settles the layout, so the width stays. Once the node is added,
    // the hidden child and its gap no longer count: 200 - 20 - 10 = 170.
    last!.active = false;
    clock.advance(20);
    expect(middle!.width).toBe(120);
    scene.addChild(node);
    clock.advance(20);
    expect(middle!.width).toBe(170);
  });

  it("sizes its node to what it holds", () => {
    const sizes: [number, number][] = [
      [20, 20],
      [30, 30],
      [80, 20],
    ];
    // Along the row: 130 for the children, 20 for the gaps, 10 for the padding. The height stays,
    // as a row fits its length alone.
    expect(laidOut({ fit: "content", spacing: 10, padding: 5 }, sizes).size).toEqual({
      width: 160,
      height: 100,
    });
    // The lines are 50 and 80 long and 30 and 20 high: the longest gives the width, the sum the
    // height.
    expect(laidOut({ fit: "content", type: "grid", columns: 2 }, sizes).size).toEqual({
      width: 80,
      height: 50,
    });
    expect(laidOut({ fit: "content", type: "column", padding: 5 }, []).size).toEqual({
      width: 200,
      height: 10,
    });
  });

  it("leaves a child its own place when asked", () => {
    const node = laidOut({ fit: "content" }, [
      [20, 20],
      [30, 30],
      [80, 20],
    ]);
    node.children[1]!.setPosition(7, 7);
    const layout = node.need("", Layout);
    // The node shrinks to 20 + 80 = 100, and the third child closes up as if the second weren't
    // there.
    layout.besides = [node.children[1]!];
    layout.layOut();
    expect(node.width).toBe(100);
    expect(places(node)).toEqual([
      [-40, 7],
      [7, 7],
      [10, 7],
    ]);
  });

  it("counts the scale of a child when asked", () => {
    const node = laidOut({}, [
      [20, 20],
      [30, 30],
    ]);
    // Negative on purpose: a mirrored child takes 20 * 2 = 40, not -40, which moves the next one
    // from -65 to -45.
    node.children[0]!.setScale(-2, 2);
    node.need("", Layout).layOut();
    expect(node.children[1]!.x).toBe(-65);
    node.need("", Layout).countScale = true;
    node.need("", Layout).layOut();
    expect(places(node)[1]).toEqual([-45, 7]);
  });

  it("makes room in the frame in which a child comes, goes, hides or grows, from the inside out", () => {
    const outer = instantiate(
      <node>
        <Layout fit="content" />
        <node name="inner">
          <Layout fit="content" />
          <node name="text">
            <Label string="一" fontSize={20} />
          </node>
          <node name="icon" width={20} height={20} />
        </node>
        <node name="last" width={10} height={10} />
      </node>,
    );
    scene.addChild(outer);
    // One frame has to settle both layouts, since the outer one depends on the width of the inner.
    // At first that is 20 + 20 = 40 inside and 50 outside, with the last child at 25 - 5 = 20.
    const frame = () => {
      clock.advance(17);
      return [outer.width, outer.need("last").x];
    };
    expect(frame()).toEqual([50, 20]);
    outer.need("inner/text", Label).string = "一二三";
    expect(frame()).toEqual([90, 40]);
    outer.need("inner/icon").active = false;
    expect(frame()).toEqual([70, 30]);
    outer.need("inner/text").destroy();
    expect(frame()).toEqual([10, 0]);
    outer.addChild(box("new", 30, 30), 0);
    expect(frame()).toEqual([40, 15]);
  });

  it("leaves a child alone that somebody moves while nothing else changes", () => {
    const node = scene.addChild(
      laidOut({}, [
        [20, 20],
        [30, 30],
      ]),
    );
    clock.advance(17);
    // A layout compares sizes, anchors and its own fields, not positions, so a moved child gives
    // it no reason to place the row again.
    node.children[0]!.setPosition(500, 500);
    clock.advance(50);
    expect(places(node)[0]).toEqual([500, 500]);
  });
});
