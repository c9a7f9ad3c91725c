/*
 * Places a callout beside a target on either half of the stage and checks its corner, the height
 * of its pointer and the side on which that pointer sits.
 */
import { expect, it } from "vitest";
import { instantiate } from "#engine";
import { box, startStage } from "#engine/testing";
import { Callout, PointsAt } from "./callouts";

// In the second case the panel would begin at y 90 - 150 = -60, but the margin stops it at 12.
it.each([
  ["a seat at the left", { x: 80, y: 400 }, { x: 158, y: 250 }, "left"],
  ["a button in the lower right corner", { x: 1280, y: 90 }, { x: 902, y: 12 }, "right"],
])("stands beside %s, inside of the screen, and points at it", (_, goal, corner, edge) => {
  const { clock, scene } = startStage();
  const target = scene.addChild(box("target"));
  target.worldPosition = goal;
  const panel = scene.addChild(instantiate(<Callout width={300} height={300} />));
  panel.need("", PointsAt).target = target;
  clock.advance(20);
  const { x, y, center } = panel.worldBox;
  expect({ x, y }).toEqual(corner);
  const pointer = panel.need("pointer").worldBox.center;
  expect(pointer.y).toBeCloseTo(goal.y);
  expect(pointer.x < center.x ? "left" : "right").toBe(edge);
});
