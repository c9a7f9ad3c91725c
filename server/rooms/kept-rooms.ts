import type { Clock, Timer } from "#engine/core/clock";
import { EffectiveMode } from "#protocol/const";
import type { Accounts, Gain, Profile } from "../accounts/accounts";
import type { Database } from "../data/database";
import type { Records } from "../data/records";
import type { RoomWish } from "../game";
import { logError } from "../log";
import type { RoundLog } from "../table/match-log";
import type { Room } from "./room";

const TABLES = [
  `CREATE TABLE rooms (
    server TEXT NOT NULL,
    id INTEGER NOT NULL,
    time INTEGER NOT NULL,
    seats TEXT NOT NULL,
    match TEXT NOT NULL,
    record INTEGER,
    PRIMARY KEY (server, id)
  ) STRICT`,
];

/** Until what has changed between the rounds is kept, for all rooms together. */
const SOON_MS = 1000;
/** What a server has left behind that never came back. */
const FORGOTTEN_SECONDS = 8 * 86_400;

/** A private room as it is kept. */
export interface KeptRoom {
  id: number;
  mainType: number;
  options: RoomWish;
  created: number;
  /** the owner's number */
  owner: number;
  chairs: (KeptSitter | null)[];
}

export interface KeptSitter {
  uid: number;
  /** A bot has no account. */
  bot: Profile | null;
  ready: boolean;
  auto: boolean;
  isNew?: boolean;
}

/** A {@link KeptRoom} and its match, as JSON texts. */
export interface KeptRow {
  seats: string;
  match: string;
  /** the match's number in the records, once a round has ended */
  record: number | null;
}

/** What the end of a round brings. */
export interface RoundEnd {
  round: RoundLog;
  gains: readonly Gain[];
  /** the match as it goes on */
  kept: string;
  matchIsOver: boolean;
}

/**
 * Keeps private rooms from their opening on, so that a restart of the server costs nobody a match. All that a round has
 * brought is kept in one transaction.
 */
export class KeptRooms {
  /** the numbers of the rooms that are in the table, or soon will be */
  #rooms = new Set<number>();
  #changed = new Map<number, Room>();
  #later: Timer | null = null;

  /** Rooms belong to the server of a name, where several share the database. */
  constructor(
    private readonly database: Database,
    private readonly clock: Clock,
    private readonly accounts: Accounts,
    private readonly records: Records,
    private readonly server: string,
  ) {
    database.migrate("rooms", TABLES);
  }

  /** Who sits in a room, or who is ready, is another than before. */
  changed(room: Room): void {
    if (room.level) return;
    this.#rooms.add(room.id);
    this.#changed.set(room.id, room);
    this.#later ??= this.clock.after(SOON_MS, () => this.keepChanges());
  }

  /** The room is no more. After the last round that is known already. */
  closed(room: Room): void {
    if (!this.#rooms.has(room.id)) return;
    this.#changed.set(room.id, room);
    this.keepChanges();
  }

  keepChanges(): void {
    this.#later?.stop();
    this.#later = null;
    if (!this.#changed.size) return;
    try {
      this.database.transaction(() => {
        for (const room of this.#changed.values()) this.#keep(room, room.table.kept, !room.isOpen);
      });
    } catch (error) {
      logError("Rooms can't be kept", error);
    }
  }

  /** Throws when it can't be kept: the round counts as not played then. */
  keepRound(room: Room, { round, gains, kept, matchIsOver }: RoundEnd): void {
    this.database.transaction(() => {
      this.accounts.endRound(gains, room.level);
      for (const { uid, prop } of room.table.usedUp)
        this.accounts.book(
          uid,
          { goods: { prop, mode: EffectiveMode.eCount, count: -1 } },
          "used at a table",
        );
      if (room.level) return;
      const record = this.records.addRound(room, round);
      this.database.whenKept(() => void (room.record = record));
      this.#keep(room, kept, matchIsOver, record);
    });
  }

  #keep(room: Room, match: string, isOver: boolean, record = room.record): void {
    const { database, server } = this;
    if (isOver) {
      if (record !== null) this.records.finish(record, room);
      database.run`DELETE FROM rooms WHERE server = ${server} AND id = ${room.id}`;
    } else {
      const seats = JSON.stringify(room.kept);
      database.run`
        INSERT INTO rooms VALUES (${server}, ${room.id}, ${this.#now}, ${seats}, ${match}, ${record})
        ON CONFLICT DO UPDATE
        SET time = excluded.time, seats = excluded.seats, match = excluded.match, record = excluded.record`;
    }
    database.whenKept(() => {
      this.#changed.delete(room.id);
      if (isOver) this.#rooms.delete(room.id);
    });
  }

  /** The rooms that were open when this server ended. */
  before(): KeptRow[] {
    const { database, server } = this;
    database.run`DELETE FROM rooms WHERE time < ${this.#now - FORGOTTEN_SECONDS}`;
    return database.all<KeptRow>`SELECT seats, match, record FROM rooms WHERE server = ${server}`;
  }

  get #now(): number {
    return Math.floor(this.clock.now() / 1000);
  }
}
