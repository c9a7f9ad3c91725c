import type { RoundRow } from "#client/table/results/result";
import { sortByRank } from "#games/shared/poker/cards";
import type { PdkPlayerResult } from "../messages";
import { rankOf } from "../rules/plays";

/** How a round has ended for a player. */
export interface PdkRow extends RoundRow {
  /** what they still had */
  cards: readonly number[];
  /** They never played. */
  isShutOut: boolean;
}

/** What a round's result tells of its players. A dismissed one has no winner. */
export function rowsOf(players: readonly PdkPlayerResult[], banker: number): PdkRow[] {
  const left = players.reduce((sum, { hands }) => sum + hands.length, 0);
  return players.map(({ index, score, total_score, zhai, is_chuntian, hands }) => ({
    chair: index,
    gain: score,
    total: total_score,
    remark: zhai ? `炸弹 ×${zhai}` : "",
    tags: hands.length || !left ? [] : [`赢牌 ${left} 张`],
    cards: sortByRank(hands, rankOf),
    isShutOut: is_chuntian,
    banker: index === banker,
  }));
}
