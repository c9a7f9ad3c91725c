/*
 * Times KeptRooms.keepRound against a database in a fresh temporary folder, writing the same round
 * of 300 messages for the same room again and again. All objects are built once as the module
 * loads, and the database is closed before its folder is deleted.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, bench } from "vitest";
import { SystemClock } from "#engine/core/clock";
import { Accounts } from "../accounts/accounts";
import { openDatabase } from "../data/open-database";
import { Records } from "../data/records";
import { readable } from "../testing/server";
import { KeptRooms } from "./kept-rooms";
import type { Room } from "./room";

const folder = mkdtempSync(join(tmpdir(), "bench-"));
const database = openDatabase(folder);
const clock = new SystemClock();
const accounts = new Accounts(database, readable, clock);
const keptRooms = new KeptRooms(database, clock, accounts, new Records(database, clock, accounts), "");
afterAll(() => {
  database.close();
  rmSync(folder, { recursive: true });
});

/** As much as a long round of mahjong says. */
const messages = Array.from({ length: 300 }, (_, i) =>
  JSON.stringify({ cmd: `${i % 9}`, id: i % 4, cards: Array.from({ length: 13 }, (_, k) => (i * k) % 34) }),
);
const round = { time: 0, points: [1, -1], start: '{"roomInfo":{}}', messages };
const match = { id: 123_456, game: { mainType: 1 }, options: { subType: 1, rounds: 8, params: {} } };
const table = { usedUp: [] };
/**
 * A level of null gets keepRound past its early return, so the round and the room's row are both
 * written. The first run inserts that row; later ones meet the same id and update it.
 */
const room = { ...match, table, level: null, created: 0, record: null, kept: {}, chairs: [] };

// The whole server waits for the disk meanwhile. At 3000 tables some thirty rounds end in a second.
bench("the end of a round, on the disk (at most 5 ms)", () => {
  // With matchIsOver false the row is written each time instead of deleted.
  const end = { round, gains: [], kept: "x".repeat(5000), matchIsOver: false };
  keptRooms.keepRound(room as unknown as Room, end);
});
