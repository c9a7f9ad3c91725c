/*
 * Times keepRound against a database on disk in a temporary folder, with one finished round of 300
 * messages. Database, keeper, round and room are built once, outside the timed function, so their
 * cost stays out of the result.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, bench } from "vitest";
import { SystemClock } from "#engine/core/clock";
import { Accounts } from "./accounts";
import { Keeper } from "./keeper";
import { openDatabase } from "./open-database";
import { Records } from "./records";
import type { Room } from "./room";
import { readable } from "./testing/server";

const folder = mkdtempSync(join(tmpdir(), "bench-"));
const database = openDatabase(folder);
const clock = new SystemClock();
const accounts = new Accounts(database, readable, clock);
const keeper = new Keeper(database, clock, accounts, new Records(database, clock, accounts), "");
afterAll(() => {
  // Closed before the folder goes, since some systems refuse to delete a file that is still open.
  database.close();
  rmSync(folder, { recursive: true });
});

/** As much as a long round of mahjong says. */
const messages = Array.from({ length: 300 }, (_, i) =>
  JSON.stringify({ cmd: `${i % 9}`, id: i % 4, cards: Array.from({ length: 13 }, (_, k) => (i * k) % 34) }),
);
const round = { time: 0, points: [1, -1], start: '{"roomInfo":{}}', messages };
const match = { id: 123_456, game: { mainType: 1 }, options: { subType: 1, rounds: 8, params: {} } };
/**
 * The cast where this is used hides from the compiler what a Room has beyond these fields: if
 * keepRound comes to read another one, it gets undefined here.
 */
const room = { ...match, ...{ level: null, created: 0, record: null, kept: {}, chairs: [] } };

// The whole server waits for the disk meanwhile. At 3000 tables some thirty rounds end in a second.
bench("the end of a round, on the disk (at most 5 ms)", () => {
  const end = { round, gains: [], kept: "x".repeat(5000), matchIsOver: false };
  keeper.keepRound(room as unknown as Room, end);
});
