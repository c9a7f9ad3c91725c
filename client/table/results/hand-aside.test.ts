/*
 * Runs HandAside on a stage whose clock the test moves itself: an open result fades the hand out,
 * and destroying it brings the hand back without stopping another tween on the same node.
 */
import { expect, it, onTestFinished } from "vitest";
import { Node, tween } from "#engine";
import { startStage } from "#engine/testing";
import { GameTable } from "../game-table";
import { HandAside } from "./hand-aside";

it("comes back for the next round, and lets its deal go on", async () => {
  const { clock, scene } = startStage({ width: 1280, height: 720 });
  const hand = scene.addChild(new Node("hand"));
  GameTable.instance = { ownHand: hand } as unknown as GameTable;
  onTestFinished(() => {
    GameTable.instance = null;
  });
  const result = scene.addChild(new Node("result"));
  result.addComponent(HandAside);
  clock.advance(300);
  expect(hand.opacity).toBe(0);

  // The result goes at the end of the frame in which the cards come.
  result.destroy();
  const dealt = tween(hand).delay(1).finished();
  // 1200 ms outlast both the delay of one second and the fade of 0.2 seconds.
  clock.advance(1200);
  expect([await dealt, hand.opacity]).toEqual([true, 255]);
});
