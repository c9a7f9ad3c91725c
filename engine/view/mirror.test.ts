/*
 * Checks whose turn it is to be drawn in each sync of a Mirror, without any real drawing. A stub
 * drawer writes down the name of the node it updates, and the tests compare that list after
 * changes to the tree, the quality or the patience.
 */
import { Container } from "pixi.js";
import { expect, it, vi } from "vitest";
import { Node, Sprite } from "#engine";
import { Drawers, Mirror, Patience } from "./mirror";

// Pixi asks for the kind of browser as soon as it is loaded.
vi.hoisted(() => vi.stubGlobal("navigator", { userAgent: "" }));

/** Draws nothing, and tells whose turn it was. */
function company() {
  const drawn: string[] = [];
  const drawers = new Drawers().add(Sprite, ({ node }) => ({
    view: new Container(),
    // push returns the new length, so every update counts as a change.
    update: () => drawn.push(node.name) > 0,
    destroy: () => {},
  }));
  const mirrors = new Map<Node, Mirror>();
  const mirrorOf = (node: Node): Mirror => {
    // A node must keep its mirror, which remembers the quality of its last sync.
    const mirror = mirrors.get(node) ?? new Mirror(node, drawers, mirrorOf);
    mirrors.set(node, mirror);
    return mirror;
  };
  return { drawn, mirrorOf };
}

it("draws anew what was hidden or put aside while fonts or resolution changed", () => {
  const { drawn, mirrorOf } = company();
  const root = new Node("root");
  const [hidden, aside] = ["hidden", "aside"].map((name) => {
    const holder = root.addChild(new Node());
    holder.addChild(new Node(name)).addComponent(Sprite);
    return holder;
  }) as [Node, Node];
  const sync = (quality: number) => {
    drawn.length = 0;
    mirrorOf(root).sync(quality);
    return drawn;
  };

  expect(sync(1)).toEqual(["hidden", "aside"]);
  expect(sync(1)).toEqual([]);
  hidden.active = false;
  aside.removeFromParent();
  // Neither is reached: one is inactive, the other no longer a child. Their mirrors still remember
  // quality 1, so both are drawn on their return.
  expect(sync(2)).toEqual([]);
  hidden.active = true;
  root.addChild(aside);
  expect(sync(2)).toEqual(["hidden", "aside"]);
});

it("goes on where it has lost its patience, and knows when all is done", () => {
  const { drawn, mirrorOf } = company();
  const root = new Node("root");
  for (const name of ["a", "b", "c"]) root.addChild(new Node()).addChild(new Node(name)).addComponent(Sprite);
  const look = (most: number) => {
    // The list isn't emptied between looks: with a most of 2, the a of the first look counts,
    // which leaves time for b alone.
    const patience = new Patience(() => drawn.length >= most);
    mirrorOf(root).sync(1, patience);
    return [drawn.join(""), patience.ranOut];
  };
  expect([look(1), look(2), look(9), look(9)]).toEqual([
    ["a", true],
    ["ab", true],
    ["abc", false],
    ["abc", false],
  ]);
});
