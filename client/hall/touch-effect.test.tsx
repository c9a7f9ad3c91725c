/*
 * Runs the touch sparks on a virtual clock, with taps sent through a TouchInput to a stage that is
 * built anew for each test. It covers the pause between sparks, their end and the reuse of nodes,
 * and that a button below still gets its touch.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { atlas, Button, instantiate, onTouch, ref, type Scene, Sprite, TouchInput, vec } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { box, startStage } from "#engine/testing";
import { TouchEffect } from "./touch-effect";

const layer = (
  <node name="TouchEffect">
    <TouchEffect spark={ref("spark")} pictures={atlas({ mj_1: { width: 10, height: 10, draw: () => {} } })} />
    <node name="spark" opacity={0}>
      <Sprite />
    </node>
  </node>
);

let clock: VirtualClock;
let scene: Scene;
let touches: TouchInput;
beforeEach(() => {
  ({ clock, scene } = startStage());
  scene.addChild(instantiate(layer));
  touches = new TouchInput(() => scene);
});

const tap = (x = 300, y = 200) => {
  touches.start(1, vec(x, y));
  touches.end(1, vec(x, y));
};
/**
 * The template stays active among the children but has opacity 0, so both conditions are needed to
 * count only sparks in flight.
 */
const flying = () =>
  scene.need("TouchEffect").children.filter(({ active, opacity }) => active && opacity > 0);

it("sparks fly where a finger lands, one for fingers that come at once, and are used again", () => {
  // Taps come 0, 50, 100 and so on up to 300 ms after the first. A new spark needs a gap of more
  // than 100 ms, so those at 0, 150 and 300 make one.
  for (let i = 0; i < 7; i++) {
    tap();
    clock.advance(50);
  }
  expect(flying().length).toBe(3);
  const nodes = scene.need("TouchEffect").children.length;
  clock.advance(1000);
  expect(flying()).toEqual([]);
  tap(300, 200);
  // The clock hasn't moved since the tap, so the spark is still exactly where the finger landed.
  expect(flying().map(({ worldPosition }) => worldPosition)).toEqual([vec(300, 200)]);
  expect(scene.need("TouchEffect").children.length).toBe(nodes);
});

it("whatever lies there is touched as without them", () => {
  const press = vi.fn();
  const node = scene.addChild(box("button"));
  node.addComponent(Button).onClick = press;
  const listen = vi.fn();
  onTouch(node, { start: listen });
  clock.advance(20);
  tap(667, 375);
  expect([press.mock.calls.length, listen.mock.calls.length, flying().length]).toEqual([1, 1, 1]);
});
