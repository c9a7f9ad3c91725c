/*
 * Runs the time display by a clock that begins at a fixed local date and is moved by hand.
 */
import { expect, it } from "vitest";
import { Label } from "#engine";
import { box, startStage } from "#engine/testing";
import { SystemTime } from "./system-time";

it("the clock shows the device's date and time, second by second", () => {
  const { clock, scene } = startStage();
  // Months count from 0 here, so 2 is March and is read as 03.
  const start = new Date(2027, 2, 7, 14, 5, 8).getTime();
  clock.now = () => start + clock.elapsed();
  const node = scene.addChild(box("time"));
  const label = node.addComponent(Label);
  node.addComponent(SystemTime).lbTime = label;
  clock.advance(500);
  expect(label.string).toBe("03:07 14:05:08");
  clock.advance(1000);
  expect(label.string).toBe("03:07 14:05:09");
});
