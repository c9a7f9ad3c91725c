import { createHash, randomBytes } from "node:crypto";
import type { Clock } from "#engine/core/clock";
import type { Database } from "../data/database";

const TABLES = [
  `CREATE TABLE devices (
    secret TEXT PRIMARY KEY,
    uid INTEGER NOT NULL REFERENCES accounts,
    used INTEGER NOT NULL
  ) STRICT;
  CREATE INDEX devicesOf ON devices (uid, used)`,
];

/** So long after its last use a device's secret ends. */
export const DEVICE_SECONDS = 30 * 86_400;
/** So many devices of an account are known: the last ones. One that can't keep its secret is a new one at each login. */
const MOST = 100;
/** Nobody types such a password. */
const SECRET = /^device-[\w-]{22}$/;

/**
 * Each device on which somebody has logged in has a secret of its own, by which it logs in from then on. Nobody can guess
 * it, so it needs neither a costly hash nor a limit: thousands get back in within seconds, and wherever they are, whatever
 * strangers do to the account.
 */
export class Devices {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    database.migrate("devices", TABLES);
  }

  /** Whether this is the secret of a device, though maybe not of this account or not any more. */
  isSecret(password: string): boolean {
    return SECRET.test(password);
  }

  knows(uid: number, secret: string): boolean {
    return (
      this.isSecret(secret) &&
      this.database.get`
        SELECT uid FROM devices WHERE secret = ${hashOf(secret)} AND uid = ${uid} AND used > ${this.#oldest}` !==
        undefined
    );
  }

  /** The device logs in. A new one gets its secret. */
  welcome(uid: number, secret = `device-${randomBytes(16).toString("base64url")}`): string {
    this.database.run`
      INSERT INTO devices VALUES (${hashOf(secret)}, ${uid}, ${this.#now})
      ON CONFLICT DO UPDATE SET used = excluded.used`;
    this.database.run`
      DELETE FROM devices WHERE uid = ${uid} AND (used <= ${this.#oldest} OR secret NOT IN (
        SELECT secret FROM devices WHERE uid = ${uid} ORDER BY used DESC LIMIT ${MOST}))`;
    return secret;
  }

  get #now(): number {
    return Math.floor(this.clock.now() / 1000);
  }

  get #oldest(): number {
    return this.#now - DEVICE_SECONDS;
  }
}

const hashOf = (secret: string): string => createHash("sha256").update(secret).digest("hex");
