import { Container } from "pixi.js";
import { expect, it, vi } from "vitest";
import { Node, Sprite } from "#engine";
import { Drawers, Mirror } from "./mirror";

// Pixi asks for the kind of browser as soon as it is loaded.
vi.hoisted(() => vi.stubGlobal("navigator", { userAgent: "" }));

it("draws anew what was hidden or put aside while fonts or resolution changed", () => {
  const drawn: string[] = [];
  const drawers = new Drawers().add(Sprite, ({ node }) => ({
    view: new Container(),
    update: () => drawn.push(node.name) > 0,
    destroy: () => {},
  }));
  const mirrors = new Map<Node, Mirror>();
  const mirrorOf = (node: Node): Mirror => {
    const mirror = mirrors.get(node) ?? new Mirror(node, drawers, mirrorOf);
    mirrors.set(node, mirror);
    return mirror;
  };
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
  expect(sync(2)).toEqual([]);
  hidden.active = true;
  root.addChild(aside);
  expect(sync(2)).toEqual(["hidden", "aside"]);
});
