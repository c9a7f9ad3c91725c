/*
 * Turns a virtual clock by hand and checks where tweens have brought a node's fields by then.
 * Every test gets a new stage and node, and the expected numbers count on x and y beginning at 0.
 * Checks in the middle of a movement leave a margin, since a frame need not fall on the exact
 * moment; values once reached are compared exactly.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { box, startStage } from "../testing";
import { onError } from "./log";
import type { Node } from "./node";
import { Tween, tween } from "./tween";
import type { VirtualClock } from "./virtual-clock";

let clock: VirtualClock;
let node: Node;

beforeEach(() => {
  const stage = startStage();
  clock = stage.clock;
  node = stage.scene.addChild(box("node"));
});

describe("a tween", () => {
  it("runs its steps in a row and reaches its values exactly", () => {
    const done = vi.fn();
    tween(node).to(0.1, { x: 50 }, "backOut").by(0.1, { x: 50, opacity: -100 }).call(done).start();
    clock.advance(120);
    expect(node.x).toBeGreaterThan(50);
    clock.advance(120);
    expect([node.x, node.opacity, done.mock.calls.length]).toEqual([100, 155, 1]);
  });

  it("repeats with values that go on, and runs others side by side", () => {
    // Each round reads x anew: 10, 20, 30 by 0.15 s. Only then do both branches begin, so y
    // arrives at 0.25 s and the name changes at 0.35 s, between the checks at 260 and 410 ms.
    tween(node)
      .by(0.05, { x: 10 })
      .repeat(3)
      .parallel(tween(node).to(0.1, { y: 7 }), tween(node).delay(0.2).set({ name: "late" }))
      .start();
    clock.advance(260);
    expect([node.x, node.y, node.name]).toEqual([30, 7, "node"]);
    clock.advance(150);
    expect(node.name).toBe("late");
  });

  it("for ever means until it is stopped, also without any duration", () => {
    const call = vi.fn();
    // A round that takes no time runs once a frame; otherwise `advance` would never return.
    tween(node).call(call).forever().start();
    clock.advance(100);
    expect(call.mock.calls.length).toBeGreaterThan(3);
    Tween.stopAll(node);
    call.mockClear();
    clock.advance(100);
    expect(call).not.toHaveBeenCalled();
  });

  it("jumps in place and bends its way", () => {
    tween(node).jump(0.2, 40).start();
    clock.advance(100);
    expect(node.y).toBeGreaterThan(38);
    clock.advance(120);
    expect(node.y).toBe(0);
    // Halfway, y is 2 * 0.5 * 0.5 * 100 = 50.
    tween(node)
      .bezier(0.1, [
        { x: 0, y: 100 },
        { x: 100, y: 0 },
      ])
      .start();
    clock.advance(51);
    expect(node.y).toBeGreaterThan(40);
    clock.advance(70);
    expect(node.position).toEqual({ x: 100, y: 0 });
  });

  it("ends with its node, and goes on after a failed call", async () => {
    onError(() => {});
    const after = vi.fn();
    tween(node)
      .call(() => {
        throw new Error("broken");
      })
      .finished()
      .then(after);
    // `run` rather than `advance`: `after` hangs on a promise, which goes on only between the
    // clock's steps.
    await clock.run(50);
    expect(after).toHaveBeenCalled();
    onError();
    tween(node).to(1, { x: 100 }).start();
    clock.advance(100);
    const { x } = node;
    node.destroy();
    clock.advance(100);
    expect(node.x).toBe(x);
  });

  it("tells whoever waits whether it got there", async () => {
    const waiting = [1, 2, 3].map(() => tween(node).to(1, { x: 100 }));
    const results = waiting.map((one) => one.finished());
    clock.advance(100);
    waiting[0]!.stop();
    expect(await results[0]).toBe(false);
    await clock.run(1000);
    expect(await results[1]).toBe(true);
    const late = tween(node).to(1, { x: 0 }).finished();
    node.destroy();
    // The tween learns of the destroyed node in its next frame, so the clock must turn before the
    // promise completes.
    await clock.run(50);
    expect(await late).toBe(false);
  });
});
