/*
 * Checks the finder of unreadable and unreachable things on small scenes built for it, without a
 * screen. The first test puts one text after another into the same box, and the second builds one
 * tree in which good and bad places stand side by side. Both compare the complete list of flaws,
 * so a false alarm fails as well as a missed flaw.
 */
import { expect, it } from "vitest";
import { Button, EditBox, type Element, instantiate, Label, Mask, picture, Sprite } from "#engine";
import { startStage } from "#engine/testing";
import { flawsBelow } from "./flaws";

/**
 * Draws nothing: the finder asks only whether a sprite has a picture and how large its node is.
 */
const plate = picture({ width: 100, height: 60, draw: () => {} });

/** Without a screen, a Chinese character is as wide as the font's size. */
it.each<[string, Element, string[]]>([
  ["a readable text", <Label string="碰" fontSize={22} />, []],
  ["a small one", <Label string="碰" fontSize={21} />, ['too small: "碰" (21 units) at Test/x']],
  [
    "one that has been shrunk into its box",
    <Label string="湘水渔翁" fontSize={30} overflow="shrink" />,
    ['too small: "湘水渔翁" (20 units) at Test/x'],
  ],
  [
    "one that has lost its end",
    <Label string="湘水渔翁 湘水渔翁" overflow="clip" />,
    ['cut: "湘水渔" at Test/x'],
  ],
  [
    "a hint that is longer than its field",
    <EditBox placeholder="请输入房间号" fontSize={24} />,
    ['cut: "请输" at Test/x'],
  ],
  ["a password", <EditBox kind="password" string="ab" />, []],
])("finds what can't be read: %s", (_, text, flaws) => {
  // The box is 80 wide, so four characters of size 30, which need 120, shrink to 80 / 4 = 20. Its
  // height of 56 is just enough to press, so the edit boxes bring no second flaw.
  const { scene } = startStage();
  scene.addChild(
    instantiate(
      <node name="x" x={300} width={80} height={56}>
        {text}
      </node>,
    ),
  );
  expect(flawsBelow(scene)).toEqual(flaws);
});

it("finds texts that stick out of their plate or the screen, and things that are hard to hit", () => {
  const { scene } = startStage();
  // Five characters of 24 units make 120. On the plate of 100 that is 10 too many on each side; at
  // x = -627 it reaches -687, 20 beyond the screen's edge at -667.
  const wide = <Label string="湘水渔翁湘" />;
  scene.addChild(
    instantiate(
      <node name="all">
        <node name="plate" x={300} width={100} height={60}>
          <Sprite picture={plate} />
          <node name="on">{wide}</node>
          <node name="below" y={-50}>
            {wide}
          </node>
        </node>
        <node name="edge" x={-627}>
          {wide}
        </node>
        <node name="list" width={100} height={60}>
          <Mask />
          <node name="scrolled" x={20}>
            {wide}
          </node>
        </node>
        <node name="half" scale={0.5} width={80} height={80}>
          <Button />
        </node>
        <node name="hidden" active={false}>
          <Label string="碰" fontSize={9} />
        </node>
      </node>,
    ),
  );
  // The others must stay silent: the middle of `below` lies outside the plate, so the screen is
  // its measure; `scrolled` is under a mask and may go on behind the edge; `hidden` is inactive.
  // The button counts with its scale, 80 * 0.5 = 40.
  expect(flawsBelow(scene)).toEqual([
    'sticks out: "湘水渔翁湘" (10 units) at Test/all/plate/on',
    'sticks out: "湘水渔翁湘" (20 units) at Test/all/edge',
    "hard to hit: 40 x 40 units at Test/all/half",
  ]);
});
