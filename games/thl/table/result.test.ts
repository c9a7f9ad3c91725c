/*
 * Checks the sum that closes each row of a round's result, for single players, for partners, and
 * where a sum below zero counts as nothing.
 */
import { expect, it } from "vitest";
import type { ThlPlayerResult } from "../messages";
import { roundResult } from "./result";

const player = (zhua_score: number, xi_score: number, fa_score: number): ThlPlayerResult => ({
  zhua_score,
  xi_score,
  fa_score,
  chen_si_score: 0,
  round_score: 0,
  total_score: 0,
  rank: 0,
  cards: [],
});
/**
 * By chair these make 700, -50, 1030 and -80. Chairs 1 and 3 are partners, as are 2 and 4: 700 +
 * 1030 = 1730 and -50 - 80 = -130.
 */
const chair_infos = [player(400, 100, 200), player(50, 0, -100), player(30, 1000, 0), player(20, 0, -100)];

it.each([
  ["players", false, true, ["合计 700", "合计 -50", "合计 1030", "合计 -80"]],
  ["partners", true, true, ["A队合计 1730", "B队合计 -130", "A队合计 1730", "B队合计 -130"]],
  ["who can't fall below nothing", true, false, ["A队合计 1730", "不倒负 0", "A队合计 1730", "不倒负 0"]],
])("adds up the points of %s", (_, areTeams, belowZero, sums) => {
  const result = { type: 1, chair_infos, cur_ju: 1, room_id: 1, is_last: false };
  const { rows } = roundResult(result, { areTeams, belowZero });
  expect(rows.map(({ parts }) => parts.at(-1)!.join(" "))).toEqual(sums);
});
