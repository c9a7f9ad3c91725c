import type { MatchRow, RoundRow } from "#client/table/results/result";
import { sortByRank } from "#games/shared/poker/cards";
import { rankOf } from "#games/shared/poker/ranks";
import { type BbtzMatch, type BbtzResult, type BbtzSide, seatOn } from "../messages";
import { sealsOf } from "../rules/opening";

/** How a round has ended for a player. */
export interface BbtzRow extends RoundRow {
  /** the hand that was dealt, and what was left of it */
  hand: readonly number[];
  left: readonly number[];
  /** What the player's side has; nothing after a surrender. */
  side: BbtzSide | undefined;
}

export const rowsOf = ({
  player_info,
  user_leftCards,
  bankerIndex,
  bigKingIndex,
  ...sides
}: BbtzResult): BbtzRow[] => {
  // Without a banker, the mark is with who has surrendered.
  const banker = bankerIndex > 0 ? bankerIndex : bigKingIndex;
  return player_info.map((player, i) => ({
    chair: player.index,
    gain: player.round_score,
    total: player.total_score,
    banker: player.index === banker,
    won: player.round_score > 0,
    remark: sealsOf(player, i, seatOn(bankerIndex)).join(" "),
    hand: sortByRank(player.handCards, rankOf),
    left: user_leftCards[i]!,
    side: player.index === bankerIndex ? sides.banker_info : sides.xian_info,
  }));
};

export const matchRows = ({ player_info }: BbtzMatch): MatchRow[] =>
  player_info.map(({ index, total_score, ju_score_list }) => ({
    chair: index,
    total: total_score,
    rounds: ju_score_list,
  }));
