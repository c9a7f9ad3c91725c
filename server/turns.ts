import type { Clock } from "#engine/core/clock";
import { Refusal } from "./read";

/** Whoever is at the other end of a connection. */
export interface Caller {
  /** where the connection comes from; empty for one inside this process */
  readonly address: string;
  readonly isOpen: boolean;
}

interface Turn {
  /** the account and the address */
  names: readonly string[];
  begin(): void;
}

/** For how long a turn counts, and how many there may be in that time. */
const MEMORY_MS = 300_000;
const MOST = 10;

/**
 * Lets costly work on accounts through, a few pieces at a time. Next is whose account and address have had the fewest
 * turns of late, so a crowd that guesses passwords holds up nobody but itself.
 */
export class Turns {
  #waiting: Turn[] = [];
  #recent = new Map<string, number>();

  constructor(
    private readonly clock: Clock,
    private free: number,
  ) {}

  async take<T>(account: string, caller: Caller, run: () => Promise<T>): Promise<T> {
    const names = caller.address ? [account, `@${caller.address}`] : [account];
    if (this.free > 0) this.free--;
    else await new Promise<void>((begin) => this.#waiting.push({ names, begin }));
    try {
      // Whoever asked may be gone by now.
      if (!caller.isOpen) throw new Refusal();
      // The owner of an account that others try, and the neighbours of one who tries many, are let in.
      if (Math.min(...names.map(this.#had)) >= MOST) throw new Refusal("尝试次数过多，请稍后再试");
      this.#count(names, 1);
      this.clock.after(MEMORY_MS, () => this.#count(names, -1));
      return await run();
    } finally {
      this.#pass();
    }
  }

  /** Gives the turn that has ended to whoever is next. */
  #pass(): void {
    const had = ({ names }: Turn) => names.reduce((sum, name) => sum + this.#had(name), 0);
    this.#waiting.sort((one, other) => had(one) - had(other));
    const next = this.#waiting.shift();
    if (next) next.begin();
    else this.free++;
  }

  #had = (name: string): number => this.#recent.get(name) ?? 0;

  #count(names: readonly string[], change: number): void {
    for (const name of names) {
      const turns = this.#had(name) + change;
      if (turns) this.#recent.set(name, turns);
      else this.#recent.delete(name);
    }
  }
}
