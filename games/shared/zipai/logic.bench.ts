/*
 * Times the same call on twenty distinct cards and on ten pairs, both on one shared logic object.
 */
import { bench, describe } from "vitest";
import { PHZLogic } from "./logic";

describe("hu search of 20 cards", () => {
  const logic = new PHZLogic();
  bench("all different", () => {
    logic.judgeHu([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26]);
  });
  bench("many ways", () => {
    logic.judgeHu([1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 17, 17, 18, 18, 19, 19, 20, 20, 21, 21]);
  });
});
