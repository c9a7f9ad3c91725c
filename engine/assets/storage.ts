import { reportError } from "../core/log";

/** The device's key/value storage, as texts. */
export interface KeyValueStore {
  /** Null when nothing was stored there. */
  get(key: string): string | null;
  set(key: string, value: string): void;
  remove(key: string): void;
}

/** Keeps its entries only as long as the program runs: for tests, and for devices that allow no storage. */
export class MemoryStore implements KeyValueStore {
  #entries = new Map<string, string>();

  get(key: string): string | null {
    return this.#entries.get(key) ?? null;
  }

  set(key: string, value: string): void {
    this.#entries.set(key, value);
  }

  remove(key: string): void {
    this.#entries.delete(key);
  }
}

let store: KeyValueStore = new MemoryStore();

/** The storage of the program. A device that refuses (full, private mode) costs the entry, never the game. */
export const storage: KeyValueStore & { use(other: KeyValueStore): void } = {
  get: (key) => attempt(() => store.get(key)) ?? null,
  set: (key, value) => void attempt(() => store.set(key, value)),
  remove: (key) => void attempt(() => store.remove(key)),
  /** Chooses where entries go, before the first is read. */
  use: (other) => {
    store = other;
  },
};

function attempt<T>(access: () => T): T | undefined {
  try {
    return access();
  } catch (error) {
    reportError("The device's storage refused", error);
    return undefined;
  }
}
