import { accessSync, constants, existsSync, mkdirSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import Libsql from "libsql";
import { Database, NoDatabase } from "./database";

/** How long a statement waits for another program that looks at the tables, such as a backup. */
const PATIENCE_MS = 2000;
const DAMAGED =
  "game.db is damaged. Move all files away from there; then put a copy back as game.db, or begin anew";
/**
 * Two tables are left out: they grow, and after a year it would take minutes to read them. The journal of another game.db,
 * which was left beside a copy, shows in the indexes of the others.
 */
const CHECK = `
  SELECT integrity_check
  FROM (SELECT name FROM sqlite_schema WHERE type = 'table' UNION SELECT 'sqlite_schema'), pragma_integrity_check(name)
  WHERE name NOT IN ('ledger', 'rounds') AND integrity_check <> 'ok' LIMIT 1`;

/** Opens the tables that lie in a folder, or on a libSQL server at an address such as "http://10.0.0.7:8080". */
export function openDatabase(place: string, token?: string): Database {
  if (/^(libsql|https?):\/\//.test(place)) return openServer(place, token);
  const folder = resolve(place);
  return explained(`in ${folder}`, () => {
    mkdirSync(folder, { recursive: true });
    accessSync(folder, constants.W_OK);
    const unlock = lock(join(folder, "lock"));
    const leave = (connection: Libsql.Database) => {
      // Whoever copies game.db now has everything.
      connection.pragma("wal_checkpoint(TRUNCATE)");
      unlock();
    };
    try {
      return new Database({ connect: () => openFile(join(folder, "game.db")), leave });
    } catch (error) {
      unlock();
      throw error;
    }
  });
}

function openServer(address: string, authToken?: string): Database {
  const connect = () => new Libsql(address, { authToken } as Libsql.Options);
  return explained(`on ${new URL(address).host}`, () => new Database({ connect, isRemote: true }));
}

function openFile(path: string): Libsql.Database {
  makePrivate(path);
  const connection = new Libsql(path, { timeout: PATIENCE_MS });
  // With its journal apart, others can read the file meanwhile. What is confirmed outlives a power cut.
  connection.exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
  if (connection.prepare(CHECK).get()) throw new NoDatabase(DAMAGED);
  try {
    // All that such a journal holds may lie in those two. Here SQLite sees that it belongs to a larger file.
    connection.pragma("wal_checkpoint");
  } catch (error) {
    // A full disk may have room again later.
    if (isDamaged(error)) throw error;
  }
  return connection;
}

/**
 * Keeps a second server away: both would give out the same room numbers and log in the same players. A transaction holds
 * the file; when the process ends, however it does, the system lets go of it.
 */
function lock(path: string): () => void {
  makePrivate(path);
  const holder = new Libsql(path);
  try {
    holder.pragma("journal_mode = MEMORY");
    holder.exec("BEGIN EXCLUSIVE");
  } catch {
    throw new NoDatabase("another server is running there");
  }
  return () => {
    holder.exec("ROLLBACK");
    holder.close();
  };
}

/** Passwords are in there, if only as hashes. An existing file isn't opened: closing it would end SQLite's own locks. */
function makePrivate(path: string): void {
  if (existsSync(path)) accessSync(path, constants.W_OK);
  else writeFileSync(path, "", { mode: 0o600, flag: "wx" });
}

/** Says in one line why nothing can be kept, without anything of what is kept already. */
function explained(where: string, open: () => Database): Database {
  try {
    return open();
  } catch (error) {
    const why = isDamaged(error) ? DAMAGED : (error as Error).message;
    throw new NoDatabase(`The server can't keep its data ${where}: ${why}`);
  }
}

const isDamaged = (error: unknown): boolean =>
  ["SQLITE_NOTADB", "SQLITE_CORRUPT"].includes((error as { code?: string }).code ?? "");
