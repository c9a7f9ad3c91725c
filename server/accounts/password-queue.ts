import type { Clock } from "#engine/core/clock";
import { Refusal } from "../read";
import { Tally } from "../tally";

/** Whoever is at the other end of a connection. */
export interface Caller {
  /** the network that the connection comes from; empty for one inside this process */
  readonly address: string;
  readonly isOpen: boolean;
}

interface Turn {
  /** the account and the address */
  names: readonly string[];
  caller: Caller;
  begin(): void;
  giveUp(why: Refusal): void;
}

/** For how long a turn counts. */
const MEMORY_MS = 300_000;

/**
 * Lets costly work on accounts through, a few pieces at a time. Next is whose account and address have had the fewest
 * turns of late, so a crowd that guesses passwords holds up nobody but itself.
 */
export class PasswordQueue {
  #waiting: Turn[] = [];
  readonly #recent: Tally;

  constructor(
    clock: Clock,
    private free: number,
  ) {
    this.#recent = new Tally(clock, MEMORY_MS);
  }

  async take<T>(account: string, caller: Caller, run: () => Promise<T>): Promise<T> {
    const names = caller.address ? [account, `@${caller.address}`] : [account];
    if (this.free > 0) this.free--;
    else await new Promise<void>((begin, giveUp) => this.#join({ names, caller, begin, giveUp }));
    try {
      // Whoever asked may be gone by now.
      if (!caller.isOpen) throw new Refusal();
      this.#recent.add(...names);
      return await run();
    } finally {
      this.#pass();
    }
  }

  /** Who has lost patience and asks again keeps their place. */
  #join(turn: Turn): void {
    const { length } = turn.names;
    const isSame = ({ names }: Turn) =>
      names.length === length && names.every((name, i) => name === turn.names[i]);
    const place = this.#waiting.findIndex(isSame);
    const before = this.#waiting[place];
    if (!before) this.#waiting.push(turn);
    else if (before.caller.isOpen) this.#waiting.splice(place + 1, 0, turn);
    else {
      this.#waiting[place] = turn;
      before.giveUp(new Refusal());
    }
  }

  /** Gives the turn that has ended to whoever is next. */
  #pass(): void {
    const had = ({ names }: Turn) => names.reduce((sum, name) => sum + this.#recent.of(name), 0);
    this.#waiting.sort((one, other) => had(one) - had(other));
    const next = this.#waiting.shift();
    if (next) next.begin();
    else this.free++;
  }
}
