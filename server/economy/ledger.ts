import type { Clock } from "#engine/core/clock";
import { EffectiveMode } from "#protocol/const";
import type { Database } from "../data/database";

/** A prop that comes or goes: for so many days, in so many pieces, or 1 for one that lasts. */
export interface Goods {
  prop: number;
  mode: EffectiveMode;
  count: number;
}

/** What one entry changes. What is paid is negative. */
export interface Change {
  gold?: number;
  /** diamonds */
  card?: number;
  goods?: Goods;
}

/** A prop that somebody has; times are in seconds since 1970. */
export interface Owned extends Goods {
  /** 0 for what has no end */
  until: number;
  since: number;
}

const TABLES = [
  `CREATE TABLE ledger (
    id INTEGER PRIMARY KEY,
    uid INTEGER NOT NULL REFERENCES accounts,
    time INTEGER NOT NULL,
    reason TEXT NOT NULL,
    once TEXT,
    gold INTEGER NOT NULL,
    card INTEGER NOT NULL,
    prop INTEGER,
    mode INTEGER,
    count INTEGER,
    UNIQUE (uid, once)
  ) STRICT;
  INSERT INTO ledger (uid, time, reason, gold, card) SELECT uid, created, 'brought forward', gold, card FROM accounts;

  CREATE TABLE goods (
    uid INTEGER NOT NULL REFERENCES accounts,
    prop INTEGER NOT NULL,
    mode INTEGER NOT NULL,
    count INTEGER NOT NULL CHECK (count >= 0),
    until INTEGER NOT NULL,
    since INTEGER NOT NULL,
    PRIMARY KEY (uid, prop, mode)
  ) STRICT`,
];

export const DAY = 86_400;
/** The client's records have no room for more. */
export const MOST = 2 ** 31 - 1;

/**
 * Why everybody has what they have: one entry for every change. Entries are added by `Accounts.book` and never changed,
 * so their sum is what a player has.
 */
export class Ledger {
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
  ) {
    database.migrate("ledger", TABLES);
  }

  /** Seconds since 1970. */
  get now(): number {
    return Math.floor(this.clock.now() / 1000);
  }

  /** Writes an entry, unless it would leave the player with less than nothing. Whoever calls it changes the balance. */
  enter(uid: number, { gold = 0, card = 0, goods }: Change, reason: string, once: string | null): boolean {
    const { prop = null, mode = null, count = null } = goods ?? {};
    const entry = this.database.get`
      INSERT INTO ledger (uid, time, reason, once, gold, card, prop, mode, count)
      SELECT uid, ${this.now}, ${reason}, ${once}, min(gold + ${gold}, ${MOST}) - gold,
        min(card + ${card}, ${MOST}) - card, ${prop}, ${mode}, ${count}
      FROM accounts WHERE uid = ${uid} AND gold + ${gold} >= 0 AND card + ${card} >= 0 RETURNING id`;
    if (entry && goods) this.#hand(uid, goods);
    return entry !== undefined;
  }

  /** Whether something that counts once has been booked. */
  has(uid: number, once: string): boolean {
    return this.reasonFor(uid, once) !== undefined;
  }

  /** Why it was. */
  reasonFor(uid: number, once: string): string | undefined {
    return this.database.get<{ reason: string }>`
      SELECT reason FROM ledger WHERE uid = ${uid} AND once = ${once}`?.reason;
  }

  /** How many such things there are whose names begin alike, with words that end in a space. */
  count(uid: number, start: `${string} `): number {
    // The sign after a space: whatever follows the words comes before it.
    const end = `${start.trimEnd()}!`;
    const row = this.database.get<{ count: number }>`
      SELECT count(*) AS count FROM ledger WHERE uid = ${uid} AND once >= ${start} AND once < ${end}`;
    return row!.count;
  }

  /** How often the player got something for this reason since then. What comes in several entries is counted once. */
  times(uid: number, reason: string, since: number): number {
    const row = this.database.get<{ count: number }>`
      SELECT count(*) AS count FROM ledger
      WHERE uid = ${uid} AND reason = ${reason} AND time >= ${since} AND once IS NOT NULL`;
    return row!.count;
  }

  /** The player's last game for gold. Games have no name in `once`, and by that the index finds them. */
  lastGame(uid: number): { id: number; gold: number; time: number } | undefined {
    return this.database.get`
      SELECT id, gold, time FROM ledger
      WHERE uid = ${uid} AND once IS NULL AND reason LIKE 'gold game %' ORDER BY id DESC LIMIT 1`;
  }

  /** What the player has at this moment, also in the middle of a transaction. */
  purse(uid: number): { gold: number; card: number } {
    return this.database.get<{ gold: number; card: number }>`
      SELECT gold, card FROM accounts WHERE uid = ${uid}`!;
  }

  /** The gold that the player has won in such games, or at least `enough`: each win brings one or more. */
  goldFor(uid: number, game: string, enough: number): number {
    const row = this.database.get<{ gold: number }>`
      SELECT coalesce(sum(gold), 0) AS gold FROM (
        SELECT gold FROM ledger
        WHERE uid = ${uid} AND once IS NULL AND reason = ${game} AND gold > 0 LIMIT ${enough})`;
    return row!.gold;
  }

  /** All that the player has ever had, what has run out included. */
  goodsOf(uid: number): Owned[] {
    return this.database.all`SELECT * FROM goods WHERE uid = ${uid} ORDER BY prop, mode`;
  }

  /** What the player has of a prop now, in one way or another. */
  holds(uid: number, prop: number): boolean {
    return this.goodsOf(uid).some((one) => one.prop === prop && this.isValid(one));
  }

  isValid({ mode, count, until }: Owned): boolean {
    return mode === EffectiveMode.eDay ? until > this.now : count > 0;
  }

  /** More days begin when those before have ended. Nobody can use up what they don't have. */
  #hand(uid: number, { prop, mode, count }: Goods): void {
    const { now } = this;
    if (count < 0) {
      this.database.run`
        UPDATE goods SET count = count + ${count} WHERE uid = ${uid} AND prop = ${prop} AND mode = ${mode}`;
      return;
    }
    const seconds = mode === EffectiveMode.eDay ? count * DAY : 0;
    this.database.run`
      INSERT INTO goods VALUES (${uid}, ${prop}, ${mode}, ${count}, ${seconds && now + seconds}, ${now})
      ON CONFLICT DO UPDATE SET count = count + ${count}, until = max(until, ${seconds && now}) + ${seconds}`;
  }
}
