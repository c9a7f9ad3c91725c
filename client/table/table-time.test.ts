import { expect, it } from "vitest";
import { startStage } from "#engine/testing";
import { tableTime } from "./table-time";

it("stands still from when a vote came until its end was read, however late somebody hears of it", () => {
  const { clock } = startStage();
  clock.advance(100_000);
  const begun = tableTime.elapsed(0);
  const at = (ms: number) => tableTime.elapsed(ms) - begun;
  tableTime.standStill(10_000);
  expect([at(9000), at(10_000), at(50_000)]).toEqual([9000, 10_000, 10_000]);
  tableTime.goOn(30_000);
  // Who leaves the table changes nothing of that.
  tableTime.goOn();
  expect([at(9000), at(30_000), at(50_000)]).toEqual([9000, 10_000, 30_000]);
  // Somebody asks once more while the others still read, and then again.
  tableTime.standStill(29_000);
  tableTime.goOn(40_000);
  tableTime.standStill(60_000);
  tableTime.goOn(61_000);
  expect([at(50_000), at(60_000), at(70_000)]).toEqual([20_000, 30_000, 39_000]);
});
