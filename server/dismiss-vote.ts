import type { Clock, Timer } from "#engine/core/clock";
import type { Body } from "#protocol/codec";

/** How long the players have. Whoever has said nothing by then is taken to agree. */
const SECONDS = 120;

/** Where a vote stands, as the vote messages say it. */
export const VoteResult = { OPEN: 1, STAYS: 2, DISMISSED: 3 } as const;
export type VoteResult = (typeof VoteResult)[keyof typeof VoteResult];

/** The players' vote about dismissing their room. Whoever asked for it has agreed. */
export class DismissVote {
  #votes = new Map<number, boolean>();
  #timer: Timer;
  #end: number;

  /** `unanimous`: everybody must agree; otherwise more than half. */
  constructor(
    private readonly clock: Clock,
    readonly chair: number,
    private readonly players: number,
    private readonly unanimous: boolean,
    timeUp: () => void,
  ) {
    this.#votes.set(chair, true);
    this.#end = clock.elapsed() + SECONDS * 1000;
    this.#timer = clock.after(SECONDS * 1000, timeUp);
  }

  get secondsLeft(): number {
    return Math.max(0, Math.ceil((this.#end - this.clock.elapsed()) / 1000));
  }

  /** What the seat has said so far. */
  of(chair: number): boolean | undefined {
    return this.#votes.get(chair);
  }

  /** Whoever has refused may still agree. */
  cast(chair: number, agrees: boolean): VoteResult {
    this.#votes.set(chair, agrees);
    const votes = [...this.#votes.values()];
    const agreed = votes.filter(Boolean).length;
    const needed = this.unanimous ? this.players : Math.floor(this.players / 2) + 1;
    if (agreed >= needed) return VoteResult.DISMISSED;
    return this.players - (votes.length - agreed) < needed ? VoteResult.STAYS : VoteResult.OPEN;
  }

  stop(): void {
    this.#timer.stop();
  }

  /** For a player who comes back while it goes on. */
  info(): Body {
    const info = [...this.#votes].map(([index, agrees]) => ({ index, typ: Number(agrees) }));
    return { vote_index: this.chair, info, time: this.secondsLeft };
  }
}
