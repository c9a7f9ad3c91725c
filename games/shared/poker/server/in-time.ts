import type { MessageId } from "#protocol/const";
import type { Table } from "#server/game";

/** For the answer's way, on top of what a player has for it. */
const GRACE_MS = 2000;

/**
 * Asks these chairs something that the round begins with. Whoever says nothing in time isn't put on auto-play for it:
 * `late` answers in their place.
 */
export function askInTime(
  table: Table,
  chairs: readonly number[],
  { move, seconds, late }: { move: MessageId; seconds: number; late: (chair: number) => void },
): void {
  const numbers = chairs.map((chair) => table.ask(chair, { moves: [move], seconds }));
  const end = () => {
    const silent = chairs.filter((chair, i) => table.asked(chair)?.number === numbers[i]);
    if (silent.length) table.stopAsking();
    for (const chair of silent) late(chair);
  };
  table.whenSeen(() => table.after(seconds * 1000 + GRACE_MS, end));
}
