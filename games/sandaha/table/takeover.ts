import { BIG_JOKER, SMALL_JOKER } from "../../shared/poker/cards";
import type { SdhPlay } from "../messages";
import { colourOf, TRUMP } from "../rules/order";
import { leadOf, orderNow, playOf, type SdhState } from "./state";

/** How a play takes the trick over from the other side. */
export type Takeover =
  /** Nobody plays after it. */
  | "last"
  /** with trumps, where none were led and none have won so far */
  | "ruff"
  /** over the banker's trumps, where none were led */
  | "overruff"
  | "higher";

/** Whether the play takes the running trick over, and how; `state` is from before it. */
export function takeoverOf(
  state: SdhState,
  { last_out_user: chair, last_out_cards: cards, is_biggest, current_out_user }: SdhPlay,
): Takeover | null {
  const { banker, winner } = state;
  if (!is_biggest || (chair === banker) === (winner === banker)) return null;
  if (current_out_user < 0) return "last";
  const isTrump = ([card]: readonly number[]) => colourOf(orderNow(state), card!) === TRUMP;
  if (!isTrump(cards) || isTrump(leadOf(state))) return "higher";
  if (!isTrump(playOf(state, winner))) return "ruff";
  return chair === banker ? "higher" : "overruff";
}

const JOKERS: readonly number[] = [BIG_JOKER, SMALL_JOKER];

/** A play of one or two cards that strikes the table: the best lead of all, or what takes a trick from the other side. */
export function isSlam(cards: readonly number[], takeover: Takeover | null, leads: boolean): boolean {
  if (cards.length > 2) return false;
  if (leads)
    return cards.every((card) => JOKERS.includes(card)) && (cards.length > 1 || cards[0] === BIG_JOKER);
  return takeover !== null && takeover !== "higher";
}
