/*
 * Drives a `ClipPlayer` on a small node tree by advancing a virtual clock by hand, so ends, loops
 * and restored fields can be checked at chosen moments. Each test gets a new stage, with the plane
 * at x 5 and its wing at angle 0.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { Node } from "../core/node";
import { tween } from "../core/tween";
import type { VirtualClock } from "../core/virtual-clock";
import { box, startStage } from "../testing";
import { ClipPlayer, type Clips } from "./clip-player";
import { generalClips } from "./general";

let clock: VirtualClock;
let node: Node;
let player: ClipPlayer;

const clips: Clips = {
  fly: (plane) => [tween(plane).to(0.2, { x: 100 }), tween(plane.need("wing")).to(0.5, { angle: 90 })],
  look: (plane) => tween(plane).set({ opacity: 100 }),
};

beforeEach(() => {
  const stage = startStage();
  clock = stage.clock;
  node = stage.scene.addChild(box("plane", 10, 10, 5, 5));
  node.addChild(box("wing"));
  player = node.addComponent(ClipPlayer);
  player.clips = clips;
});

describe("a clip player", () => {
  it("completes when the longest of a clip's movements has ended", () => {
    const done = vi.fn();
    player.play("fly", false, done);
    clock.advance(300);
    expect([node.x, player.playing, done.mock.calls.length]).toEqual([100, "fly", 0]);
    clock.advance(250);
    expect([node.need("wing").angle, player.playing, done.mock.calls.length]).toEqual([90, null, 1]);
  });

  it("completes at once what does not exist", () => {
    const done = vi.fn();
    player.play("fly", true);
    player.play("dragon", false, done);
    expect([done.mock.calls.length, player.playing, node.x]).toEqual([1, null, 5]);
  });

  it("puts everything back when a clip is broken off or played again, unless somebody else has moved it", () => {
    player.play("fly");
    clock.advance(100);
    // `fly` doesn't move `y`, so `stop` has no trace of it and leaves the 50.
    node.y = 50;
    player.stop();
    expect([node.x, node.y, node.need("wing").angle]).toEqual([5, 50, 0]);
    player.play("fly");
    clock.advance(600);
    // The ended clip left `x` at 100; 300 differs from that and stays, while the wing, still at
    // 90, returns to 0.
    node.x = 300;
    player.play("look");
    expect([node.x, node.need("wing").angle, node.opacity]).toEqual([300, 0, 100]);
  });

  it("goes round from where it began, until it is stopped", () => {
    player.play("fly", true);
    clock.advance(700);
    expect([node.x, player.playing]).toEqual([100, "fly"]);
    // At 1070 ms the third round of 500 ms has just begun, from 5 again.
    clock.advance(370);
    expect(node.x).toBeLessThan(60);
    // A clip without duration can end inside `advance(0)`, while `begun` is still false; otherwise
    // `#round` would call itself endlessly.
    player.play("look", true);
    clock.advance(100);
    expect([node.opacity, player.playing]).toEqual([100, "look"]);
  });

  it("begins by itself when asked to", () => {
    player.autoPlay = "float";
    clock.advance(600);
    expect(node.y).toBeGreaterThan(8);
  });
});

describe("the general clips", () => {
  it.each(Object.keys(generalClips))("%s leaves the node as it was, or out of sight", (name) => {
    // Mirrored and uneven, so a clip that assumes a scale of 1 is caught.
    node.setScale(-0.5, 2);
    // `spin` ends at -360, whose remainder is -0; adding 0 makes it 0, which `toEqual` tells
    // apart.
    const look = () =>
      [node.x, node.y, node.scaleX, node.scaleY, node.angle % 360].map((n) => Math.round(n * 1e6) + 0);
    const before = look();
    const done = vi.fn();
    player.play(name, false, done);
    clock.advance(100);
    expect(look()).not.toEqual(before);
    // Outlasts the longest, `float`, with its 2.4 seconds.
    clock.advance(3000);
    expect(done).toHaveBeenCalledOnce();
    // `burst` ends at 1.2 times its scale, but with opacity 0.
    if (node.opacity > 0) expect(look()).toEqual(before);
  });
});
