import type { MatchRow, RoundRow } from "#client/table/results/result";
import { ordered } from "#games/shared/poker/ranks";
import type { DtzMatch, DtzResult } from "../messages";

/** How a round has ended for a player. */
export interface DtzRow extends RoundRow {
  /** what it was made of: cards, sets, the place */
  parts: readonly (readonly [name: string, points: number])[];
  left: readonly number[];
}

export const rowsOf = (result: DtzResult): DtzRow[] =>
  result.player_info.map(({ rank, round_score, total_score, leftCards }, i) => {
    const { cap_score, ex_score } = result.group_score[i]!;
    return {
      ...{ chair: i + 1, place: rank, gain: round_score, total: total_score },
      parts: [
        ["牌面", cap_score],
        ["筒子", result.tongZiFen[i]!],
        ["喜", result.xiZiFen[i]!],
        ["上下游", ex_score],
      ],
      left: ordered(leftCards),
    };
  });

/** What the match has brought: the last column decides. */
export const matchRows = (match: DtzMatch): MatchRow[] =>
  match.shengFuFen.map((total, i) => ({
    chair: i + 1,
    total,
    counts: [
      ["牌面分", match.paiMianFen[i]!],
      ["筒喜分", match.otherFen[i]!],
      ["总分", match.zongFen[i]!],
    ],
  }));
