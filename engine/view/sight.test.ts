/*
 * Moves a word about under a masked window and checks when it counts as near.
 */
import { expect, it } from "vitest";
import { Rect } from "../core/geometry";
import { Node } from "../core/node";
import { isNear } from "./sight";

it("a mask hides what lies outside its box, wherever its content is scrolled, turned or scaled to", () => {
  const window = new Node();
  window.setSize(100, 100);
  window.clip = () => true;
  const content = window.addChild(new Node());
  const word = new Rect(-20, -5, 40, 10);
  const sees = (place: Partial<Node>, distance = 0) => {
    Object.assign(content, { x: 0, y: 0, scale: 1, angle: 0 }, place);
    return isNear(content, word, distance);
  };
  // The window's box reaches 50 to each side of its middle. The word begins at 69 - 20 = 49 here,
  // and at 51 in the next case.
  expect(sees({ x: 69, y: -54 })).toBe(true);
  expect(sees({ x: 71 })).toBe(false);
  expect(sees({ y: -56 })).toBe(false);
  expect(sees({ x: 71 }, 2), "after scrolling a little").toBe(true);
  expect(sees({ x: 71, scale: 2 })).toBe(true);
  // Upright, the word is only 10 wide and begins at 64.
  expect(sees({ x: 69, angle: 90 })).toBe(false);
  window.clip = null;
  expect(sees({ x: 1000 })).toBe(true);
});
