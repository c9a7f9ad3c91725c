/*
 * Drives scroll views, masks and lists through simulated touches, wheel turns and frames, then
 * compares offsets, positions and a log of callbacks. Before each test the stage, the input and
 * the log are made anew, so nothing carries over between tests. Small builders add a widget tree
 * to the scene, and the tests move it by finger or by code. Finger speed, gliding, timed scrolls
 * and the scroll bar advance in `update`, so these tests have to advance the virtual clock; a
 * scroll without a duration can be checked at once.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { vec } from "../core/geometry";
import { onError } from "../core/log";
import type { Node } from "../core/node";
import type { Scene } from "../core/scene";
import type { VirtualClock } from "../core/virtual-clock";
import { TouchInput } from "../input/touch";
import { ref } from "../prefab/element";
import { instantiate } from "../prefab/instantiate";
import { box, startStage } from "../testing";
import { Button } from "./button";
import { ListView } from "./list-view";
import { Mask } from "./mask";
import { ScrollBar } from "./scroll-bar";
import { ScrollView } from "./scroll-view";

let clock: VirtualClock;
let scene: Scene;
let input: TouchInput;
let log: string[];

beforeEach(() => {
  // The parentheses are needed: a statement that begins with a brace would be read as a block, not
  // as an assignment to the outer variables.
  ({ clock, scene } = startStage());
  input = new TouchInput(() => scene);
  log = [];
});

/** A finger that lands in the middle of the scene and moves by (x, y) in ten frames; it stays down. */
const drag = (x: number, y: number) => {
  // The frames between the moves matter: the view measures the finger's speed in `update`, so
  // moves without frames would leave nothing to glide with.
  input.start(1, vec(667, 375));
  for (let i = 1; i <= 10; i++) {
    input.move(1, vec(667 + (x * i) / 10, 375 + (y * i) / 10));
    clock.advance(17);
  }
};
/**
 * Lifts at the landing point, wherever the drag went. The scroll view ignores the point of a
 * release, so its offset does not jump back.
 */
const lift = () => input.end(1, vec(667, 375));

describe("a scroll view", () => {
  /** A window of 200 x 100 over a content of 400 x 500 with a button in its first 100 units. */
  const scrollView = (direction: ScrollView["direction"] = "vertical") => {
    const node = instantiate(
      <node name="view" width={200} height={100}>
        <Mask />
        <ScrollView
          direction={direction}
          content={ref("content")}
          onScroll={(view) => log.push(`${Math.round(view.offset.x)},${Math.round(view.offset.y)}`)}
          onEnd={() => log.push("end")}
        />
        <node name="content" width={400} height={500}>
          <node name="button" width={400} height={100} y={200}>
            <Button onClick={() => log.push("pressed")} />
          </node>
        </node>
      </node>,
    );
    scene.addChild(node);
    // One frame runs `update` before the test acts. The offset is still (0, 0), which equals what
    // was last told, so nothing is logged yet.
    clock.advance(17);
    return node.need("", ScrollView);
  };

  it("begins at the top, whatever the content's anchor, and stays there when it grows", () => {
    const view = scrollView();
    // The top of the window is at 50 and the content's middle lies 250 below its own top, hence 50
    // - 250 = -200. The range is 400 - 200 across and 500 - 100 down, even though only y scrolls
    // here.
    expect([view.content!.y, view.offset, view.range]).toEqual([-200, vec(0, 0), vec(200, 400)]);
    view.scrollTo({ y: 30 });
    view.content!.height = 900;
    // The offset is kept and the position follows from it: 50 + 30 - 900 / 2 = -370.
    expect([view.offset.y, view.content!.y]).toEqual([30, -370]);
    // Content shorter than the window has a range of 0, which pulls the offset back to 0;
    // `percent` then gives 0 instead of dividing by zero.
    view.content!.height = 50;
    expect([view.offset.y, view.percent.y]).toEqual([0, 0]);
  });

  it("lets a tap through to what lies in it, and takes the finger that travels", () => {
    const view = scrollView();
    // 8 units stay within the slack of 10, so no drag begins and the button keeps its press.
    drag(0, 8);
    lift();
    expect([log, view.offset.y]).toEqual([["pressed"], 0]);
    log = [];
    // Moves come in steps of 6, so the drag begins at 12, the first beyond the slack. Only the
    // remaining 48 units scroll the content, which is why less than 60 is expected.
    drag(0, 60);
    lift();
    expect(log).not.toContain("pressed");
    expect(view.offset.y).toBeGreaterThan(30);
  });

  it("follows only fingers that travel its way", () => {
    const view = scrollView();
    // The content is also wider than the window, so it is the direction, not a lack of range, that
    // refuses this finger.
    drag(60, 0);
    lift();
    expect([view.offset, log]).toEqual([vec(), ["pressed"]]);
  });

  it("goes on by itself after a push and comes to rest; a finger stops it without pressing", () => {
    const view = scrollView();
    drag(0, 60);
    lift();
    const released = view.offset.y;
    clock.advance(100);
    const later = view.offset.y;
    expect(later).toBeGreaterThan(released + 20);
    log = [];
    // The content is still faster than the catch speed, so this touch stops it, is kept from the
    // button and starts a drag without any slack.
    input.start(1, vec(667, 375));
    clock.advance(500);
    lift();
    expect([view.offset.y, log]).toEqual([later, []]);
    clock.advance(3000);
    expect(view.offset.y).toBe(later);
  });

  it("does not run on when the finger has paused", () => {
    const view = scrollView();
    drag(0, 60);
    // While the finger rests, the measured speed decays by a factor of e every 1/40 second; 200 ms
    // leave about e^-8 of it. The release still starts a glide, but one too slow to notice, hence
    // the approximate comparison.
    clock.advance(200);
    lift();
    const { y } = view.offset;
    clock.advance(1000);
    expect(view.offset.y).toBeCloseTo(y, 0);
  });

  it("gives way past its end and springs back, unless it is not elastic", () => {
    const view = scrollView();
    // The drag begins at 16, so the finger asks for an offset of -64; the elastic stretch yields
    // only part of that.
    drag(0, -80);
    expect(view.offset.y).toBeLessThan(-10);
    expect(view.offset.y).toBeGreaterThan(-50);
    lift();
    clock.advance(1000);
    expect(view.offset.y).toBe(0);
    view.elastic = false;
    drag(0, -80);
    expect(view.offset.y).toBe(0);
  });

  it("scrolls to a place, at once or in a given time, and tells of the end once", () => {
    const view = scrollView("both");
    view.scrollTo({ x: 50, y: 1000 });
    // 1000 is cut to the range of 400. `onScroll` is called before `onEnd`, so "end" is the last
    // entry.
    expect([view.offset, view.percent, log.at(-1)]).toEqual([vec(50, 400), vec(0.25, 1), "end"]);
    // Only y is given, so x stays at 50. Leaving the end also rearms `onEnd`, which lets the later
    // scroll to the bottom report it again.
    view.scrollToPercent({ y: 0.5 }, 0.2);
    clock.advance(100);
    expect(view.offset.y).toBeGreaterThan(200);
    expect(view.offset.y).toBeLessThan(400);
    clock.advance(150);
    expect([view.offset, log.filter((entry) => entry === "end").length]).toEqual([vec(50, 200), 1]);
    view.scrollTo("bottom", 0.1);
    clock.advance(200);
    expect(log.at(-1)).toBe("end");
  });

  it("goes as far as it takes to see something, and stays where that is seen", () => {
    const view = scrollView("both");
    const target = view.content!.addChild(box("target", 20, 20, 100, -100));
    const seen = () => {
      const { x, y } = view.offset;
      return [x, y].map(Math.round);
    };
    view.reveal(target, 30);
    // From the content's upper left corner the target covers 290 to 310 across and 340 to 360
    // down. With the margin its far sides are at 340 and 390; less the window's 200 and 100, that
    // gives 140 and 290.
    expect(seen()).toEqual([140, 290]);
    view.scrollTo({ x: 150, y: 300 });
    view.reveal(target, 30);
    expect(seen()).toEqual([150, 300]);
    view.scrollTo("bottom");
    view.reveal(target, 30, 0.1);
    clock.advance(200);
    // Coming from below, the near side decides: 340 - 30 = 310.
    expect(seen()).toEqual([150, 310]);
    // At its end there is no more beside it to be seen.
    view.reveal(view.content!.need("button"), 30);
    expect(seen()[1]).toBe(0);
  });

  it("follows the mouse wheel, a row also that for up and down", () => {
    const column = scrollView();
    const turn = (y: number) => input.wheel(vec(667, 375), vec(0, y));
    // The second turn adds to the goal of the scroll under way, not to the offset reached so far,
    // so quick turns add up to 150.
    expect([turn(100), turn(50)]).toEqual([true, true]);
    clock.advance(300);
    expect(column.offset.y).toBe(150);
    // Both views would lie under the same point, so the first has to go before the wheel is tried
    // on the row.
    column.node.destroy();
    const row = scrollView("horizontal");
    turn(40);
    clock.advance(300);
    expect(row.offset).toEqual(vec(40, 0));
    row.content!.width = 100;
    // With no range left the view does not take the wheel, and the result says so.
    expect(turn(40)).toBe(false);
  });

  it("shows on its bar which part is seen", () => {
    const view = scrollView();
    const track = view.node.addChild(box("track", 6, 100));
    const thumb = track.addChild(box("thumb", 6, 10));
    thumb.addComponent(ScrollBar).view = view;
    view.scrollTo("bottom");
    clock.advance(34);
    // A fifth of the track would be 20, so the minimum of 30 applies. At the end the thumb has
    // gone the remaining 70: 50 - 70 - 15 = -35.
    expect([thumb.height, thumb.y, thumb.opacity]).toEqual([30, -35, 255]);
    view.content!.height = 100;
    clock.advance(17);
    expect(thumb.opacity).toBe(0);
  });

  it("works in a copy on the copied content", () => {
    const view = scrollView();
    view.scrollTo({ y: 100 });
    const copy = instantiate(view.node).need("", ScrollView);
    expect(copy.content!.parent).toBe(copy.node);
    copy.scrollTo({ y: 60 });
    expect([view.offset.y, copy.offset.y]).toEqual([100, 60]);
  });
});

describe("a mask", () => {
  it.each<[Partial<Mask>, [x: number, y: number, seen: boolean][]]>([
    [
      {},
      [
        [99, 49, true],
        [101, 0, false],
      ],
    ],
    [
      { radius: 20 },
      [
        [99, 0, true],
        [99, 49, false],
        [93, 43, true],
      ],
    ],
    [
      { shape: "round" },
      [
        [99, 0, true],
        [0, 49, true],
        [75, 40, false],
      ],
    ],
  ])("of the look %o lets touches through only where its node is seen", (look, points) => {
    const node = scene.addChild(box("masked", 200, 100));
    const child = node.addChild(box("button", 400, 400));
    Object.assign(child.addComponent(Button), { onClick: () => log.push("pressed") });
    const mask = Object.assign(node.addComponent(Mask), look);
    const isSeen = (x: number, y: number) => input.isClickable(vec(667 + x, 375 + y));
    // For the radius of 20, the corner's circle is centred at (80, 30): (99, 49) is about 27 away
    // and hidden, (93, 43) about 18 and seen. In the round shape, (75, 40) gives 0.75² + 0.8² =
    // 1.2, beyond the ellipse.
    expect(points.map(([x, y]) => [x, y, isSeen(x, y)])).toEqual(points);
    mask.enabled = false;
    expect(isSeen(150, 150)).toBe(true);
  });
});

describe("a list", () => {
  // The index that each row node was last filled with. Nodes are reused for other rows, so a later
  // fill overwrites the entry.
  const filled = new Map<Node, number>();

  const list = (fields: Partial<ListView> = {}): ListView => {
    // Forgets the rows of earlier lists, so a test has to check one list before it builds the
    // next.
    filled.clear();
    const node = instantiate(
      <node name="list" width={200} height={100}>
        <ListView template={ref("row")} spacing={5} />
        <node name="row" width={100} height={20} />
      </node>,
    );
    scene.addChild(node);
    const view = Object.assign(node.need("", ListView), fields);
    view.fill = (row, index) => {
      log.push(String(index));
      filled.set(row, index);
    };
    view.count = 300;
    return view;
  };

  /** What can be seen: index and distance from the top of the list. */
  const rows = (view: ListView) =>
    view
      .content!.children.filter((row) => row.active)
      .map((row) => [filled.get(row)!, view.node.box.top - view.node.pointFrom(row).y - row.height / 2])
      .sort(([a], [b]) => a! - b!);

  it("keeps nodes only for the rows that are seen, and fills those that come into view", () => {
    const view = list();
    // Rows of 20 with gaps of 5 repeat every 25; the last row has no gap after it. Row 4 begins
    // exactly at the window's lower edge of 100 and still counts as seen.
    expect(view.content!.height).toBe(300 * 25 - 5);
    expect(rows(view)).toEqual([
      [0, 0],
      [1, 25],
      [2, 50],
      [3, 75],
      [4, 100],
    ]);
    log = [];
    view.scrollTo({ y: 30 });
    // At 30 the window ends at 130, past the start of row 5 at 125. At 33 it ends at 133, short of
    // row 6 at 150, so nothing more is filled.
    expect(log).toEqual(["5"]);
    view.scrollTo({ y: 33 });
    expect(log).toEqual(["5"]);
    view.scrollToRow(200);
    expect(rows(view).map(([index]) => index)).toEqual([200, 201, 202, 203, 204]);
    view.scrollTo("bottom");
    expect(rows(view).at(-1)).toEqual([299, 80]);
    expect(view.content!.children.length).toBeLessThan(8);
  });

  it("follows its data: fewer rows, none, other contents", () => {
    const view = list();
    view.scrollTo("bottom");
    view.count = 2;
    expect([view.offset.y, rows(view)]).toEqual([
      0,
      [
        [0, 0],
        [1, 25],
      ],
    ]);
    log = [];
    view.refresh();
    expect(log).toEqual(["0", "1"]);
    view.count = 0;
    expect(rows(view)).toEqual([]);
  });

  it("takes rows of different heights, grids and rows from left to right", () => {
    const uneven = list({ lengthOf: (index) => (index % 2 ? 40 : 20) });
    expect(rows(uneven)).toEqual([
      [0, 0],
      [1, 25],
      [2, 70],
      [3, 95],
    ]);
    const grid = list({ columns: 2 });
    expect(grid.content!.height).toBe(150 * 25 - 5);
    expect(grid.content!.children.map(({ x }) => x).slice(0, 2)).toEqual([-50, 50]);
    const strip = list({ direction: "horizontal" });
    strip.scrollToRow(10);
    // In a horizontal list the row's width of 100 counts as its length, so rows repeat every 105.
    expect([strip.offset.x, strip.content!.width]).toEqual([1050, 300 * 105 - 5]);
    expect(rows(strip).map(([index]) => index)).toEqual([10, 11]);
    const padded = list({ padding: 30 });
    expect([rows(padded)[0], padded.content!.height]).toEqual([[0, 30], 300 * 25 - 5 + 60]);
    padded.scrollToRow(10);
    // Row 10 begins at 30 + 250 = 280, but the list stops at 250 and so keeps the padding in front
    // of it.
    expect(padded.offset.y).toBe(250);
  });

  it("shows the other rows when one can't be filled", () => {
    const failed = vi.fn();
    onError(failed);
    const view = list();
    view.fill = (row, index) => {
      if (index === 1) throw new Error("No such player");
      filled.set(row, index);
    };
    onError();
    expect(failed).toHaveBeenCalledOnce();
    expect(view.node.need("row").active).toBe(false);
    // Row 1 is still listed because its node stays active and keeps the entry from the fill that
    // `list` set first.
    expect(rows(view).map(([index]) => index)).toEqual([0, 1, 2, 3, 4]);
  });

  it("shows more rows when it grows", () => {
    const view = list();
    view.node.height = 150;
    // A new window size is noticed in `update`, so a frame has to pass. Rows 0 to 6 then count,
    // the last beginning exactly at 150.
    clock.advance(17);
    expect(rows(view).length).toBe(7);
  });

  it("makes its own rows in a copy", () => {
    const view = list();
    const copy = scene.addChild(instantiate(view.node)).need("", ListView);
    clock.advance(17);
    copy.scrollToRow(50);
    expect(rows(copy).map(([index]) => index)).toEqual([50, 51, 52, 53, 54]);
    expect(rows(view)[0]).toEqual([0, 0]);
  });
});
