import type { Clock } from "#engine/core/clock";
import type { Database } from "../data/database";
import { Refusal } from "../read";
import { Tally } from "../tally";

const TABLES = [
  `CREATE TABLE homes (
    uid INTEGER NOT NULL REFERENCES accounts,
    address TEXT NOT NULL,
    time INTEGER NOT NULL,
    PRIMARY KEY (uid, address)
  ) STRICT`,
];

/** As many addresses are known for each account: the last ones. */
const HOMES = 10;

/**
 * Wrong passwords within so long: for an account from one address, and from all that the account doesn't know; and from an
 * address for all the accounts that don't know it.
 */
const GUESSES = { ms: 300_000, here: 10, strangers: 30, around: 100 };
/** New accounts from one address, within so long. A school class shares theirs. */
const NEWCOMERS = { ms: 3_600_000, most: 100 };

/**
 * Keeps away who guesses passwords, from however many addresses, and who registers one account after another. An owner
 * gets in all the while from where they have logged in before.
 */
export class Doorkeeper {
  readonly #wrong: Tally;
  readonly #newcomers: Tally;

  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    database.migrate("doorkeeper", TABLES);
    this.#wrong = new Tally(clock, GUESSES.ms);
    this.#newcomers = new Tally(clock, NEWCOMERS.ms);
  }

  /** Somebody tries a password for the account. Until it's found right, it counts as a wrong one. */
  async admit(uid: number, address: string, isRight: () => Promise<boolean>): Promise<boolean> {
    const limits: [string, number][] = [[`${uid} ${address}`, GUESSES.here]];
    if (!this.#knows(uid, address)) limits.push([`${uid}`, GUESSES.strangers], [address, GUESSES.around]);
    if (limits.some(([name, most]) => this.#wrong.of(name) >= most))
      throw new Refusal("尝试次数过多，请稍后再试");
    const forget = this.#wrong.add(...limits.map(([name]) => name));
    let isWrong = false;
    try {
      isWrong = !(await isRight());
    } finally {
      if (!isWrong) forget();
    }
    return !isWrong;
  }

  /** The account has logged in from there, or was made there. */
  remember(uid: number, address: string): void {
    if (!address) return;
    this.database.run`
      INSERT INTO homes VALUES (${uid}, ${address}, ${Math.floor(this.clock.now())})
      ON CONFLICT DO UPDATE SET time = excluded.time`;
    this.database.run`
      DELETE FROM homes WHERE uid = ${uid} AND address NOT IN (
        SELECT address FROM homes WHERE uid = ${uid} ORDER BY time DESC LIMIT ${HOMES})`;
  }

  /** Somebody wants a new account. What it gives back is for one that couldn't be had. */
  countNewcomer(address: string): () => void {
    if (!address) return () => {};
    if (this.#newcomers.of(address) >= NEWCOMERS.most) throw new Refusal("注册过于频繁，请稍后再试");
    return this.#newcomers.add(address);
  }

  #knows(uid: number, address: string): boolean {
    if (!address) return true;
    return this.database.get`SELECT uid FROM homes WHERE uid = ${uid} AND address = ${address}` !== undefined;
  }
}
