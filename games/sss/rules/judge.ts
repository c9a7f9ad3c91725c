import { without } from "../../shared/cards";
import { groupOf, ROW_SIZES, type SSSCardGroup } from "./groups";
import { readRow, type SSSOrder } from "./rows";
import { specialHand } from "./special";

/** What somebody wants to lay down: the back, the middle and the front row, and whether it is a special hand. */
export interface Proposal {
  rows: readonly (readonly number[])[];
  isSpecial: boolean;
}

/** The arrangement as it counts, or why the hand can't be arranged so. */
export function judge(
  hand: readonly number[],
  { rows, isSpecial }: Proposal,
  order: SSSOrder,
): SSSCardGroup[] | string {
  if (without(hand, rows.flat())?.length !== 0) return "这不是您手里的牌";
  // The cards make it what it is, in whatever rows they come.
  if (isSpecial) return specialHand(hand) ?? "不是特殊牌型";
  if (rows.map((row) => row.length).join() !== ROW_SIZES.join()) return "头道3张，中道和尾道各5张";
  const [back, middle, front] = rows.map((cards) => readRow(cards, order).strength);
  if (front! > middle! || middle! > back!) return "倒水，无法展示";
  return rows.map((cards) => groupOf(cards, order));
}
