/*
 * Exercises nodes, components and the director together on a simulated stage. Each test hangs
 * boxes into a fresh scene, moves the virtual clock by milliseconds to make frames happen, and
 * then reads positions, the hook log or mock calls. Additions to the running scene load and enable
 * at once, while `start`, destruction and scene changes wait for a frame, so where the clock
 * advances decides what a test can see.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { box, startStage } from "../testing";
import { Component } from "./component";
import { director } from "./director";
import { vec } from "./geometry";
import { onError } from "./log";
import { Node } from "./node";
import { Scene } from "./scene";
import { tween } from "./tween";
import type { VirtualClock } from "./virtual-clock";

let clock: VirtualClock;
let scene: Scene;
let log: string[];

// The hooks of `Noisy` read the variable `log` when they run, so a new array here is enough to
// separate the tests.
beforeEach(() => {
  ({ clock, scene } = startStage());
  log = [];
});

/**
 * Writes each hook with the name of its node into `log`, so that order can be compared across
 * several nodes.
 */
class Noisy extends Component {
  override onLoad = () => void log.push(`load ${this.node.name}`);
  override start = () => void log.push(`start ${this.node.name}`);
  override onEnable = () => void log.push(`enable ${this.node.name}`);
  override onDisable = () => void log.push(`disable ${this.node.name}`);
  override onDestroy = () => void log.push(`destroy ${this.node.name}`);
}

describe("a node's place", () => {
  it("goes through parents that turn, mirror and scale, and back", () => {
    const parent = box("parent", 200, 100, 10, 20);
    parent.setScale(-2, 2);
    parent.angle = 90;
    const child = box("child", 10, 10, 5, 0);
    scene.addChild(parent);
    parent.addChild(child);
    // The child's (5, 0) is mirrored and doubled to (-10, 0), then turned by 90 degrees to (0,
    // -10). Added to the parent's (10, 20) and the scene's centre (667, 375), that gives (677,
    // 385).
    const world = child.worldPosition;
    expect(world.x).toBeCloseTo(667 + 10);
    expect(world.y).toBeCloseTo(375 + 20 - 10);
    expect(child.fromWorld(world).x).toBeCloseTo(0);
    // This is the parent's own place in the world, so the child's local position must become zero.
    child.worldPosition = vec(677, 395);
    expect(child.x).toBeCloseTo(0);
    expect(child.worldBox.width).toBeCloseTo(20);
  });

  it("tells its listeners only of real changes", () => {
    const node = box("node");
    const moved = vi.fn();
    node.on("position", moved);
    // A new node already stands at x 0, so this assignment returns early and emits nothing.
    node.x = 0;
    node.x = 5;
    expect(moved).toHaveBeenCalledTimes(1);
  });
});

describe("the tree", () => {
  it("finds by path, and says what is there when something must be found", () => {
    // `addChild` returns the child, so the chain puts b inside a, not beside it.
    scene.addChild(box("a")).addChild(box("b"));
    expect(scene.find("a/b")?.name).toBe("b");
    expect(scene.find("x/b")).toBeNull();
    expect(() => scene.need("a/c")).toThrow(/"a" has: b/);
    expect(() => scene.need("a", Noisy)).toThrow(/has no Noisy/);
  });

  it("draws by z order, then by age, at any time", () => {
    const [a, b, c] = ["a", "b", "c"].map((name) => scene.addChild(box(name)));
    const order = () => scene.drawOrder.map((node) => node.name).join("");
    a!.zIndex = 1;
    // b and c share z 0 and keep their order as children; a, with z 1, comes last and so lies in
    // front.
    expect(order()).toBe("bca");
    c!.zIndex = -1;
    a!.zIndex = 0;
    expect(order()).toBe("cab");
    // Moves b before a among the children. The z order still puts c, at -1, first, so only the tie
    // between a and b turns round.
    b!.siblingIndex = 0;
    expect(order()).toBe("cba");
    expect(scene.children.map((node) => node.name).join("")).toBe("bac");
  });

  it("refuses to hang a node below itself", () => {
    const a = scene.addChild(box("a"));
    const b = a.addChild(box("b"));
    // The walk up from b meets a and throws before anything is detached, so the tree stays as it
    // was.
    expect(() => b.addChild(a)).toThrow();
  });
});

describe("a component's life", () => {
  it("runs through its hooks, parents first, and rests while inactive", () => {
    const parent = box("parent");
    parent.addChild(box("child")).addComponent(Noisy);
    parent.addComponent(Noisy);
    // The branch enters the running scene in one step: all of it loads before any of it is
    // enabled, hence both loads come first in the log.
    scene.addChild(parent);
    expect(log).toEqual(["load parent", "load child", "enable parent", "enable child"]);
    log.length = 0;
    clock.advance(20);
    parent.active = false;
    // Waking again brings `onEnable` but no second `onLoad` or `start`, since each component
    // remembers having had them.
    parent.active = true;
    clock.advance(20);
    expect(log.join()).toBe(
      "start parent,start child,disable parent,disable child,enable parent,enable child",
    );
    log.length = 0;
    parent.destroy();
    // `destroy` marks the whole branch invalid at once but runs no hook; those follow at the end
    // of the next frame.
    expect([parent.isValid, parent.children[0]?.isValid, log.length]).toEqual([false, false, 0]);
    clock.advance(20);
    expect(log.at(-1)).toMatch(/^destroy/);
    expect(scene.children).toEqual([]);
  });

  it("never starts when it is over before the first frame", () => {
    scene.addChild(box("short")).addComponent(Noisy);
    scene.need("short").destroy();
    clock.advance(20);
    // It was loaded, so it gets `onDestroy`, but `begin` passes over a component that is no longer
    // valid.
    expect(log).toEqual(["load short", "enable short", "disable short", "destroy short"]);
  });

  it("is found by class, by subclass and by name", () => {
    class Loud extends Noisy {}
    const node = box("node");
    const loud = node.addComponent(Loud);
    expect([node.getComponent(Noisy), node.getComponent("Noisy"), node.getComponent("Loud")]).toEqual([
      loud,
      loud,
      loud,
    ]);
    expect(node.getComponent("Other")).toBeNull();
  });

  it("keeps the frame going when one component fails", () => {
    const errors: string[] = [];
    onError((what) => errors.push(what));
    class Broken extends Component {
      override update(): void {
        throw new Error("broken");
      }
    }
    const after = vi.fn();
    scene.addChild(box("bad")).addComponent(Broken);
    scene.addChild(box("good")).addComponent(Noisy).schedule(after);
    // One frame is enough: the error from `update` is caught for that component alone, and the
    // scheduled call on the other node still runs.
    clock.advance(17);
    // The listener is shared by the whole module, so the console is put back for the tests that
    // follow.
    onError();
    expect(after).toHaveBeenCalled();
    expect(errors[0]).toMatch(/Broken.update on ".*bad"/);
  });

  it("runs schedules on time, also in long frames, and ends them with the node", () => {
    const tick = vi.fn();
    const late = vi.fn();
    const component = scene.addChild(box("clock")).addComponent(Noisy);
    component.schedule(tick, 0.05);
    component.scheduleOnce(late, 1);
    // Scheduling the same function again replaces the first task. In 520 ms an interval of 50 ms
    // fits 10 times; two tasks side by side would give about 20.
    component.schedule(tick, 0.05);
    clock.advance(520);
    expect(tick.mock.calls.length).toBe(10);
    // About half a second has passed, so `late`, due after 1 s, is still waiting and must be
    // dropped with the node.
    component.node.destroy();
    clock.advance(1000);
    expect(tick.mock.calls.length).toBe(10);
    expect(late).not.toHaveBeenCalled();
  });
});

describe("scenes", () => {
  it("change at the next frame; persistent nodes live on, the others end", () => {
    const kept = scene.addChild(box("kept"));
    kept.addComponent(Noisy);
    director.persist(kept);
    scene.addChild(box("old")).addComponent(Noisy);
    const next = new Scene("Next", { width: 1280, height: 720 });
    director.runScene(next);
    // The change is only requested so far; the old scene stays current until the clock moves.
    expect(director.scene).toBe(scene);
    log.length = 0;
    clock.advance(17);
    expect(director.scene).toBe(next);
    expect(next.children).toEqual([kept]);
    expect(log).toContain("destroy old");
    expect(log).not.toContain("destroy kept");
  });

  // The design area is 1334 x 750. At 844 x 390 the height limits the scale to 0.52, so about 1623
  // units are visible across and the extra 289 are split, some 144.5 on each side. At 1024 x 768
  // the width limits it, and the surplus lies above and below.
  it.each([
    [1334, 750, 0, 0],
    [844, 390, -144.6, 0],
    [1024, 768, 0, -125.25],
  ])("show the whole design area on a screen of %i x %i", (width, height, x, y) => {
    director.screen = { width, height };
    const { visible } = director;
    expect(visible.x).toBeCloseTo(x, 0);
    expect(visible.y).toBeCloseTo(y, 0);
    expect(director.fromScreen({ x: width / 2, y: height / 2 })).toEqual({ x: 667, y: 375 });
  });

  it("pass at most a quarter of a second after a pause, and nothing before the scene is seen", () => {
    const seconds: number[] = [];
    class Watch extends Component {
      override update(passed: number): void {
        seconds.push(passed);
      }
    }
    scene.addChild(new Node()).addComponent(Watch);
    // A frame of 60 s is cut to 0.25. While the scene is being prepared, updates still run but
    // receive 0.
    director.frame(60);
    director.isPreparing = true;
    director.frame(0.1);
    director.isPreparing = false;
    director.frame(0.1);
    expect(seconds).toEqual([0.25, 0, 0.1]);
  });

  it("hurry until they have caught up, but for what keeps its time", async () => {
    const [film, dialog] = [scene.addChild(new Node()), scene.addChild(new Node())];
    // Set on the parent only; the text below it has to keep its time too.
    dialog.keepsTime = true;
    // One movement after the other, a minute in all: each waits for the promise of the last.
    let scenes = 30;
    const play = async () => {
      for (; scenes > 0; scenes--) await tween(film).by(2, { x: 1 }).finished();
    };
    // One unit per second: after 0.3 s of real pace x is about 0.3, whereas hurrying along with
    // the film would carry it far beyond 1.
    tween(dialog.addChild(new Node("text")))
      .to(60, { x: 60 })
      .start();
    // The engine counts as behind until the loop in `play` has used up its 30 movements.
    director.isBehind = () => scenes > 0;
    void play();
    // Awaited, because each movement begins only after the promise of the last has resolved, which
    // can't happen within one synchronous stretch of code.
    await clock.run(300);
    director.isBehind = () => false;
    expect(scenes).toBe(0);
    expect(dialog.need("text").x).toBeLessThan(1);
  });
});
