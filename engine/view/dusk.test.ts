/*
 * Checks on a virtual clock that a new picture waits for the fade of 75 ms, and no longer.
 */
import { expect, it } from "vitest";
import { VirtualClock } from "../core/virtual-clock";
import { Dusk } from "./dusk";

it("a picture comes when the one before has gone, and at once if it took longer than that", () => {
  const clock = new VirtualClock();
  const style = { opacity: "", transition: "" };
  const dusk = new Dusk({ style }, clock);
  expect([dusk.lift(), style.opacity]).toEqual([true, ""]);
  // Ready after 20 ms is too early, and the further 80 make it 100, past the fade; 200 is late
  // enough at once.
  for (const [ready, comes] of [
    [20, false],
    [200, true],
  ] as const) {
    dusk.fall();
    expect(style.opacity).toBe("0");
    clock.advance(ready);
    expect([dusk.lift(), style.opacity]).toEqual([comes, comes ? "1" : "0"]);
    clock.advance(80);
    expect([dusk.lift(), style.opacity]).toEqual([true, "1"]);
  }
});
