/*
 * Feeds fingers into a `TouchInput` by hand and compares the order in which listeners hear of
 * them, kept in `log` as "event node". Each test begins with an empty scene, a new input and an
 * empty log. Points are world coordinates around `middle`, where boxes lie unless they are moved,
 * so a later sibling covers an earlier one there. Time matters only to the tests that turn the
 * clock: those about surfaces that have just appeared or closed.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { vec } from "../core/geometry";
import type { Node } from "../core/node";
import type { Scene } from "../core/scene";
import type { VirtualClock } from "../core/virtual-clock";
import { box, startStage } from "../testing";
import { Arrival, onTouch, type Touch, TouchInput, type TouchListener } from "./touch";

let clock: VirtualClock;
let scene: Scene;
let input: TouchInput;
let log: string[];
const middle = vec(667, 375);

beforeEach(() => {
  ({ clock, scene } = startStage());
  input = new TouchInput(() => scene);
  log = [];
});

const listen = (node: Node, extra: TouchListener = {}): Node => {
  const note = (event: "start" | "move" | "end" | "cancel") => (touch: Touch) => {
    log.push(`${event} ${node.name}`);
    extra[event]?.(touch);
  };
  // `extra` comes first so that the noting functions replace its handlers, which they call
  // themselves after logging; `capture` and the like pass through unchanged.
  onTouch(node, {
    ...extra,
    start: note("start"),
    move: note("move"),
    end: note("end"),
    cancel: note("cancel"),
  });
  return node;
};

describe("a finger", () => {
  it("goes to the front node and its parents, not to what lies behind", () => {
    listen(scene.addChild(box("behind")));
    const panel = listen(scene.addChild(box("panel")));
    listen(panel.addChild(box("button", 50, 50)));
    input.start(1, middle);
    input.end(1, middle);
    expect(log).toEqual(["start button", "start panel", "end button", "end panel"]);
  });

  it("is passed on when the node says so, and lifted elsewhere means cancelled", () => {
    listen(scene.addChild(box("behind", 500, 500)));
    listen(scene.addChild(box("front")), { start: (touch) => touch.pass() });
    input.start(1, middle);
    input.move(1, vec(800, 375));
    // 133 units from the middle is outside `front` but inside `behind`, which reaches 250 to each
    // side: one finger ends for one and is cancelled for the other.
    input.end(1, vec(800, 375));
    expect(log.join()).toBe("start front,start behind,move front,move behind,cancel front,end behind");
  });

  it("that was lifted elsewhere is told from one that was taken away", () => {
    const lifted: boolean[] = [];
    onTouch(scene.addChild(box("card")), { cancel: (touch) => lifted.push(touch.lifted) });
    input.start(1, middle);
    input.end(1, vec(900, 375));
    input.start(1, middle);
    input.cancelAll();
    expect(lifted).toEqual([true, false]);
  });

  it("can be claimed by a parent that scrolls", () => {
    const view = scene.addChild(box("view"));
    listen(view, {
      capture: true,
      move: (touch) => {
        if (touch.travelled > 10) touch.claim(view);
      },
    });
    listen(view.addChild(box("row")));
    input.start(1, middle);
    // 25 units exceed the 10 that `view` waits for. The claim is settled after all followers have
    // heard this move, so `row` still gets it before its `cancel`.
    input.move(1, vec(667, 400));
    input.move(1, vec(667, 410));
    expect(log).toEqual(["start view", "start row", "move view", "move row", "cancel row", "move view"]);
  });

  it("finds nothing behind a mask, in an inactive node, or where a listener already follows another finger", () => {
    const view = scene.addChild(box("view", 40, 40));
    view.clip = (point) => view.box.contains(point);
    const row = listen(view.addChild(box("row", 400, 400)));
    // Inside the row, which reaches 200 to each side, but outside the view's 20, where `clip` ends
    // the search.
    input.start(1, vec(667 + 100, 375));
    expect(log).toEqual([]);
    input.start(2, middle);
    input.start(3, middle);
    expect(log).toEqual(["start row"]);
    row.active = false;
    // The finger is over the row, so this would be an `end`; an inactive node hears nothing but
    // `cancel`.
    input.end(2, middle);
    expect(log).toEqual(["start row"]);
  });

  it("reaches neither what has just appeared nor what that hides, until one can have seen it", async () => {
    listen(scene.addChild(box("behind", 300, 300)));
    const panel = scene.addChild(box("panel"));
    listen(panel.addChild(box("button")));
    // The mark on the panel counts for the button below it, and it ends the whole search: `behind`
    // gets nothing at that point either.
    Arrival.of(panel);
    const press = (x: number) => {
      input.start(1, vec(667 + x, 375));
      input.cancel(1);
    };
    press(0);
    expect([log, input.targetAt(middle)]).toEqual([[], null]);
    press(100);
    await clock.run(350);
    press(0);
    expect(log.filter((event) => event.startsWith("start"))).toEqual(["start behind", "start button"]);
  });

  it("presses nothing behind what it has just closed, with the second of two quick taps", async () => {
    listen(scene.addChild(box("behind", 300, 300)));
    const dialog = scene.addChild(box("dialog"));
    listen(dialog.addChild(box("close")), { end: () => dialog.destroy() });
    const tap = (x: number) => {
      input.start(1, vec(667 + x, 375));
      input.end(1, vec(667 + x, 375));
    };
    tap(0);
    await clock.run(100);
    // 5 units and 100 ms from the tap that destroyed the dialog, within the limits of 40 units and
    // 300 ms, so it reaches nobody.
    tap(5);
    expect(log).toEqual(["start close", "end close"]);
    // Just as soon, but 100 units away, so it reaches `behind`, which then counts as the last part
    // tapped.
    tap(100);
    await clock.run(300);
    tap(0);
    expect(log.filter((event) => event === "start behind")).toHaveLength(2);
  });

  it("that is lifted presses nothing behind a listener that stops it, or after one that ended meanwhile", () => {
    const panel = listen(scene.addChild(box("panel")));
    const late = onTouch(panel, { end: () => log.push("late") });
    listen(panel.addChild(box("button")), { end: (touch) => touch.stop() });
    input.start(1, middle);
    // The finger already follows `late`, yet delivery looks the listener up again, so its `end` is
    // never called.
    late.stop();
    input.end(1, middle);
    expect(log).toEqual(["start button", "start panel", "end button", "cancel panel"]);
  });
});
