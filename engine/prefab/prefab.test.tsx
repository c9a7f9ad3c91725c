/*
 * Exercises prefab trees from JSX tags through `instantiate`, both building from a prefab and
 * copying a live node. The tests share one constant prefab, and each calls `instantiate` anew, so
 * changes to one tree don't reach the next test.
 */
import { describe, expect, it } from "vitest";
import { Component } from "../core/component";
import type { Node } from "../core/node";
import { ref } from "./element";
import { instantiate } from "./instantiate";

class Pad extends Component {
  title = "";
  digits: Pad[] = [];
  panel: Node | null = null;
  #secret = 0;
  /**
   * An arrow function bound to its own instance, so the result shows whose `#secret` it raises.
   */
  count = () => ++this.#secret;
  get size(): number {
    return this.digits.length;
  }
}

/**
 * From `digit_1` the path climbs to `keys`, then `RoomJoin`, then down to `panel`.
 */
const Digit = ({ digit }: { digit: number }) => (
  <node name={`digit_${digit}`} x={digit * 10}>
    <Pad title={String(digit)} panel={ref("../../panel")} />
  </node>
);

/**
 * The outer pad refers to digits further down, which works because `build` follows references only
 * once all nodes exist.
 */
const prefab = (
  <node name="RoomJoin" width={400}>
    <Pad title="pad" digits={[1, 2].map((n) => ref(`keys/digit_${n}`, Pad))} />
    <node name="panel" active={false} />
    <node name="keys">
      {[1, 2].map((digit) => (
        <Digit digit={digit} />
      ))}
      {false}
    </node>
  </node>
);

describe("prefabs", () => {
  it("builds nodes, components and references, from functions too", () => {
    const pad = instantiate(prefab).need("", Pad);
    expect(pad.digits.map(({ title, node }) => [title, node.x])).toEqual([
      ["1", 10],
      ["2", 20],
    ]);
    expect(pad.digits[0]?.panel).toBe(pad.node.find("panel"));
    expect(pad.node.need("panel").active).toBe(false);
  });

  it("copies what the prefab set, points into the copy and keeps private state out", () => {
    const pad = instantiate(prefab).need("", Pad);
    pad.title = "changed";
    pad.count();
    const copy = instantiate(pad.node).need("", Pad);
    expect(copy.title).toBe("changed");
    expect(copy.digits[1]).toBe(copy.node.find("keys/digit_2", Pad));
    expect(copy.digits[1]).not.toBe(pad.digits[1]);
    // The original already counted to 1; a shared counter would give 2 here.
    expect(copy.count()).toBe(1);
  });

  it("names the missing piece and what is there instead", () => {
    const wrong = (
      <node name="root">
        <Pad panel={ref("keys/digit_9")} />
        <node name="keys">
          <node name="digit_1" />
        </node>
      </node>
    );
    expect(() => instantiate(wrong)).toThrow(/Pad.panel.*keys\/digit_9.*digit_1/s);
  });

  it("refuses what can only be read, in the compiler and when it is built", () => {
    // @ts-expect-error: nobody sets the size of a pad
    const wrong = <Pad size={3} />;
    // Assigning to a getter without a setter throws in module code, and `build` puts the field and
    // node path before that message.
    expect(() => instantiate(<node name="root">{wrong}</node>)).toThrow(/Pad.size on "root"/);
  });
});
