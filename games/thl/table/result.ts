import type { MatchRow, RoundResult, RoundRow } from "#client/table/results/result";
import { sidesOf } from "#games/shared/poker/rules/sides";
import { RoundEnd, type ThlMatch, type ThlPlayerResult, type ThlResult } from "../messages";

/** How a round has ended for a player. */
export interface ThlRow extends RoundRow {
  /** out as the first, the second ...; 0 for who still had cards */
  rank: number;
  /** 0 or 1; null where everybody plays alone */
  team: number | null;
  /** What the points are made of, and last what they add up to, for partners together. */
  parts: readonly (readonly [name: string, points: number])[];
  /** the cards that the player still had */
  left: readonly number[];
}

/** What a side's points add up to. Where the room agreed so, less than nothing counts as nothing. */
const sumOf = (count: number, belowZero: boolean, team: number | null): readonly [string, number] =>
  count < 0 && !belowZero ? ["不倒负", 0] : [team === null ? "合计" : `${"AB"[team]}队合计`, count];

/** The team of a chair, counted from 0: who sits opposite plays along. */
const teamOf = (seat: number) => seat % 2;

/** Whoever was out first stands on top, and below them all who were not; of two teams, the better one. */
export function roundResult(
  { type, chair_infos, is_last }: ThlResult,
  { areTeams, belowZero }: { areTeams: boolean; belowZero: boolean },
): RoundResult<ThlRow> {
  const last = chair_infos.length + 1;
  const placeOf = (rank: number, gain: number) => (rank || last) + (areTeams && gain < 0 ? last : 0);
  const partsOf = (scores: ThlPlayerResult) =>
    [
      ["抓分", scores.zhua_score],
      ["喜分", scores.xi_score],
      ["沉死分", scores.chen_si_score],
      ["罚分", scores.fa_score],
    ] as const;
  const counts = chair_infos.map((scores) => partsOf(scores).reduce((sum, [, points]) => sum + points, 0));
  const sides = sidesOf(counts, areTeams);
  return {
    ...(type === RoundEnd.DRAWN && { verdict: "drawn" }),
    isLast: is_last,
    rows: chair_infos.map((scores, i) => {
      const { rank, round_score, total_score, cards } = scores;
      const team = areTeams ? teamOf(i) : null;
      return {
        chair: i + 1,
        rank,
        place: placeOf(rank, round_score),
        gain: round_score,
        total: total_score,
        won: round_score > 0,
        team,
        left: cards,
        parts: [...partsOf(scores), sumOf(sides[i % sides.length]!, belowZero, team)],
      };
    }),
  };
}

export const matchRows = ({ chair_infos }: ThlMatch, areTeams: boolean): MatchRow[] =>
  chair_infos.map((record, i) => ({
    chair: i + 1,
    total: record.total_score,
    ...(areTeams && { seal: "AB"[teamOf(i)]! }),
    counts: [
      ["上游次数", record.first_rank_times],
      ["下游次数", record.last_rank_times],
      ["同花得分总分", record.total_xi_score],
      ["最大同花", record.max_tong_hua],
      ["最大单局得分", record.max_round_score],
    ],
  }));
