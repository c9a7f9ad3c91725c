import { signed } from "#client/table/results/amounts";
import type { MatchRow, RoundRow } from "#client/table/results/result";
import type { SdhMatchResult, SdhResult } from "../messages";
import { sorted } from "../rules/forms";
import { marked } from "../rules/marks";
import type { SdhRoom } from "../rules/room";
import { worthOf } from "../rules/scoring";
import { SDH_Global } from "../rules/sdh-global";
import { gradeName } from "./calls";
import { orderNow, type SdhState } from "./state";
import { timesOf, trumpName } from "./views";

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
  /** 拍: a bid has doubled the round */
  isRaised: boolean;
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
  /** Where bids rise: what this one is worth, the trump, and the room's rules; else null. */
  rising: { worth: string; trump: number | null; trumpName: string; rules: readonly string[] } | null;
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
  const { user_chong_score, kuai_zi_fen } = result;
  const order = orderNow(state);
  const end = ENDS[result.end_type];
  const figures: SdhFigures = {
    bid: room.variant.nameOf(bid),
    isRaised: state.raiser > 0,
    times: timesOf(state),
    caught: result.caught,
    isBuried: banker_conceal_card.length > 0,
    bottom: sorted(order, banker_conceal_card.length ? banker_conceal_card : conceal_card).map((card) =>
      marked(order, card),
    ),
    catch: { name: CATCHES[times / room.bottomTimes] ?? "拖拉机抠底", points: result.conceal_score, times },
    ending: end ? `${end}，按${gradeName(result.multiple)}结算` : "",
    rising: room.rises ? risingOf(state, result) : null,
  };
  return result.user_score.map((gain, i) => ({
    chair: i + 1,
    gain,
    total: result.total_score[i]!,
    banker: i + 1 === banker,
    figures,
    grade: i + 1 === banker ? gradeName(result.multiple) : "",
    // What is paid apart from the round itself.
    ...(user_chong_score && { remark: `冲关 ${signed(user_chong_score[i]!)}` }),
    ...(kuai_zi_fen && {
      remark: `牌局得分 ${signed(gain - kuai_zi_fen[i]!)}  筷子 ${signed(kuai_zi_fen[i]!)}`,
    }),
  }));
}

/** What 二七鬼 has beside the others: bids are worth more or less, and friends agree on much. */
function risingOf({ room, bid, trump }: SdhState, { caught }: SdhResult): SdhFigures["rising"] {
  const { points, times } = worthOf({ bid, caught, ...(trump !== null && { main: trump }) });
  const { sticks } = room;
  return {
    worth: `${points / room.dividedBy}分${times > 1 ? ` × ${times}` : ""}`,
    trump: trump === null ? null : trump >> 4,
    trumpName: trumpName(room, trump),
    rules: [
      room.bidsOnce ? "每人只能叫一次" : "不限叫分次数",
      `第一个人叫${room.bids[0]}分`,
      sticks.rounds > 1 ? "每四局结算" : "每小局结算",
      sticks.points ? `筷子${sticks.points}分` : "无筷子分",
    ],
  };
}

export function matchRowOf({ variant }: SdhRoom, match: SdhMatchResult): MatchRow {
  const { index: chair, total_score: total, total_kuai_zi = 0, total_kuai_zi_score: paid } = match;
  const wins = ["赢牌次数", match.times_on_wins] as const;
  if (paid !== undefined)
    return {
      chair,
      total,
      extras: [
        ["牌局得分", total - paid],
        ["筷子得分", paid],
      ],
      counts: [wins, ["筷子个数", total_kuai_zi]],
    };
  return {
    chair,
    total,
    counts: [
      wins,
      ["当庄次数", match.times_on_banker],
      variant.chongGuan ? ["冲关次数", match.times_on_chongguan] : ["拌禾次数", match.times_on_surrender],
    ],
  };
}
