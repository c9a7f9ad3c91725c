/*
 * Checks how passes close together are thinned out, with a subclass that notes what would be said
 * and a clock moved by hand.
 */
import { expect, it } from "vitest";
import { startStage } from "#engine/testing";
import { type Call, SheddingCalls } from "./shedding-calls";

class Calls extends SheddingCalls {
  readonly heard: string[] = [];
  protected override callOf(): Call {
    return { voice: "pass" };
  }
  protected override say(seat: number, words: string): void {
    this.heard.push(`${seat} ${words}`);
  }
}

it("of players who pass at once one is heard", async () => {
  const { clock, scene } = startStage();
  const calls = scene.addComponent(Calls);
  calls.announce(1, null);
  await clock.run(500);
  calls.announce(2, null);
  await clock.run(200);
  // Only 200 after the second pass but 700 after the first: an unheard pass doesn't restart the
  // wait of 600.
  calls.announce(3, null);
  expect(calls.heard).toEqual(["1 pass", "3 pass"]);
});
