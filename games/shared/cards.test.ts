/*
 * Checks that without respects duplicates: one occurrence leaves per card taken.
 */
import { expect, it } from "vitest";
import { without } from "./cards";

it("takes cards out one for one, or refuses", () => {
  expect(without([3, 3, 4], [3])).toEqual([3, 4]);
  expect(without([3, 4], [3, 3])).toBeUndefined();
});
