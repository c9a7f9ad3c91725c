/*
 * Each case builds its own bus, registers handlers for some targets and judges by what `emit`
 * returns and who was called. Plain objects serve as targets, since the bus tells them apart by
 * identity alone; `Listener` components stand in where it matters that a target can be destroyed.
 */
import { describe, expect, it, vi } from "vitest";
import { Component, Node, onError } from "#engine";
import { isForgotten } from "#engine/testing";
import { Dispatch } from "./dispatch";

class Listener extends Component {}

describe("the event bus", () => {
  it("hands an event to the highest priority first, and stops at a true", () => {
    const bus = new Dispatch();
    const heard: string[] = [];
    bus.on({}, "4004", () => void heard.push("lobby"));
    // `push` returns the new length, so the comparison holds and the handler returns `own`. With
    // false the lobby hears the event too; with true the delivery ends at the icon, which comes
    // first by priority 1 although it registered last.
    bus.on({}, "4004", (own) => heard.push("icon") > 0 && own, 1);
    expect(bus.emit("4004", false)).toBe(true);
    expect(bus.emit("4004", true)).toBe(true);
    expect(heard).toEqual(["icon", "lobby", "icon"]);
    expect(bus.emit("nobody")).toBe(false);
  });

  it("keeps one handler per target and event", () => {
    const bus = new Dispatch();
    const [target, first, second] = [{}, vi.fn(), vi.fn()];
    bus.on(target, "one", first);
    bus.on(target, "one", second);
    bus.on(target, "two", first);
    // By now `second` has replaced `first` for "one", while `first` is still registered for "two",
    // which is emitted only after `off`.
    bus.emit("one", "a", "b");
    expect(first).not.toHaveBeenCalled();
    expect(second).toHaveBeenCalledExactlyOnceWith("a", "b");
    bus.off(target);
    expect([bus.emit("one"), bus.emit("two")]).toEqual([false, false]);
  });

  it("reports a handler that fails, and goes on to the others", () => {
    const bus = new Dispatch();
    const [reported, other] = [vi.fn(), vi.fn()];
    onError(reported);
    // Priority 1 puts the failing handler ahead, so the other one is reached only if delivery goes
    // on after an error.
    bus.on({}, "gold", () => JSON.parse("no gold"), 1);
    bus.on({}, "gold", other);
    expect(bus.emit("gold")).toBe(true);
    onError();
    expect([reported.mock.calls.length, other.mock.calls.length]).toEqual([1, 1]);
  });

  it("skips components that are destroyed, and handlers may leave while it delivers", () => {
    const bus = new Dispatch();
    const gone = new Node().addComponent(Listener);
    const handler = vi.fn();
    bus.on(gone, "event", handler);
    gone.node.destroy();
    expect(bus.emit("event")).toBe(false);
    const once = {};
    // The handler unregisters in the middle of the delivery. `off` puts a new list in place and
    // the loop goes on over the old one, so the next target still hears this event, and again the
    // second one: two calls.
    bus.on(once, "event", () => bus.off(once));
    bus.on({}, "event", handler);
    bus.emit("event");
    expect(bus.emit("event")).toBe(true);
    expect(handler).toHaveBeenCalledTimes(2);
  });

  it("does not keep the components of past scenes for an event that never comes", async () => {
    const bus = new Dispatch();
    const handler = vi.fn();
    const gone = await isForgotten(() => {
      const listener = new Node().addComponent(Listener);
      bus.on(listener, "rare", handler);
      listener.node.destroy();
      Node.destroyDoomed();
      // "rare" is never emitted, so this new registration is the only moment at which the bus can
      // drop the destroyed listener.
      bus.on({}, "rare", handler);
      return listener;
    });
    expect(gone).toBe(true);
  });
});
