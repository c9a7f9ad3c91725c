import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { RoundSummary } from "#client/table/results/round-summary";
import { FRAME_MS } from "#engine/core/clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { areSame } from "#games/shared/cards";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

/** Nobody can read cards that lie on the table for less. */
const READ_MS = 400;

const rows = PokerOutCardManager.prototype;
const { outCard } = rows;
const data = Object.getOwnPropertyDescriptor(rows, "data")!;

/** Watches from now on how rounds end, at tables where players put cards down. Gives the last plays that nobody could read. */
export function unseenEnds(clock: VirtualClock): readonly string[] {
  const unseen: string[] = [];
  let last: { row: PokerOutCardManager; cards: readonly number[]; since: number; until?: number } | null =
    null;
  const now = () => clock.elapsed();
  // A spy would keep all that it has ever seen.
  rows.outCard = function (cards, enter) {
    if (cards.length) last = { row: this, cards, since: now() };
    outCard.call(this, cards, enter);
  };
  Object.defineProperty(rows, "data", {
    ...data,
    set(this: PokerOutCardManager, cards: readonly number[]) {
      if (last?.row === this && !areSame(cards, last.cards)) last.until ??= now();
      data.set!.call(this, cards);
    },
  });
  clock.every(FRAME_MS, () => {
    if (!last || !DialogHelper.find(RoundSummary)) return;
    if ((last.until ?? now()) - last.since < READ_MS) unseen.push(last.cards.join(" "));
    last = null;
  });
  return unseen;
}
