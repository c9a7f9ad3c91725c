/*
 * Drives toggles, sliders and edit boxes by clicks, touches and typing, and reads back what they
 * show and report. Small builders put a widget into the scene of a fresh stage, with callbacks
 * that push into one shared log. An entry there proves that a callback ran; an empty or unchanged
 * log proves that a value set from code stayed silent.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { type Vec2, vec } from "../core/geometry";
import type { Scene } from "../core/scene";
import { onTouch, TouchInput } from "../input/touch";
import { ref } from "../prefab/element";
import { instantiate } from "../prefab/instantiate";
import { startStage } from "../testing";
import { EditBox, type InputKind } from "./edit-box";
import { Slider } from "./slider";
import { Toggle, ToggleGroup } from "./toggle";

let scene: Scene;
let input: TouchInput;
let log: string[];

beforeEach(() => {
  ({ scene } = startStage());
  input = new TouchInput(() => scene);
  log = [];
});

describe("toggles", () => {
  const group = (allowNone: boolean) => {
    const node = instantiate(
      <node>
        <ToggleGroup allowNone={allowNone} />
        {["a", "b", "c"].map((name) => (
          <node name={name}>
            <Toggle
              mark={ref("mark")}
              isChecked={name === "a"}
              data={name}
              onChange={(toggle, data) => log.push(`${data} ${toggle.isChecked}`)}
            />
            <node name="mark" />
          </node>
        ))}
      </node>,
    );
    scene.addChild(node);
    // One character for each child, its name where the mark shows and a dash where it doesn't:
    // "a--" means that the first of three is checked.
    const marks = () => node.children.map((child) => (child.need("mark").active ? child.name : "-")).join("");
    return { node, marks, toggle: (name: string) => node.need(name, Toggle) };
  };

  it("share one mark, and tell only of clicks that changed something", () => {
    const { marks, toggle, node } = group(false);
    expect(marks()).toBe("a--");
    // Setting the field moves the mark without a callback, whereas a click reports. Of the clicks
    // below, just the first on b is logged: c loses its mark in silence, and b can't be unchecked
    // in a group that needs one.
    toggle("c").isChecked = true;
    expect([marks(), log]).toEqual(["--c", []]);
    toggle("b").click();
    toggle("b").click();
    expect([marks(), log]).toEqual(["-b-", ["b true"]]);
    expect(node.need("", ToggleGroup).checked).toBe(toggle("b"));
    toggle("a").interactable = false;
    toggle("a").click();
    expect(marks()).toBe("-b-");
  });

  it("may all be without a mark where the group allows it", () => {
    const { marks, toggle } = group(true);
    toggle("a").click();
    expect([marks(), log]).toEqual(["---", ["a false"]]);
  });

  it("keep to one mark when a checked copy joins them", () => {
    const { node, toggle, marks } = group(false);
    // The copy is checked like a itself and becomes the fourth child, also named a. The mark
    // passes to the newcomer, hence "---a".
    node.addChild(instantiate(toggle("a").node));
    expect(marks()).toBe("---a");
  });
});

describe("a slider", () => {
  const make = () => {
    const node = instantiate(
      <node width={200} height={20}>
        <Slider
          handle={ref("handle")}
          progress={0.5}
          onChange={({ progress }) => log.push(String(progress))}
        />
        <node name="handle" width={40} height={40} />
      </node>,
    );
    return scene.addChild(node).need("", Slider);
  };
  // Points count from the middle of the slider, which lies at (667, 375) for the touches. A single
  // point makes a tap, ending where it started.
  const drag = (...points: Vec2[]) => {
    const [first, ...rest] = points.map(({ x, y }) => vec(667 + x, 375 + y));
    input.start(1, first!);
    for (const point of rest) input.move(1, point);
    input.end(1, (rest.at(-1) ?? first)!);
  };

  it("is pulled by its handle without a jump, and goes where it is tapped", () => {
    const slider = make();
    // The finger grips the handle 15 right of its middle, so going on to 65 carries it by 50: (50
    // + 100) / 200 = 0.75. The grip itself logs nothing, and 400 is held at 1.
    drag(vec(15, 15), vec(65, 90), vec(400, 0));
    expect(log).toEqual(["0.75", "1"]);
    // The handle now stands at the right end, away from this tap, so it comes to the finger: (-50
    // + 100) / 200 = 0.25.
    drag(vec(-50, 0));
    expect([slider.progress, slider.handle?.x]).toEqual([0.25, -50]);
    slider.progress = 7;
    expect([slider.progress, log.length]).toEqual([1, 3]);
    slider.node.width = 100;
    expect(slider.handle?.x).toBe(50);
  });

  it("keeps the finger from what scrolls around it", () => {
    make();
    let scrolled = 0;
    // Stands in for a scroll view around the slider. It must not hear of the move that takes the
    // slider from 0.5 to 0.5 + 40 / 200 = 0.7.
    onTouch(scene, { capture: true, move: () => void scrolled++ });
    drag(vec(0, 0), vec(40, 0));
    expect([log, scrolled]).toEqual([["0.7"], 0]);
  });
});

describe("an edit box", () => {
  const make = (props: { maxLength?: number; kind?: InputKind; multiline?: boolean } = {}) =>
    scene
      .addChild(
        instantiate(
          <node width={132} height={100}>
            <EditBox
              {...props}
              fontSize={20}
              placeholder="名字"
              onChange={(box) => log.push(`typed ${box.string}`)}
              onReturn={() => log.push("return")}
              onEnd={() => log.push("end")}
            />
          </node>,
        ),
      )
      .need("", EditBox);
  const drawn = (box: EditBox) =>
    box.layout().lines.map((line) => line.spans.map((span) => span.text).join(""));

  // Full-width digits and the Chinese full stop turn into plain ones, a second decimal point is
  // dropped, and a box of one line loses the line break.
  it.each<[InputKind, string, string]>([
    ["number", "１2a3.4", "1234"],
    ["decimal", "1。5.2元", "1.52"],
    ["phone", "+86 139-1234", "+861391234"],
    ["any", "a\nb 你", "ab 你"],
  ])("of the kind %s makes %j into %j", (kind, typed, kept) => {
    const box = make({ kind });
    box.type(typed);
    expect(box.string).toBe(kept);
  });

  it("takes so many characters and no more", () => {
    const box = make({ maxLength: 3 });
    box.type("一二😀四");
    // The emoji counts as one character though it is two units of a JavaScript string. This text
    // is cut to what the box already holds, so nothing is logged again.
    box.type("一二😀五");
    expect(log).toEqual(["typed 一二😀"]);
  });

  it("draws dots for a password, its placeholder while empty, and what fits", () => {
    const box = make({ kind: "password" });
    expect(drawn(box)).toEqual(["名字"]);
    box.string = "secret";
    expect(drawn(box)[0]).toMatch(/^•+$/);
    box.kind = "any";
    // At 20 units a character, five fit into the box and a sixth doesn't. With several lines the
    // rest wraps, and lines without room below are left out.
    box.string = "一二三四五六七";
    expect(drawn(box)).toEqual(["一二三四五"]);
    const lines = make({ multiline: true });
    lines.string = "一二三四五六七\n八\n九";
    expect(drawn(lines)).toEqual(["一二三四五", "六七"]);
    expect(log).toEqual([]);
  });

  it("has the focus from a tap until the return key, and hands it on", () => {
    // Both boxes lie in the same place; the tap goes to the one added last.
    const [first, second] = [make(), make()];
    input.start(1, vec(667, 375));
    input.end(1, vec(667, 375));
    expect([EditBox.focused, drawn(second)]).toEqual([second, [""]]);
    first.focus();
    // Replaces the callback that logs "return". Each "end" so far comes from a box that lost the
    // focus to the other, and `submit` must not take it from the box that just received it.
    first.onReturn = () => second.focus();
    first.submit();
    expect([EditBox.focused, log]).toEqual([second, ["end", "end"]]);
    second.submit();
    expect([EditBox.focused, log.slice(2)]).toEqual([null, ["return", "end"]]);
    second.focus();
    second.node.active = false;
    expect(EditBox.focused).toBeNull();
  });
});
