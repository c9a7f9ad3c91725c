/*
 * Checks that a radio's mark and the colour of its text follow its toggle, at the start and after
 * a change from code.
 */
import { expect, it } from "vitest";
import { instantiate, Label, Toggle, ToggleGroup } from "#engine";
import { startStage } from "#engine/testing";
import { Radio } from "./choices";
import { ink } from "./theme";

it("shows which one is chosen, whoever chose it", () => {
  const { clock, scene } = startStage();
  const group = scene.addChild(
    instantiate(
      <node>
        <ToggleGroup />
        <Radio name="a" text="8局" checked />
        <Radio name="b" text="16局" />
      </node>,
    ),
  );
  const looks = () => {
    // `ToggleText` sets the colour in its `update`, so time must pass before the look is read.
    clock.advance(20);
    return ["a", "b"].map((name) => [
      group.need(`${name}/mark`).active,
      group.need(`${name}/text`, Label).color === ink.chosen,
    ]);
  };
  expect(looks()).toEqual([
    [true, true],
    [false, false],
  ]);
  // Only "b" is set here: "a" has to go off through the group.
  group.need("b", Toggle).isChecked = true;
  expect(looks()).toEqual([
    [false, false],
    [true, true],
  ]);
});
