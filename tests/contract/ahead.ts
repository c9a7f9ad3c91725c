import { SMessageController } from "#client/messages/s-message-controller";
import { GameTable } from "#client/table/game-table";
import { RoundPart } from "#client/table/round-part";
import { FRAME_MS } from "#engine/core/clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import type { LiveTable } from "#server/table/table";

/** Nobody minds so much of their time. */
const MOST_MS = 1200;

/** Nothing waits to be shown, or is being shown. */
export const isStill = () =>
  SMessageController.getInstance().isIdle && !GameTable.instance?.part(RoundPart).isMoving;

/**
 * Watches from now on how far the server runs ahead of a player's table. Gives the questions whose time had begun long
 * before the table was ready for an answer.
 */
export function ahead(
  clock: VirtualClock,
  name: string,
  tableOf: (name: string) => LiveTable | undefined,
): readonly string[] {
  const found: string[] = [];
  let seen = "";
  let begins = 0;
  clock.every(FRAME_MS, () => {
    const table = tableOf(name);
    const chair = table?.seats().find((seat) => seat.name === name)?.chair;
    const question = chair && table?.asked(chair);
    if (!question) return;
    const now = clock.elapsed();
    const id = `${table.id} ${question.number}`;
    if (id !== seen) {
      seen = id;
      begins = now + table.unseen;
    }
    if (isStill()) begins = Number.POSITIVE_INFINITY;
    if (now - begins <= MOST_MS) return;
    found.push(`${Math.round(now)} ms: can't answer yet with ${question.moves.join(", ")}`);
    begins = Number.POSITIVE_INFINITY;
  });
  return found;
}
