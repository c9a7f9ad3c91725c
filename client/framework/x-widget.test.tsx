/*
 * Gives boxes on a stage a widget and compares where they stand in the world with places worked
 * out by hand, first for edges, then for points, then after something around them has changed.
 * Changes of a parent or a target move the node at once, so those tests look immediately. Changes
 * of the screen take effect in the next frame, so there the clock has to advance first.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { director, instantiate, type Node, type Scene, vec } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { box, startStage } from "#engine/testing";
import { centred, pinned, XWidget, XWidgetAlignMode, type XWidgetConfig } from "./x-widget";

let clock: VirtualClock;
let scene: Scene;

beforeEach(() => {
  ({ clock, scene } = startStage());
});

/**
 * The setters align at once when the widget is loaded. With a target the node is therefore placed
 * twice: by the screen when `config` is set, then by the target.
 */
const align = (config: XWidgetConfig, node: Node, target: Node | null = null): XWidget => {
  const widget = node.addComponent(XWidget);
  widget.config = config;
  widget.target = target;
  return widget;
};
const worldOf = ({ worldBox: { x, y, width, height } }: Node) => [x, y, width, height].map(Math.round);

describe("edges", () => {
  // The visible area is 1334 by 750, with a box of 100 by 100 in its middle. Margins of 20 leave a
  // width of 1334 - 40 = 1294; two of 900 would leave less than nothing, so the width stops at 0.
  // Outwards the margins change their sign: 5 at top and bottom gives 750 + 10 = 760, from -5 on.
  it.each([
    ["stretch between two margins", pinned({ left: 20, right: 20 }), [20, 325, 1294, 100]],
    ["never below nothing", pinned({ left: 900, right: 900 }), [900, 325, 0, 100]],
    ["at the right, the width stays", pinned({ right: 30, top: 10 }), [1204, 640, 100, 100]],
    [
      "outwards",
      { ...pinned({ left: 5, bottom: 7 }), alignMode: XWidgetAlignMode.外框对齐 },
      [-5, -7, 100, 100],
    ],
    ["outwards at both ends", { ...pinned({ top: 5, bottom: 5 }), alignMode: 1 }, [617, -5, 100, 760]],
  ])("%s", (_name, config, placed) => {
    const node = scene.addChild(box("bar"));
    align(config, node);
    expect(worldOf(node)).toEqual(placed);
  });

  it("hold in parents that are scaled, for mirrored nodes and other anchors", () => {
    const parent = scene.addChild(box("parent", 10, 10, 50, 50));
    parent.scale = 2;
    const node = box("bar", 60, 60);
    // In a mirrored node the anchor's share counts from the other side: 0.8 of the width lies to
    // the left of its point, not 0.2.
    node.setScale(-1, 1);
    node.setAnchor(0.2, 0);
    parent.addChild(node);
    align(pinned({ left: 10, bottom: 10, top: 10 }), node);
    // Margins are world distances, while the node's size is in its parent's units: at double scale
    // a width of 60 covers 120, and 750 - 20 = 730 is stored as 365.
    expect(worldOf(node)).toEqual([10, 10, 120, 730]);
    expect([node.width, node.height]).toEqual([60, 365]);
  });
});

it("what stands in the upper right corner makes room for a host's own menu", () => {
  director.screen = { width: 667, height: 375 };
  const [beside, below, left] = ["beside", "below", "left"].map((name) => scene.addChild(box(name)));
  align(pinned({ top: 10, right: 20 }), beside!);
  align(pinned({ top: 90, right: 20 }), below!);
  align(pinned({ top: 10, left: 20 }), left!);
  director.corner = { width: 95, height: 40 };
  clock.advance(20);
  // One unit of this screen is two on the stage, so the corner takes 190 by 80. The first box ends
  // up at 1334 - 20 - 190 - 100 = 1024; the second, 90 from the top, is below the corner and keeps
  // its place.
  expect([beside, below, left].map((node) => worldOf(node!)[0])).toEqual([1024, 1214, 20]);
  director.corner = { width: 0, height: 0 };
});

it("edges keep clear of a phone's camera, except of what fills the screen", () => {
  director.screen = { width: 667, height: 375 };
  const bar = scene.addChild(box("bar"));
  const [back, help] = [bar.addChild(box("back")), scene.addChild(box("help"))];
  align(pinned({ left: 0, right: 0 }), bar);
  align(pinned({ left: 20 }), back);
  align(pinned({ right: 20 }), help);
  director.covered = { left: 50, right: 0 };
  clock.advance(20);
  // The covered 50 are 100 on the stage. A margin of 0 ignores them, so the bar still reaches both
  // ends, while a margin of 20 counts from the clear part: 100 + 20 = 120.
  expect([bar, back, help].map(({ worldBox }) => [worldBox.x, worldBox.right])).toEqual([
    [0, 1334],
    [120, 220],
    [1214, 1314],
  ]);
  director.covered = { left: 0, right: 50 };
  clock.advance(20);
  expect([back.worldBox.x, help.worldBox.right]).toEqual([20, 1214]);
  director.covered = { left: 0, right: 0 };
});

describe("points", () => {
  const { 原点对齐, 原点水平对齐, 原点垂直对齐, 中心水平对齐, 中心垂直对齐 } = XWidgetAlignMode;

  // The target's point is (200, 200) and its middle (300, 250). The offset is added in each mode,
  // the further distance only where one axis is set: 200 + 4 + 10 = 214. The other axis keeps the
  // node's own 1 or 2.
  it.each([
    [centred(3, 4), vec(303, 254)],
    [{ ...centred(3, 4), alignMode: 原点对齐 }, vec(203, 204)],
    [{ ...centred(3, 4), alignMode: 原点水平对齐, horizontalY: 10 }, vec(1, 214)],
    [{ ...centred(3, 4), alignMode: 原点垂直对齐, verticalX: 10 }, vec(213, 2)],
    [{ ...centred(3, 4), alignMode: 中心水平对齐, horizontalY: 10 }, vec(1, 264)],
    [{ ...centred(3, 4), alignMode: 中心垂直对齐, verticalX: 10 }, vec(313, 2)],
  ])("%j", (config, place) => {
    const target = box("target", 200, 100);
    target.setAnchor(0, 0);
    scene.addChild(target).worldPosition = vec(200, 200);
    const node = scene.addChild(box("node"));
    node.worldPosition = vec(1, 2);
    align(config, node, target);
    expect(node.worldPosition).toEqual(place);
  });

  it("of the screen: its lower left corner, and its middle", () => {
    director.screen = { width: 1600, height: 750 };
    const node = scene.addChild(box("node"));
    const widget = align(centred(), node);
    expect(node.worldPosition).toEqual(vec(667, 375));
    widget.config.alignMode = 原点对齐;
    // Changing a field goes past the `config` setter, so the node has to be aligned by hand.
    widget.applyAlign();
    // The wider screen shows 1600 around the same middle: 667 - 800 = -133.
    expect(node.worldPosition).toEqual(vec(-133, 0));
  });
});

describe("a node stays in its place", () => {
  it("when the screen changes, its parent moves, or what it is aligned to", () => {
    const dialog = scene.addChild(box("dialog"));
    const target = dialog.addChild(box("target"));
    const close = dialog.addChild(box("close", 20, 20));
    const widget = align(pinned({ right: 0 }), close);
    director.screen = { width: 1534, height: 750 };
    clock.advance(20);
    expect(close.worldBox.right).toBe(1434);
    dialog.x = -50;
    expect(close.worldBox.right).toBe(1434);
    widget.target = target;
    target.width = 200;
    expect(close.worldBox.right).toBe(target.worldBox.right);
    // A node can't be its own reference: the setter takes this as null, and the screen counts
    // again.
    widget.target = close;
    expect([widget.target, close.worldBox.right]).toEqual([null, 1434]);
  });

  it("until it is destroyed; copies of a prefab keep their own settings", () => {
    const prefab = (
      <node width={100}>
        <XWidget config={pinned({ left: 10 })} />
      </node>
    );
    const [one, two] = [instantiate(prefab), instantiate(prefab)];
    // Both copies got the same record from the prefab. The setter copied it with its frame, so
    // this 40 stays out of `two`.
    one.need("", XWidget).config.alignFrame.left = 40;
    scene.addChild(one);
    scene.addChild(two);
    const three = scene.addChild(instantiate(one));
    expect([one, two, three].map((node) => node.worldBox.x)).toEqual([40, 10, 40]);
    one.need("", XWidget).destroy();
    // The destroyed widget no longer listens, so `one` drifts along to 45, while `two` is put back
    // at 10.
    scene.x += 5;
    expect([one, two].map((node) => node.worldBox.x)).toEqual([45, 10]);
  });

  it("also when it is aligned to something inside it", () => {
    const node = scene.addChild(box("node"));
    const inner = node.addChild(box("inner", 10, 10, 7, 0));
    align(centred(), node, inner);
    // The node moves by 7 to where the inner box stood, which carries that box on by 7 as well.
    // That change calls `applyAlign` again while it is running, and it returns; otherwise the node
    // would chase its own child.
    expect(node.x).toBe(7);
  });
});
