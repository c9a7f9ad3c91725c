/*
 * Mounts a countdown on a small dial and checks that its number follows the table's time, not the
 * count of frames.
 */
import { expect, it } from "vitest";
import { ClipPlayer, director, instantiate, Label, Sprite } from "#engine";
import { startStage } from "#engine/testing";
import { tableTime } from "./table-time";
import { TimeClock } from "./time-clock";

/**
 * `TimeClock` finds these nodes by path; only seat 0 turns urgent, so seat 1 keeps the alarm out.
 */
const dial = (
  <node name="dial">
    <ClipPlayer />
    <TimeClock pos={1} />
    <node name="ring">
      <Sprite />
    </node>
    <node name="time">
      <Label />
    </node>
    <node name="alarm">
      <node name="time">
        <Label />
      </node>
    </node>
  </node>
);

it("shows the time that is left as soon as a device that stalled draws again, and goes on to the second", () => {
  const { clock, scene } = startStage();
  const node = scene.addChild(instantiate(dial));
  node.need("", TimeClock).showTimer(tableTime.elapsed() + 15_000, 15);
  const told = () => node.need("time", Label).string;
  clock.advance(100);
  expect(told()).toBe("15");
  director.stop();
  clock.advance(3600);
  director.frame(3.6);
  // 11,300 ms are left, rounded up; counting one down per frame would give 14.
  expect(told()).toBe("12");
  director.run();
  clock.advance(400);
  // Now 10,900 ms are left.
  expect(told()).toBe("11");
});
