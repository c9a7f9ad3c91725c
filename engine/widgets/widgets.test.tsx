/*
 * Exercises sprites, buttons, toggles and progress bars as parts of instantiated node trees. The
 * button test sends touches through a real TouchInput into a scene and moves a virtual clock by
 * hand, so the spring-back needs no waiting. The other tests set fields and read the outcome from
 * the nodes. Several repeat the check on a clone, because a widget has to behave the same after it
 * has been copied.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { Component } from "../core/component";
import { vec } from "../core/geometry";
import type { Scene } from "../core/scene";
import type { VirtualClock } from "../core/virtual-clock";
import { TouchInput } from "../input/touch";
import { picture } from "../pictures/picture";
import { type Element, ref } from "../prefab/element";
import { instantiate } from "../prefab/instantiate";
import { startStage } from "../testing";
import { Button } from "./button";
import { ProgressBar } from "./progress-bar";
import { Sprite } from "./sprite";
import { Toggle } from "./toggle";

let clock: VirtualClock;
let scene: Scene;

// Each test gets its own clock and scene, so neither elapsed time nor added nodes carry over.
beforeEach(() => {
  ({ clock, scene } = startStage());
});

describe("a sprite", () => {
  const small = picture({ width: 30, height: 40, draw: () => {} });

  it("sizes its node when asked, or when the node has no size", () => {
    const sized = instantiate(
      <node width={9} height={9}>
        <Sprite picture={small} />
      </node>,
    );
    // A size given to the node wins over the picture's until sizeMode asks for the picture.
    expect(sized.width).toBe(9);
    sized.need("", Sprite).sizeMode = "picture";
    expect(sized.width).toBe(30);
    const copy = instantiate(sized).need("", Sprite);
    expect([copy.picture, copy.sizeMode]).toEqual([small, "picture"]);
  });
});

describe("a button", () => {
  // Stands in for a game's own component. The button finds onKey by its name on a node above and
  // hands over its data as the second argument.
  class Keys extends Component {
    pressed: string[] = [];
    onKey(_touch: unknown, data: string): void {
      this.pressed.push(data);
    }
  }

  it("calls the named method above it, springs back, and does nothing while disabled", () => {
    const keys = instantiate(
      <node name="keys">
        <Keys />
        <node name="seven" width={60} height={60} scaleX={-1}>
          <Button onClick="onKey" data="7" />
          <Sprite />
        </node>
      </node>,
    ).need("", Keys);
    scene.addChild(keys.node);
    const button = keys.node.need("seven", Button);
    const input = new TouchInput(() => scene);
    const press = () => {
      input.start(1, vec(667, 375));
      clock.advance(50);
      input.end(1, vec(667, 375));
    };
    // The second press follows without a pause, and the node is mirrored. The scale must still
    // come back to -1, neither to 1 nor to some value from the middle of the movement.
    press();
    press();
    clock.advance(200);
    expect([keys.pressed, button.node.scaleX]).toEqual([["7", "7"], -1]);
    button.interactable = false;
    press();
    expect([keys.pressed.length, button.node.need("", Sprite).grey]).toEqual([2, true]);
    button.interactable = true;
    const replaced = vi.fn();
    // A function takes the place of the method name, so the count of Keys stays at 2.
    button.onClick = replaced;
    press();
    expect([keys.pressed.length, replaced.mock.calls.length]).toEqual([2, 1]);
  });

  it("is built grey when it is built disabled, unless it keeps its colours", () => {
    const isGrey = (button: Element) => {
      const node = instantiate(
        <node>
          {button}
          <Sprite />
        </node>,
      );
      // Checks the built node and its clone. The sprite is listed after the button, so the grey
      // may not depend on the sprite being there first.
      return [node, instantiate(node)].map((each) => each.need("", Sprite).grey);
    };
    expect(isGrey(<Button interactable={false} />)).toEqual([true, true]);
    expect(isGrey(<Toggle interactable={false} greyWhenDisabled={false} />)).toEqual([false, false]);
  });

  it("that lies on a disabled one looks as it is itself", () => {
    const box = instantiate(
      <node>
        <Toggle interactable={false} />
        <node name="mark">
          <Sprite />
        </node>
        <node name="change">
          <Button />
          <Sprite />
        </node>
      </node>,
    );
    // The mark has no button of its own and turns grey with the toggle around it. The other child
    // has an enabled button, which decides for its own sprite.
    expect(["mark", "change"].map((name) => box.need(name, Sprite).grey)).toEqual([true, false]);
  });
});

describe("a progress bar", () => {
  // Insets make the picture stretchable; without them the spread adds nothing. The bar is 180 wide
  // around x = 10, so its left end lies at 10 - 90 = -80.
  const bar = (insets?: number) =>
    instantiate(
      <node width={200}>
        <ProgressBar bar={ref("bar", Sprite)} />
        <node name="bar" x={10} width={180} height={10}>
          <Sprite picture={picture({ width: 30, height: 10, draw: () => {}, ...(insets && { insets }) })} />
        </node>
      </node>,
    ).need("", ProgressBar);

  it("shortens a stretchable picture towards its left end, and shows a part of any other", () => {
    const stretched = bar(5);
    stretched.progress = 0.5;
    // Set twice on purpose: a quarter is 45 of the full 180, not 22.5 of the 90 left by the first
    // step. The left end stays at -80.
    stretched.progress = 0.25;
    expect([stretched.bar!.node.width, stretched.bar!.node.boundingBox.x]).toEqual([45, -80]);
    const copy = instantiate(stretched.node).need("", ProgressBar);
    // The value is limited to 1. The clone was taken from a shortened bar and must still know the
    // full width of 180.
    copy.progress = 7;
    expect([copy.progress, copy.bar!.node.width]).toEqual([1, 180]);
    const plain = bar();
    plain.progress = 0.25;
    expect([plain.bar!.fill, plain.bar!.fillRange, plain.bar!.node.width]).toEqual(["horizontal", 0.25, 180]);
  });
});
