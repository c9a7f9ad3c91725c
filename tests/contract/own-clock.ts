import { SMessageController } from "#client/messages/s-message-controller";
import { GameTable } from "#client/table/game-table";
import { TimeClock } from "#client/table/time-clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import type { Question } from "#server/game";

/** The server waits so much longer than it says, for the way to the player and back. */
const GRACE_SECONDS = 3;
const LOOK_MS = 200;

/** How far the player's own clock is from the server's, if it promises or hides more than the server grants. */
export function clockFault(question: Question | null): string | null {
  const clocks = GameTable.instance?.node.componentsBelow(TimeClock) ?? [];
  const own = clocks.find(({ pos, node }) => pos === 0 && node.activeInHierarchy);
  if (!question || !own || !SMessageController.getInstance().isIdle) return null;
  const [seen, left] = [own.leftTime, question.secondsLeft];
  return Math.abs(seen - left) > GRACE_SECONDS ? `the own clock shows ${seen}, the server has ${left}` : null;
}

/** Watches it from now on: gives what is wrong, once for each question. */
export function clockFaults(clock: VirtualClock, asked: () => Question | null): readonly string[] {
  const faults: string[] = [];
  let last = 0;
  clock.every(LOOK_MS, () => {
    const question = asked();
    const fault = clockFault(question);
    if (fault && question!.number !== last) faults.push(fault);
    if (fault) last = question!.number;
  });
  return faults;
}
