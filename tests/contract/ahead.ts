import { FRAME_MS } from "#engine/core/clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import type { Question } from "#server/game";
import { isStill } from "./seen";

/** Nobody minds so much of their time. */
const MOST_MS = 1200;

/**
 * Watches from now on how far the server runs ahead of the player's table. Gives the questions whose time had begun long
 * before the table was ready for an answer. `unseen` are the milliseconds that the server still leaves it to get ready.
 */
export function ahead(
  clock: VirtualClock,
  asked: () => Question | null,
  unseen: () => number,
): readonly string[] {
  const found: string[] = [];
  let last = 0;
  let begins = 0;
  clock.every(FRAME_MS, () => {
    const question = asked();
    if (!question) return;
    const now = clock.elapsed();
    if (question.number !== last) {
      // The table hears of it in the next moment. Until then it looks as if nothing were to come.
      last = question.number;
      begins = now + unseen();
      return;
    }
    if (isStill()) begins = Number.POSITIVE_INFINITY;
    if (now - begins <= MOST_MS) return;
    found.push(`${Math.round(now)} ms: can't answer yet with ${question.moves.join(", ")}`);
    begins = Number.POSITIVE_INFINITY;
  });
  return found;
}
