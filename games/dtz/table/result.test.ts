/*
 * Feeds roundResult a made-up message for two players and compares the parts of their points as
 * short texts. One test goes through the kinds of sets that each jiFuPai tells of, the other
 * through the longer list of a gold room. The fixture holds the same cards throughout, and each
 * case replaces only the fields it is about.
 */
import { expect, it } from "vitest";
import type { DtzResult } from "../messages";
import { roundResult } from "./result";

/** Two players: the first has taken some of everything, the second nothing. */
const result = (more: Partial<DtzResult>): DtzResult => {
  const player = { ex_score: 0, round_score: 0, total_score: 0, leftCards: [] };
  return {
    player_info: [
      { ...player, rank: 1, cap5FenCount: 3, cap10FenCount: 0, capKFenCount: 2 },
      { ...player, rank: 2, cap5FenCount: 0, cap10FenCount: 0, capKFenCount: 0 },
    ],
    group_score: [
      { cap_score: 35, ex_score: 100, preScore: 800 },
      { cap_score: 0, ex_score: -100, preScore: -100 },
    ],
    tongzicount_group_round: [
      [1, 0, 2],
      [0, 0, 0],
    ],
    xizicount_group_round: [Array(7).fill(0), Array(7).fill(0)],
    tongZiFen: [700, 0],
    xiZiFen: [0, 0],
    wangXiFen: [0, 0],
    user_leftCards: [[], []],
    paiDunLeftCards: [],
    is_last: false,
    ...more,
  };
};

// The seven places of `xi` are read by position: 0 to 3 are 喜牌, 4 and 5 王喜, 6 is 地炸. With four
// packs [1, 0, 2, 0, 1, 1, 0] gives 1 + 0 + 2 + 0 = 3 喜牌 and 1 + 1 = 2 王喜. As xiZiFen includes
// wangXiFen, 700 - 400 = 300 points remain for 喜牌.
it.each([
  [3, "三副牌", [0, 0, 0, 0, 0, 0, 2], 800, 0, ["筒子×3 700", "地炸×2 800"]],
  [4, "四副牌", [1, 0, 2, 0, 1, 1, 0], 700, 400, ["喜牌×3 300", "王喜×2 400"]],
  [5, "四喜玩法", [2, 1, 0, 0, 0, 0, 0], 700, 0, ["筒子×3 700", "喜牌×3 700"]],
])("counts what the points are made of, with %i packs (%s)", (jiFuPai, _, xi, xiFen, wangXiFen, sets) => {
  const told = roundResult(
    result({ xizicount_group_round: [xi, Array(7).fill(0)], xiZiFen: [xiFen, 0], wangXiFen: [wangXiFen, 0] }),
    1,
    { jiFuPai, areTeams: false, isGold: false },
  );
  // A count of 0 is left out of the text just like a missing one, hence "10 0" and not "10×0 0".
  const parts = told.rows.map((row) =>
    row.parts.map(({ name, count, points }) => [count ? `${name}×${count}` : name, points].join(" ")),
  );
  expect(parts[0]).toEqual(["5×3 15", "10 0", "K×2 20", ...sets, "上下游 100"]);
  expect(parts[1]!.slice(0, 3)).toEqual(["5 0", "10 0", "K 0"]);
});

it("tells each 筒子 apart where gold is paid, and what all adds up to", () => {
  const { rows } = roundResult(result({}), 1, { jiFuPai: 3, areTeams: false, isGold: true });
  const counts = rows[0]!.parts.map(({ name, count = "", points }) => `${name} ${count} ${points}`);
  // A 筒子 is priced by its rank: two of 2筒 at 300 each make 600. 合计 is the message's preScore as it
  // came, not a sum that roundResult makes.
  expect(counts).toEqual([
    "K筒 1 100",
    "A筒 0 0",
    "2筒 2 600",
    "地炸 0 0",
    "牌面分  35",
    "上下游  100",
    "合计  800",
  ]);
});
