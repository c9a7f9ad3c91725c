import type { Body } from "#protocol/codec";
import type { MessageId } from "#protocol/const";
import type { Points } from "../game";

/** One round, as it is kept. Messages are kept as texts: the game goes on changing what they were made of. */
export interface RoundLog {
  /** seconds since 1970 */
  time: number;
  /** what each chair has won or lost */
  points: Points;
  /** the table at the deal with all hands, as JSON text; empty when the game records no replays */
  start: string;
  /** what the players were told from then on, as JSON texts */
  messages: string[];
}

/** Writes down a match: the running round whole, and of those before what they have brought. */
export class MatchLog {
  #round: RoundLog | null = null;

  /** `results` are those of the rounds before a restart. */
  constructor(readonly results: Points[]) {}

  startRound(now: number): void {
    this.#round = { time: Math.floor(now / 1000), points: [], start: "", messages: [] };
  }

  /** When the cards are dealt again, nobody wants to see the first ones. */
  startReplay(table: Body): void {
    if (this.#round) Object.assign(this.#round, { start: JSON.stringify(table), messages: [] });
  }

  add(cmd: MessageId, body: Body): void {
    if (this.#round?.start) this.#round.messages.push(JSON.stringify({ ...body, cmd }));
  }

  endRound(points: Points): void {
    this.results.push(points);
    if (this.#round) this.#round.points = points;
  }

  /** Hands over the round that has just ended, and forgets it: replays are the bulk of a match. */
  take(): RoundLog {
    const round = this.#round!;
    this.#round = null;
    return round;
  }
}
