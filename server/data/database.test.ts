/*
 * Checks that what Database has confirmed is kept whole, on three kinds of storage. The first
 * tests use tables in memory and a small table of purses. Those for a folder damage, copy or lock
 * real files, so each starts in a new temporary folder. The last one runs two game servers against
 * one libSQL server in a worker thread. Where a test needs players, startServer puts accounts into
 * the tables.
 */
import { spawn } from "node:child_process";
import { once } from "node:events";
import {
  copyFileSync,
  cpSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  truncateSync,
  writeFileSync,
} from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { Worker } from "node:worker_threads";
import { afterEach, beforeEach, describe, expect, it } from "vitest";
import { startServer } from "../testing/server";
import { Database, type Value } from "./database";
import { openDatabase } from "./open-database";

type Town = ReturnType<typeof startServer>;

const PURSES = [
  "CREATE TABLE purses (name TEXT PRIMARY KEY, gold INTEGER NOT NULL CHECK (gold >= 0)) STRICT",
];

describe("a database", () => {
  const gold = (database: Database) =>
    database.all<{ gold: number }>`SELECT gold FROM purses ORDER BY name`.map((purse) => purse.gold);

  it("keeps all of a transaction or nothing, and tells when it is kept", () => {
    const database = new Database();
    database.migrate("purses", PURSES);
    for (const name of ["ann", "bob"]) database.run`INSERT INTO purses VALUES (${name}, ${10})`;
    const told: string[] = [];
    // The callback is registered before bob pays, yet must report his purse after it. The inner
    // transaction sends no BEGIN of its own, so a failure in it undoes ann's gain as well.
    const pay = (amount: number) =>
      database.transaction(() => {
        database.run`UPDATE purses SET gold = gold + ${amount} WHERE name = ${"ann"}`;
        database.whenKept(() => told.push(`${amount}: ${gold(database)}`));
        database.transaction(
          () => database.run`UPDATE purses SET gold = gold - ${amount} WHERE name = ${"bob"}`,
        );
        expect(told).toEqual([]);
      });
    // Ann would have 21 and bob -1, which the CHECK refuses; the rollback takes ann back to 10.
    expect(() => pay(11)).toThrow("CHECK constraint failed");
    expect(gold(database)).toEqual([10, 10]);
    pay(4);
    // One entry only: the callback of the failed payment was dropped with its transaction.
    expect(told).toEqual(["4: 14,6"]);
  });

  it("takes texts as they are, and nothing that it can't keep", () => {
    const database = new Database();
    const quote = "'); DROP TABLE parts; --";
    expect(database.get`SELECT ${quote} AS same, ${null} AS none`).toEqual({ same: quote, none: null });
    // The cast gets these past the compiler; #use must throw before libSQL sees them.
    for (const value of [true, undefined, Number.NaN, {}, "a\0b"])
      expect(() => database.run`SELECT ${value as Value}`).toThrow(TypeError);
  });

  it("grows step by step, and never back", () => {
    const database = new Database();
    database.migrate("purses", PURSES);
    database.run`INSERT INTO purses VALUES ('ann', 10)`;
    const newer = [...PURSES, "ALTER TABLE purses ADD COLUMN card INTEGER NOT NULL DEFAULT 5"];
    // The first pass finds version 1 and runs the second step alone; the next finds 2 and runs
    // none. Adding the column again would throw.
    for (let start = 0; start < 2; start++) database.migrate("purses", newer);
    expect(database.all`SELECT * FROM purses`).toEqual([{ name: "ann", gold: 10, card: 5 }]);
    expect(() => database.migrate("purses", PURSES)).toThrow("newer version");
  });
});

describe("a data folder", () => {
  let folder: string;
  beforeEach(() => {
    folder = mkdtempSync(join(tmpdir(), "server-"));
  });
  afterEach(() => rmSync(folder, { recursive: true }));

  it("belongs to one server at a time, and to its user alone", () => {
    const first = openDatabase(folder);
    expect(() => openDatabase(folder)).toThrow(`in ${folder}: another server is running there`);
    expect(statSync(join(folder, "game.db")).mode & 0o077).toBe(0);
    first.close();
    openDatabase(folder).close();
  });

  // With pages of 4096 bytes, 9000 bytes end inside the third page, and the fill overwrites
  // exactly that page, bytes 8192 to 12287.
  it.each<[string, (path: string) => void]>([
    ["is something else", (path) => writeFileSync(path, '[{"account":"ann","password":"hash"}]')],
    ["has lost its end", (path) => truncateSync(path, 9000)],
    [
      "has a page that can't be read",
      (path) => writeFileSync(path, readFileSync(path).fill("hash", 2 * 4096, 3 * 4096)),
    ],
  ])("is refused in one line when its file %s", async (_, damage) => {
    const database = openDatabase(folder);
    await startServer({ database }).players("ann");
    // Closing moves the journal into game.db and gives up the lock, so the next opening fails for
    // the damage alone.
    database.close();
    damage(join(folder, "game.db"));
    expect(() => openDatabase(folder)).toThrow(
      /^The server can't keep its data in \S+: game\.db is damaged\. [^\n]+$/,
    );
  });

  it.each([
    ["players have come since", "bob"],
    ["little has happened since", ""],
  ])("takes a copy once all that a crash has left is gone, and not before: %s", async (_, newcomer) => {
    const [copy, crashed] = [join(folder, "copy.db"), join(folder, "crashed")];
    const database = openDatabase(join(folder, "data"));
    const town = startServer({ database });
    await town.players("ann");
    database.run`VACUUM INTO ${copy}`;
    const play = (rounds: number) =>
      database.run`
        WITH RECURSIVE rounds (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM rounds WHERE n < ${rounds})
        INSERT INTO ledger (uid, time, reason, gold, card) SELECT uid, n, 'gold game 0', 1, 0 FROM accounts, rounds`;
    play(10_000);
    // What is older is in game.db by now.
    database.all`PRAGMA wal_checkpoint(TRUNCATE)`;
    // This change stays in the journal. A newcomer alters tables that CHECK reads; play(1) adds
    // one row to the ledger, which CHECK leaves out, so there it is up to the checkpoint in
    // openFile to notice the foreign journal.
    if (newcomer) await town.players(newcomer);
    else play(1);
    // Copied while the database is open, as a crash would leave it: close() would empty the
    // journal first.
    cpSync(join(folder, "data"), crashed, { recursive: true });
    database.close();

    copyFileSync(copy, join(crashed, "game.db"));
    expect(() => openDatabase(crashed)).toThrow("Move all files away");
    renameSync(crashed, join(folder, "damaged"));
    mkdirSync(crashed);
    copyFileSync(copy, join(crashed, "game.db"));
    const again = openDatabase(crashed);
    expect(again.all`SELECT account FROM accounts`).toEqual([{ account: "ann" }]);
    again.close();
  });

  it("is refused when it can't be written", () => {
    writeFileSync(join(folder, "file"), "");
    expect(() => openDatabase(join(folder, "file"))).toThrow(`in ${folder}/file: E`);
    expect(() => openDatabase(join(folder, "file/data"))).toThrow(`in ${folder}/file/data: ENOTDIR`);
  });

  it("has all that was confirmed after its server was killed at work, and no half of a round", async () => {
    const program = join(import.meta.dirname, "../testing/busy-server.mjs");
    const busy = spawn(process.execPath, [program, folder], { stdio: ["ignore", "pipe", "inherit"] });
    let said = "";
    for await (const text of busy.stdout) {
      said += text;
      // Goes on reading after the kill, since lines already in the pipe count as confirmed too. 50
      // pieces mean 49 whole lines.
      if (busy.killed || said.split("\n").length < 50) continue;
      expect(() => openDatabase(folder)).toThrow("another server is running there");
      busy.kill("SIGKILL");
    }

    // The piece after the last newline is empty or cut off, so the last whole line is the second
    // from the end: "1\n2\n" gives "2".
    const rounds = Number(said.split("\n").at(-2));
    const database = openDatabase(folder);
    const { players, gold, won, lost } = database.get<Record<string, number>>`
      SELECT count(*) AS players, sum(gold) AS gold, sum(win) AS won, sum(lose) AS lost FROM accounts`!;
    expect(players).toBeGreaterThanOrEqual(3 * rounds);
    expect(won).toBeGreaterThanOrEqual(rounds);
    // Gold only changes hands, so the sum stays at 30,000 a player, and each win goes with two
    // losses. Half a round would break this.
    expect([gold, lost]).toEqual([players! * 30_000, 2 * won!]);
    database.close();
  });
});

describe("a libSQL server", () => {
  it("serves several game servers as a folder serves one", async () => {
    // Statements block this thread until the answer comes, so the libSQL server needs a thread of
    // its own.
    const worker = new Worker(join(import.meta.dirname, "../testing/libsql-server.mjs"));
    const [address] = await once(worker, "message");
    const [here, there] = [1, 2].map(() => startServer({ database: openDatabase(address) })) as [Town, Town];
    await here.players("ann", "bob");
    await there.players("cat");
    expect(await there.guest("ann").logIn()).toMatchObject({ room_id: 0 });

    const database = openDatabase(address);
    const change = () => {
      database.run`UPDATE accounts SET gold = 0`;
      throw new Error("oops");
    };
    expect(() => database.transaction(change)).toThrow("oops");
    // The update had reached every row before the throw. Three uids in a row also show that the
    // two servers gave none out twice.
    expect(database.all`SELECT uid, gold FROM accounts`).toEqual(
      [100_001, 100_002, 100_003].map((uid) => ({ uid, gold: 30_000 })),
    );
    await worker.terminate();
    expect(() => openDatabase(address, "key")).toThrow(`on ${new URL(address).host}: `);
  });
});
