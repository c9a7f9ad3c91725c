import { randomUUID } from "node:crypto";
import type { Clock, Timer } from "#engine/core/clock";
import type { Database } from "./database";

const TABLES = [
  `CREATE TABLE stakes (
    uid INTEGER PRIMARY KEY REFERENCES accounts,
    server TEXT NOT NULL,
    until INTEGER NOT NULL
  ) STRICT`,
];

/** Whoever plays at a server that has said nothing for so long plays no more. */
const LEASE_SECONDS = 60;

/**
 * Whose gold is at stake: who plays a round for gold at this moment, on whichever server. That stands in the database and
 * has an end, because a server may be killed in the middle of a round. Until then the server says again and again that
 * the round goes on.
 */
export class Stakes {
  readonly #server = randomUUID();
  #held = new Set<number>();
  #renewal: Timer | null = null;

  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    database.migrate("stakes", TABLES);
    // The rounds of whoever used this database alone before have ended with that server.
    if (!database.isShared) database.run`DELETE FROM stakes`;
  }

  /** Takes the player's gold for a round here, unless it is at stake elsewhere. */
  take(uid: number): boolean {
    const { now } = this;
    const taken = this.database.get`
      INSERT INTO stakes VALUES (${uid}, ${this.#server}, ${now + LEASE_SECONDS})
      ON CONFLICT DO UPDATE SET server = excluded.server, until = excluded.until
      WHERE server = excluded.server OR until <= ${now} RETURNING uid`;
    if (!taken) return false;
    this.database.whenKept(() => this.#held.add(uid));
    this.#renewal ??= this.clock.every((LEASE_SECONDS / 3) * 1000, () => this.#renew());
    return true;
  }

  /** The players' round is over. */
  release(uids: readonly number[]): void {
    for (const uid of uids.filter((one) => this.#held.has(one))) {
      this.database.run`DELETE FROM stakes WHERE uid = ${uid} AND server = ${this.#server}`;
      this.database.whenKept(() => this.#held.delete(uid));
    }
  }

  has(uid: number): boolean {
    return this.database.get`SELECT uid FROM stakes WHERE uid = ${uid} AND until > ${this.now}` !== undefined;
  }

  get now(): number {
    return Math.floor(this.clock.now() / 1000);
  }

  #renew(): void {
    if (this.#held.size)
      this.database.run`UPDATE stakes SET until = ${this.now + LEASE_SECONDS} WHERE server = ${this.#server}`;
    else {
      this.#renewal?.stop();
      this.#renewal = null;
    }
  }
}
