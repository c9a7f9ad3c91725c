import { withMinus } from "#client/framework/score-text";
import type { MatchRow, RoundResult, RoundRow } from "#client/table/results/result";
import { ordered } from "#games/shared/poker/ranks";
import type { QfMatch, QfResult } from "../messages";

/** How a round has ended for a player. */
export interface QfRow extends RoundRow {
  place: number;
  /** from the tricks, for the place, and from large bombs */
  cards: number;
  forPlace: number;
  xi: number;
  left: readonly number[];
}

const rowsOf = ({ player_info, group_score, goldScore, user_leftCards }: QfResult): QfRow[] =>
  group_score.map(({ round_score, ex_score, round_xi_score }, i) => ({
    chair: i + 1,
    place: player_info[i]!.rank,
    gain: goldScore?.[i] ?? round_score + ex_score,
    total: player_info[i]!.total_score,
    cards: round_score,
    forPlace: ex_score,
    xi: round_xi_score,
    left: ordered(user_leftCards[i]!),
    // Among friends xi have a sum of their own until the match is over. Gold is paid for the difference of all points.
    ...(!goldScore && round_xi_score > 0 && { remark: `另记喜分 ${round_xi_score}` }),
    ...(goldScore && { remark: `合计 ${withMinus(round_score + ex_score + round_xi_score)} 分` }),
  }));

/** How a round has ended, seen from a chair. Among friends nobody loses points to another: who has most has won. */
export function roundResult(result: QfResult, own: number): RoundResult<QfRow> {
  const rows = rowsOf(result);
  const most = Math.max(...rows.map(({ gain }) => gain));
  return {
    rows,
    isLast: result.is_last,
    ...(!result.goldScore && { verdict: rows[own - 1]!.gain === most ? "won" : "lost" }),
  };
}

/** What the match has brought: the last column decides. */
export const matchRows = (match: QfMatch): MatchRow[] =>
  match.score.map((total, i) => ({
    chair: i + 1,
    total,
    counts: [
      ["积分", match.jifen[i]!],
      ["奖分", match.jiangfen[i]!],
      ["总积分", match.zongJiFen[i]!],
      ["四舍五入", match.realScore[i]!],
      ["喜分", match.totalXiFen[i]!],
    ],
  }));
