import Libsql from "libsql";

/** Why nothing can be kept, in one line for whoever runs the server. */
export class NoDatabase extends Error {
  override name = "NoDatabase";
}

/** What a statement takes and gives. */
export type Value = string | number | Uint8Array | null;

/** How to reach the tables. */
export interface Source {
  connect(): Libsql.Database;
  /**
   * They are on a libSQL server. There everything happens in transactions, by statements that were prepared inside: an
   * older one would end the transaction, and outside of one the server soon forgets the connection.
   */
  isRemote?: boolean;
  /** Before the connection is closed. */
  leave?(connection: Libsql.Database): void;
}

/** Tables that live as long as the process: for tests. */
const memory: Source = { connect: () => new Libsql(":memory:") };

/**
 * Where the server keeps what must outlive it. Statements are written as template texts; what stands in `${}` is handed
 * over as a value and never becomes a part of the statement:
 *
 *     database.get<Account>`SELECT * FROM accounts WHERE uid = ${uid}`
 *
 * A statement is on the disk when the call returns, or when the transaction around it does.
 */
export class Database {
  #connection: Libsql.Database;
  #statements = new Map<TemplateStringsArray, Libsql.Statement<[readonly Value[]]>>();
  /** What waits for the end of the running transaction; null outside of one. */
  #waiting: (() => void)[] | null = null;

  constructor(private readonly source = memory) {
    this.#connection = source.connect();
    this.run`CREATE TABLE IF NOT EXISTS parts (name TEXT PRIMARY KEY, version INTEGER NOT NULL) STRICT`;
  }

  /** Other servers may use it at the same time. */
  get isShared(): boolean {
    return this.source.isRemote === true;
  }

  run(text: TemplateStringsArray, ...values: Value[]): void {
    this.#use(text, values, (statement) => statement.run(values));
  }

  /** Every row, for statements that read and for those with RETURNING. */
  all<Row>(text: TemplateStringsArray, ...values: Value[]): Row[] {
    return this.#use(text, values, (statement) => statement.all(values) as Row[]);
  }

  /** The first row. */
  get<Row>(text: TemplateStringsArray, ...values: Value[]): Row | undefined {
    return this.all<Row>(text, ...values)[0];
  }

  /**
   * Runs changes that belong together: all of them are kept, or none if one fails. A transaction inside another is a part
   * of it.
   */
  transaction<T>(run: () => T): T {
    if (this.#waiting) return run();
    const waiting: (() => void)[] = [];
    this.#waiting = waiting;
    let result: T;
    try {
      this.#connection.exec("BEGIN IMMEDIATE");
      result = run();
      this.#connection.exec("COMMIT");
    } catch (error) {
      this.#undo();
      throw error;
    } finally {
      this.#waiting = null;
      if (this.source.isRemote) this.#statements.clear();
    }
    for (const then of waiting) then();
    return result;
  }

  /** Runs `then` once nothing can undo any more what has been written so far. */
  whenKept(then: () => void): void {
    if (this.#waiting) this.#waiting.push(then);
    else then();
  }

  /**
   * Brings the tables of one part of the server to their present shape. A database goes through every step once in its
   * life: never change one that players' data have been through, add another.
   */
  migrate(part: string, steps: readonly string[]): void {
    this.transaction(() => {
      const done =
        this.get<{ version: number }>`SELECT version FROM parts WHERE name = ${part}`?.version ?? 0;
      if (done > steps.length) throw new NoDatabase(`The ${part} were kept by a newer version of the server`);
      for (const step of steps.slice(done)) this.#connection.exec(step);
      this.run`INSERT INTO parts VALUES (${part}, ${steps.length})
        ON CONFLICT DO UPDATE SET version = excluded.version`;
    });
  }

  close(): void {
    this.source.leave?.(this.#connection);
    this.#connection.close();
  }

  #use<T>(
    text: TemplateStringsArray,
    values: readonly Value[],
    run: (statement: Libsql.Statement<[readonly Value[]]>) => T,
  ): T {
    if (!values.every(isValue))
      throw new TypeError(`No values for a database: ${values.map((one) => typeof one)}`);
    if (this.source.isRemote && !this.#waiting) return this.transaction(() => this.#use(text, values, run));
    let statement = this.#statements.get(text);
    if (!statement) {
      statement = this.#connection.prepare<[readonly Value[]]>(text.join("?"));
      this.#statements.set(text, statement);
    }
    return run(statement);
  }

  #undo(): void {
    try {
      this.#connection.exec("ROLLBACK");
    } catch {
      // It has undone everything by itself, or is out of reach.
      if (this.source.isRemote) this.#connection = this.source.connect();
    }
  }
}

/** libSQL ends the whole process for a boolean, and cuts texts at a zero. */
const isValue = (value: unknown): boolean =>
  value === null ||
  Number.isFinite(value) ||
  value instanceof Uint8Array ||
  (typeof value === "string" && !value.includes("\0"));
