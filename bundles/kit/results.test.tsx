/*
 * Changes the nodes of a built row directly and looks at what the row makes of them, then puts a
 * finger on a button at its world position. The row follows in its updates, so the clock must
 * advance first; the button answers within the touch itself.
 */
import { expect, it } from "vitest";
import { instantiate, Label, TouchInput } from "#engine";
import { startStage } from "#engine/testing";
import { PeekButton, ResultRow } from "./results";
import { sides } from "./theme";

it("gives a row the winner's look when its golden ground is shown, and takes it back", () => {
  const { clock, scene } = startStage();
  const row = scene.addChild(instantiate(<ResultRow score="−12" />));
  const looks = () => {
    clock.advance(20);
    return [
      row.need("crown").active,
      row.height === row.need("bg_win").height,
      row.need("lbscore", Label).color,
    ];
  };
  expect(looks()).toEqual([false, true, sides.lost]);
  const plain = row.height;
  row.need("bg_win").active = true;
  row.need("lbscore", Label).string = "+24";
  expect(looks()).toEqual([true, true, sides.won]);
  expect(row.height).toBeGreaterThan(plain);
  row.need("bg_win").active = false;
  // Called only to let the clock run: without it the row would still be 126 high, 104 and the
  // winner's 22.
  looks();
  expect(row.height).toBe(plain);
});

it("shows the table only as long as a finger rests on the button", () => {
  const { scene } = startStage();
  const result = scene.addChild(
    instantiate(
      <node>
        <node name="content" />
        <PeekButton name="peek" hides="../content" />
      </node>,
    ),
  );
  const content = result.need("content");
  const touches = new TouchInput(() => scene);
  const at = result.need("peek").worldPosition;
  touches.start(1, at);
  expect(content.opacity).toBe(0);
  touches.cancel(1);
  expect(content.opacity).toBe(255);
  touches.start(2, at);
  // The second touch never ends. Switching the button off must bring the table back, or it would
  // stay invisible.
  result.need("peek").active = false;
  expect(content.opacity).toBe(255);
});
