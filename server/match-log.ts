import type { Body } from "#protocol/codec";
import type { MessageId } from "#protocol/const";

/** One played round, as it is kept. Messages are kept as texts: the game goes on changing what they were made of. */
export interface RoundLog {
  /** seconds since 1970 */
  time: number;
  /** what each player won or lost; empty until the round has ended */
  points: readonly number[];
  /** the table at the deal with all hands, as JSON text; empty when the game records no replays */
  start: string;
  /** what the players were told from then on, as JSON texts */
  messages: string[];
}

/** Writes down the rounds of a match. */
export class MatchLog {
  #rounds: RoundLog[] = [];

  startRound(now: number): void {
    this.#rounds.push({ time: Math.floor(now / 1000), points: [], start: "", messages: [] });
  }

  startReplay(table: Body): void {
    const round = this.#rounds.at(-1);
    if (round) round.start = JSON.stringify(table);
  }

  add(cmd: MessageId, body: Body): void {
    const round = this.#rounds.at(-1);
    if (round?.start) round.messages.push(JSON.stringify({ ...body, cmd }));
  }

  /** What the rounds that were played to their end have brought. */
  get points(): readonly (readonly number[])[] {
    return this.#rounds.map(({ points }) => points).filter((points) => points.length > 0);
  }

  endRound(points: readonly number[]): void {
    const round = this.#rounds.at(-1);
    if (round) round.points = points;
  }

  /**
   * Hands over the rounds that were played to their end, with the points of these chairs, and forgets them: they are
   * the bulk of a finished room.
   */
  take(chairs: readonly number[]): RoundLog[] {
    const played = this.#rounds.filter(({ points }) => points.length > 0);
    this.#rounds = [];
    return played.map((round) => ({ ...round, points: chairs.map((chair) => round.points[chair - 1]!) }));
  }
}
