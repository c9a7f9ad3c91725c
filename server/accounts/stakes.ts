import { randomUUID } from "node:crypto";
import type { Clock, Timer } from "#engine/core/clock";
import type { Database } from "../data/database";
import { tryTo } from "../log";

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
    if (!database.isShared) database.run`UPDATE stakes SET until = 0`;
  }

  /** The player's gold is at stake here from now on. */
  take(uid: number): void {
    this.database.run`
      INSERT INTO stakes VALUES (${uid}, ${this.#server}, ${this.now + LEASE_SECONDS})
      ON CONFLICT DO UPDATE SET server = excluded.server, until = excluded.until`;
    this.database.whenKept(() => this.#held.add(uid));
    this.#renewal ??= this.clock.every((LEASE_SECONDS / 3) * 1000, () => this.#renew());
  }

  /** The players' round is over. */
  release(uids: readonly number[]): void {
    for (const uid of uids.filter((one) => this.#held.has(one))) {
      this.database.run`DELETE FROM stakes WHERE uid = ${uid} AND server = ${this.#server}`;
      this.database.whenKept(() => this.#held.delete(uid));
    }
  }

  /** The players' round ends without a result. Time does it where this fails. */
  breakOff(uids: readonly number[]): void {
    tryTo("free gold that is at stake", () => this.database.transaction(() => this.release(uids)));
    for (const uid of uids) this.#held.delete(uid);
  }

  /** This server ends, and all rounds with it. */
  close(): void {
    if (this.#held.size)
      tryTo("free gold that is at stake", () => {
        this.database.run`UPDATE stakes SET until = 0 WHERE server = ${this.#server}`;
      });
    this.#held.clear();
  }

  /** Whether the player's round has ended with its server. Tells it once. */
  wasCutOff(uid: number): boolean {
    const row = this.database.get`SELECT uid FROM stakes WHERE uid = ${uid} AND until <= ${this.now}`;
    if (row) tryTo("forget a round", () => this.database.run`DELETE FROM stakes WHERE uid = ${uid}`);
    return row !== undefined;
  }

  has(uid: number): boolean {
    return this.#where(uid) !== undefined;
  }

  isElsewhere(uid: number): boolean {
    return (this.#where(uid) ?? this.#server) !== this.#server;
  }

  #where(uid: number): string | undefined {
    return this.database.get<{ server: string }>`
      SELECT server FROM stakes WHERE uid = ${uid} AND until > ${this.now}`?.server;
  }

  get now(): number {
    return Math.floor(this.clock.now() / 1000);
  }

  #renew(): void {
    if (!this.#held.size) {
      this.#renewal?.stop();
      this.#renewal = null;
      return;
    }
    const until = this.now + LEASE_SECONDS;
    this.database.run`
      UPDATE stakes SET until = ${until}
      WHERE server = ${this.#server} AND uid IN (SELECT value FROM json_each(${JSON.stringify([...this.#held])}))`;
  }
}
