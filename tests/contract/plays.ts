import { vi } from "vitest";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameTable } from "#client/table/game-table";
import { RoundSummary } from "#client/table/results/round-summary";
import { FRAME_MS } from "#engine/core/clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

/** Nobody can read cards that lie on the table for less. */
export const READ_MS = 400;

const { set } = Object.getOwnPropertyDescriptor(PokerOutCardManager.prototype, "data")!;

/** The rows in which the players' cards lie, at tables that have them. */
function rowsOf(table: GameTable): readonly unknown[] {
  const { seatViews } = table as { seatViews?: ReadonlyMap<number, { cards?: unknown }> };
  return [...(seatViews?.values() ?? [])].map(({ cards }) => cards);
}

/** Watches from now on what the players put on the table. Gives the cards that nobody could read. */
export function unseenPlays(clock: VirtualClock): readonly string[] {
  const unseen: string[] = [];
  const lying = new Map<PokerOutCardManager, { cards: string; since: number }>();
  const lay = (row: PokerOutCardManager, codes: readonly number[]) => {
    const now = clock.elapsed();
    const cards = codes.join(" ");
    const before = lying.get(row) ?? { cards: "", since: 0 };
    if (before.cards === cards) return;
    if (before.cards && now - before.since < READ_MS) unseen.push(`${row.node.name}: ${before.cards}`);
    lying.set(row, { cards, since: now });
  };
  // Cards may come and go within a frame.
  vi.spyOn(PokerOutCardManager.prototype, "data", "set").mockImplementation(function (
    this: PokerOutCardManager,
    codes,
  ) {
    if (rowsOf(GameTable.instance!).includes(this)) lay(this, codes);
    set!.call(this, codes);
  });
  // What lies below a result can't be seen any more.
  clock.every(FRAME_MS, () => {
    if (DialogHelper.find(RoundSummary)) for (const row of lying.keys()) lay(row, []);
  });
  return unseen;
}
