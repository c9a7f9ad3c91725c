import { SMessageController } from "#client/messages/s-message-controller";
import { GameTable } from "#client/table/game-table";
import { RoundPart } from "#client/table/round-part";
import { director } from "#engine";
import { FRAME_MS } from "#engine/core/clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import type { LiveTable } from "#server/table/table";

/** Nobody minds so much of their time. */
const MOST_MS = 1000;

const isReady = () =>
  SMessageController.getInstance().isIdle && !GameTable.instance?.part(RoundPart).isMoving;

/**
 * Watches from now on how far the server runs ahead of the player's table. Gives the questions whose time had run for long
 * when the table was ready for an answer.
 */
export function ahead(
  clock: VirtualClock,
  tableOf: () => LiveTable | undefined,
  name: string,
): readonly string[] {
  const found: string[] = [];
  let asked: { table: LiveTable; number: number; since: number } | null = null;
  clock.every(FRAME_MS, () => {
    const table = tableOf();
    const chair = table?.seats().find((seat) => seat.name === name)?.chair;
    const question = table && chair ? table.asked(chair) : null;
    if (!question) return;
    const { number } = question;
    if (asked?.table !== table || asked?.number !== number)
      asked = { table: table!, number, since: clock.elapsed() + table!.unseen };
    if (asked.since === Infinity) return;
    if (isReady()) {
      if (process.env.AHEAD)
        process.stderr.write(
          `LAG ${director.scene!.name}${table!.options.subType}-${table!.type} ${Math.round(clock.elapsed() - asked.since)} ${question.moves}\n`,
        );
      asked.since = Infinity;
    } else if (clock.elapsed() - asked.since > MOST_MS && !process.env.AHEAD) {
      found.push(`${Math.round(clock.elapsed())} ms: not ready for ${question.moves.join(", ")}`);
      asked.since = Infinity;
    }
  });
  return found;
}
