/*
 * Checks when `roundResult` gives a verdict, with results built from one number per player.
 */
import { expect, it } from "vitest";
import type { QfResult } from "../messages";
import { roundResult } from "./result";

/** Three players, with what the round has brought each. */
const result = (gains: readonly number[], goldScore?: number[]): QfResult => ({
  player_info: gains.map((gain, i) => ({ rank: i + 1, total_score: gain })),
  group_score: gains.map((gain) => ({
    round_score: gain,
    ex_score: 0,
    total_score: gain,
    round_xi_score: 0,
    total_xi_score: 0,
  })),
  user_leftCards: gains.map(() => []),
  is_last: false,
  ...(goldScore && { goldScore }),
});

// Chairs count from 1. Without gold the gain is `round_score` plus an `ex_score` of 0, so 200 is
// the most and only chair 1 wins. With `goldScore` there is no verdict at all, even for chair 2,
// who gains 120.
it("is won by who has most points among friends, though others have some too; for gold it's the gold that tells", () => {
  const verdicts = [1, 2, 3].map((own) => roundResult(result([200, 40, 60]), own).verdict);
  expect(verdicts).toEqual(["won", "lost", "lost"]);
  expect(roundResult(result([200, 140, -40], [300, 120, -420]), 2).verdict).toBeUndefined();
});
