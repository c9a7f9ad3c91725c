import { signed } from "#client/table/results/amounts";
import type { MatchRow, RoundRow } from "#client/table/results/result";
import { CardGroupType } from "../codes";
import type { ZipaiCardGroup } from "../groups";
import type { ZipaiMatchResult, ZipaiPlayerResult, ZipaiResult } from "../messages";
import type { ZipaiState } from "./state";
import type { ZipaiTable } from "./zipai-table";

const T = CardGroupType;

const TITLES: Readonly<Record<number, string>> = {
  [T.T_DUI]: "对",
  [T.T_CAN]: "坎",
  [T.T_TI]: "提",
  [T.T_LONG]: "提",
  [T.T_ZHA]: "提",
  [T.T_JU]: "吃",
  [T.T_JU123]: "吃",
  [T.T_JU2710]: "吃",
  [T.T_JU1510]: "吃",
  [T.T_PENG]: "碰",
  [T.T_WEI]: "偎",
  [T.T_COUWEI]: "偎",
  [T.T_CHOU_WEI]: "偎",
  [T.T_PAO]: "跑",
};

/** Cards that belong together in a result. */
export interface ShownGroup {
  title: string;
  cards: readonly number[];
  /** its hu-xi; only the winner's count */
  xi?: number;
  /** the place of the card that has won */
  winning?: number;
}

/** How a round has ended for a player. */
export interface ZipaiRow extends RoundRow {
  groups: readonly ShownGroup[];
  /** what the winner's hand is worth, and how points come of it */
  worth?: { name: string; amount: number; sum?: string };
  /** a card of each group that the others have paid at once */
  paid?: readonly number[];
  /** the cards that have brought the winner more */
  xing?: readonly number[];
  /** the banker's seal, where it isn't 庄 */
  seal?: string;
  /** the cards that nobody has drawn; the same for everybody */
  left: readonly number[];
}

type AnyGroup = Pick<ZipaiCardGroup, "cards"> & Partial<ZipaiCardGroup>;

function groupsOf(
  { allcards, handgroups }: ZipaiPlayerResult,
  table: ZipaiTable,
  winning?: number,
): ShownGroup[] {
  const isWinner = winning !== undefined;
  const groups: readonly AnyGroup[] = [...allcards.groups, ...handgroups];
  const last = groups.findLastIndex(({ cards }) => isWinner && cards.includes(winning));
  return groups.map(({ typ, cards }, i) => {
    const xi = isWinner && typ !== undefined ? table.groupXi(typ, cards[0]!) : undefined;
    return {
      title: typ === undefined ? "" : (TITLES[typ] ?? ""),
      cards,
      ...(xi !== undefined && { xi }),
      ...(i === last && { winning: cards.indexOf(winning!) }),
    };
  });
}

/** The winner comes first, as they have most to show. */
export function roundRows(
  result: ZipaiResult,
  table: ZipaiTable,
  { banker, resting }: Pick<ZipaiState, "banker" | "resting">,
): ZipaiRow[] {
  const { id, card, fangpao_index, left_cards: left } = result;
  const tagsOf = ({ index, hu_log = [] }: ZipaiPlayerResult): string[] => {
    if (index === resting) return ["休息"];
    if (index === fangpao_index) return ["放炮"];
    return hu_log.flatMap(({ hu_type }) => table.huNames[hu_type] ?? []);
  };
  return result.result.map((player) => {
    const isWinner = player.index === id;
    return {
      chair: player.index,
      gain: player.points,
      total: player.score,
      tags: tagsOf(player),
      banker: player.index === banker,
      won: isWinner,
      groups: groupsOf(player, table, isWinner ? card : undefined),
      ...(player.cards_xi !== undefined && { worth: { name: table.worthName, amount: player.cards_xi } }),
      left,
    };
  });
}

/** `settled` is what players call what the end of the match brings on top of its rounds. */
export function matchRows(results: readonly ZipaiMatchResult[], settled: string): MatchRow[] {
  const most = Math.max(...results.map(({ dianpao_count }) => dianpao_count));
  const fed = results.filter(({ dianpao_count }) => dianpao_count > 0 && dianpao_count === most);
  return results.map((result) => {
    const { index, score, points_list: rounds, hu_count, zong_hu_xi, more_points } = result;
    const extras = more_points ? ([[settled, more_points]] as const) : [];
    return {
      chair: index,
      total: score,
      rounds,
      extras,
      ...(result.is_da_niao && { seal: "鸟" }),
      remark: `胡 ${hu_count} 次 · 胡息 ${zong_hu_xi}`,
      // Who has fed most wins, if it's a single player.
      title: fed.length === 1 && fed[0] === result ? "炮王" : "",
      lines: [`胡息:${zong_hu_xi}`, ...extras.map(([name, gain]) => `${name}:${signed(gain)}`)],
    };
  });
}
