/*
 * Drives a real `CutDeck` on a test stage with a simulated finger, to check which place it picks
 * and where the cards then lie.
 */
import { expect, it } from "vitest";
import { bundles, instantiate, type Node, ref, Sprite, TouchInput } from "#engine";
import { startStage } from "#engine/testing";
import { CutDeck } from "./cut-deck";

bundles.register({ poker: async () => ({ default: { modules: {}, svgs: {}, files: {} } }) });

const deck = (
  <node name="deck">
    <CutDeck
      card={
        <node width={114} height={160}>
          <Sprite />
        </node>
      }
      hint={ref("hint")}
      reach={ref("reach")}
    />
    <node name="reach" width={1180} height={300} />
    <node name="hint" />
  </node>
);

it("opens under the finger, between the first card and the last", () => {
  const { scene } = startStage({ width: 1280, height: 720 });
  const cut = scene.addChild(instantiate(deck)).need("", CutDeck);
  const finger = new TouchInput(() => scene);
  cut.show("own");
  finger.start(1, cut.node.toWorld({ x: 5, y: 0 }));
  // 840 wide with a gap of 104, the step is 736 / 99 ≈ 7.43, so x = 5 gives 373 / 7.43 ≈ 50.2.
  expect(cut.place).toBe(50);
  const at = (x: number) => {
    finger.move(1, cut.node.toWorld({ x, y: 0 }));
    return cut.place;
  };
  // The outer two fall beyond the deck and are clamped; 300 gives 668 / 7.43 ≈ 89.9.
  expect([-560, 560, 300].map(at)).toEqual([1, 99, 90]);
  // The gap is where the finger is.
  const cards = cut.node.children.filter((node: Node) => node.getComponent(Sprite));
  // Card 89 lies near 242, card 90 near 353.
  expect(cards[89]!.x).toBeLessThan(300);
  expect(cards[90]!.x).toBeGreaterThan(300);
});
