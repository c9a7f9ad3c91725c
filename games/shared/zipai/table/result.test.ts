/*
 * Feeds small match results to `matchRows` and checks the rows: their sums, the seal of a bet and
 * the title for feeding wins.
 */
import { expect, it } from "vitest";
import type { ZipaiMatchResult } from "../messages";
import { matchRows } from "./result";

/**
 * The score is the one round's 8 plus the extra, so 24 more gives 32 and the parts can add up.
 */
const player = (index: number, fed: number, more_points = 0): ZipaiMatchResult => ({
  index,
  uid: index,
  score: 8 + more_points,
  zong_hu_xi: 40,
  hu_count: 1,
  zhong_zhuang_count: 0,
  dianpao_count: fed,
  is_da_niao: 0,
  points_list: [8],
  more_points,
});

it("tells what the end of a match has brought, so that it adds up", () => {
  const [winner, other] = matchRows([player(1, 0, 24), player(2, 0)], "翻倍");
  const brought = [...winner!.rounds!, ...winner!.extras!.map(([, gain]) => gain)];
  expect(brought.reduce<number>((sum, one) => sum + (one ?? 0), 0)).toBe(winner!.total);
  expect([winner, other].map((row) => row!.lines)).toEqual([["胡息:40", "翻倍:+24"], ["胡息:40"]]);
});

it("marks who has bet on the match, also when that has brought nothing", () => {
  // `more_points` is 0 here, so the seal must depend on the bet alone.
  const rows = matchRows([{ ...player(1, 0), is_da_niao: 1 }, player(2, 0)], "打鸟");
  expect(rows.map(({ seal }) => seal)).toEqual(["鸟", undefined]);
});

// A title needs a single highest count above zero: a tie gives none, and neither does a match
// without any feeding.
it.each([
  [[2, 1, 0], [1]],
  [[1, 1, 0], []],
  [[0, 0, 0], []],
])("of players who have fed %j wins, those with a title sit on %j", (fed, chairs) => {
  const rows = matchRows(
    fed.map((count, i) => player(i + 1, count)),
    "",
  );
  expect(rows.filter(({ title }) => title).map(({ chair }) => chair)).toEqual(chairs);
});
