/*
 * Checks the told distance for known, equal and missing places.
 */
import { expect, it } from "vitest";
import { distance } from "./location";

const changsha = { lon: 112.94, lat: 28.23 };

// A hundredth of a degree of latitude is about 1.11 km; a longitude of 0 alone still counts as
// known.
it.each([
  [changsha, { lon: 112.94, lat: 28.24 }, "1.11km"],
  [changsha, changsha, "0.00km"],
  [changsha, { lon: 0, lat: 0 }, "未知距离"],
  [{ lon: 0, lat: 51.48 }, { lon: 0, lat: 51.48 }, "0.00km"],
  [null, changsha, "未知距离"],
])("tells how far %o is from %o", (one, other, told) => {
  expect(distance(one, other)).toBe(told);
});
