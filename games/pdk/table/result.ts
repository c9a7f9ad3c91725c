import type { MatchRow, RoundRow, Verdict } from "#client/table/results/result";
import { sortByRank } from "#games/shared/poker/cards";
import type { PdkMatchResult, PdkPlayerResult } from "../messages";
import { rankOf } from "../rules/plays";

/** How a round has ended for a player. */
export interface PdkRow extends RoundRow {
  /** what they still had */
  cards: readonly number[];
  /** They never played. */
  isShutOut: boolean;
}

/** What a round's result tells of its players. Friends settle their bombs with the round: they are told of none, too. */
export function rowsOf(players: readonly PdkPlayerResult[], banker: number, forGold = false): PdkRow[] {
  const left = players.reduce((sum, { hands }) => sum + hands.length, 0);
  const bombs = players.reduce((sum, { zhai }) => sum + zhai, 0);
  return players.map(({ index, score, total_score, zhai, is_chuntian, is_baopei, hands }) => ({
    chair: index,
    gain: score,
    total: total_score,
    remark: [
      (zhai || !forGold) && `炸弹 ×${zhai}`,
      // Gold that went to others for theirs: the cards left don't explain the loss.
      forGold && bombs > zhai && `被炸 ×${bombs - zhai}`,
      is_baopei && "包赔",
    ]
      .filter(Boolean)
      .join("  "),
    tags: hands.length ? [] : [`赢牌 ${left} 张`],
    cards: sortByRank(hands, rankOf),
    isShutOut: is_chuntian,
    // Also when bombs have cost more than that.
    won: !hands.length,
    banker: index === banker,
  }));
}

/** What the match has brought to a player. */
export const matchRowOf = ({ index, total_score, total_zhai, scoreSet }: PdkMatchResult): MatchRow => ({
  chair: index,
  total: total_score,
  rounds: scoreSet,
  remark: `炸弹 ×${total_zhai}`,
});

/** Whoever has no cards left has won, and all others have lost, also those who pay nothing. */
export const verdictFor = (chair: number, players: readonly PdkPlayerResult[]): Verdict =>
  players.find(({ index }) => index === chair)!.hands.length ? "lost" : "won";
