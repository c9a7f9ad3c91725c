import type { MatchRow, RoundRow } from "#client/table/results/result";
import type { SdhMatchResult, SdhResult } from "../messages";
import { sorted } from "../rules/forms";
import { marked } from "../rules/marks";
import type { SdhRoom } from "../rules/room";
import { SDH_Global } from "../rules/sdh-global";
import { gradeName } from "./calls";
import { orderNow, type SdhState } from "./state";
import { timesOf } from "./views";

/** How the banker has ended a round before its last trick. */
export const ENDS: Readonly<Record<number, string>> = {
  [SDH_Global.END_TYPE_GIVE_UP]: "庄家拌禾",
  [SDH_Global.END_TYPE_FORCE_SURRENDER]: "强制投降",
  [SDH_Global.END_TYPE_APPLY_SURRENDER]: "庄家投降",
  [SDH_Global.END_TYPE_NO_TRUMP_CARD]: "无机动清光",
};

/** What the round was about: it stands beside the players. */
export interface SdhFigures {
  bid: string;
  /** how many times the round counts */
  times: number;
  caught: number;
  /** what the banker has buried; before that, the bottom as it was dealt */
  isBuried: boolean;
  bottom: readonly number[];
  /** what it has brought the others: its points, and how often they count */
  catch: { name: string; points: number; times: number };
  /** why there was no last trick, and what the round counts as; empty when there was one */
  ending: string;
}

export interface SdhRow extends RoundRow {
  /** how the banker's round has ended; empty for the others */
  grade: string;
  figures: SdhFigures;
}

/** How the last trick was won decides what the bottom counts. */
const CATCHES: Readonly<Record<number, string>> = { 1: "单抠", 2: "双抠" };

export function rowsOf(state: SdhState, result: SdhResult): SdhRow[] {
  const { bid, banker, room } = state;
  const { conceal_card, banker_conceal_card, conceal_multi: times } = result;
  // What is paid apart from the round itself.
  const [apart, more] = result.user_chong_score
    ? ["冲关", result.user_chong_score]
    : ["筷子", result.kuai_zi_fen];
  const order = orderNow(state);
  const end = ENDS[result.end_type];
  const figures: SdhFigures = {
    bid: room.variant.nameOf(bid),
    times: timesOf(state),
    caught: result.caught,
    isBuried: banker_conceal_card.length > 0,
    bottom: sorted(order, banker_conceal_card.length ? banker_conceal_card : conceal_card).map((card) =>
      marked(order, card),
    ),
    catch: { name: CATCHES[times / room.bottomTimes] ?? "拖拉机抠底", points: result.conceal_score, times },
    ending: end ? `${end}，按${gradeName(result.multiple)}结算` : "",
  };
  return result.user_score.map((gain, i) => ({
    chair: i + 1,
    gain,
    total: result.total_score[i]!,
    banker: i + 1 === banker,
    figures,
    grade: i + 1 === banker ? gradeName(result.multiple) : "",
    ...(more && { remark: `${apart} ${more[i]! > 0 ? "+" : ""}${more[i]}` }),
  }));
}

export const matchRowOf = ({ variant }: SdhRoom, match: SdhMatchResult): MatchRow => ({
  chair: match.index,
  total: match.total_score,
  ...(match.total_kuai_zi_score !== undefined && { extras: [["筷子得分", match.total_kuai_zi_score]] }),
  counts: [
    ["赢牌次数", match.times_on_wins],
    ["当庄次数", match.times_on_banker],
    variant.chongGuan ? ["冲关次数", match.times_on_chongguan] : ["拌禾次数", match.times_on_surrender],
  ],
});
