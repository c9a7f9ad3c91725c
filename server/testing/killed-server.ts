import { cpSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { VirtualClock } from "#engine/core/virtual-clock";
import type { Database, Value } from "../data/database";
import { openDatabase } from "../data/open-database";
import { startServer } from "./server";

type Options = Omit<NonNullable<Parameters<typeof startServer>[0]>, "database" | "clock">;

/**
 * A server that can be killed in the middle of a request. What its files hold at that moment is all that the next one
 * has; of what it does afterwards nothing is kept, and nobody hears of it.
 */
export class KilledServer {
  readonly #root = mkdtempSync(join(tmpdir(), "server-"));
  /** how many have been killed */
  deaths = 0;
  /** the changes until it is killed */
  #left = Infinity;
  #clock = new VirtualClock();
  database!: Database;
  town!: ReturnType<typeof startServer>;
  /** another server on the same tables, which dies with it */
  other!: ReturnType<typeof startServer>;

  constructor(private readonly options: Options) {
    this.#open();
  }

  get isDead(): boolean {
    return this.#left < 0;
  }

  /** Kills it when it is about to write the next change after so many. */
  killAfter(changes: number): void {
    this.#left = changes;
  }

  /** Starts it again after so much time, killed before if it wasn't yet. */
  restart(ms: number): void {
    if (!this.isDead) this.#kill();
    this.database.close();
    this.#left = Infinity;
    this.#clock = new VirtualClock(this.#clock.now() + ms);
    this.#open();
  }

  remove(): void {
    this.database.close();
    rmSync(this.#root, { recursive: true });
  }

  get #folder(): string {
    return join(this.#root, `${this.deaths}`);
  }

  #open(): void {
    const database = openDatabase(this.#folder);
    for (const name of ["run", "all"] as const) {
      const run = database[name].bind(database) as (...statement: Parameters<Database["all"]>) => never;
      database[name] = (text: TemplateStringsArray, ...values: Value[]) => {
        if (/^\s*(INSERT|UPDATE|DELETE)/.test(text[0]!) && this.#left-- === 0) this.#kill();
        if (this.isDead) throw new Error("The server has been killed");
        return run(text, ...values);
      };
    }
    this.database = database;
    const start = (name: string) => startServer({ ...this.options, database, clock: this.#clock, name });
    this.town = start("");
    this.other = start("other");
  }

  #kill(): void {
    const before = this.#folder;
    this.#left = -1;
    this.deaths++;
    cpSync(before, this.#folder, { recursive: true });
    for (const { server } of [this.town, this.other]) server.close();
  }
}
