import { mkdirSync, readFileSync } from "node:fs";
import { open, rename, rm } from "node:fs/promises";
import { dirname, join } from "node:path";

/** Where the server keeps what must outlive it: texts under names like "accounts.json" or "games/12.json". */
export interface Files {
  /** The text, or null when there is none. */
  read(name: string): string | null;
  /**
   * Replaces the text. Whoever reads finds the old one or the new one, never half of it. `make` is called when the
   * file's turn comes, so many changes at once are written once. Completes when they are on the disk.
   */
  write(name: string, make: () => string): Promise<void>;
  remove(name: string): Promise<void>;
  /** Completes when nothing is being written. */
  settled(): Promise<void>;
}

/** Files in a folder, which is made when it's missing. Only the server's own user may read them. */
export function diskFiles(folder: string): Files {
  /** Of each file, the write that has not begun yet, and the last one that has not ended yet. */
  const waiting = new Map<string, { make: () => string; written: Promise<void> }>();
  const unfinished = new Map<string, Promise<void>>();

  async function begin(name: string): Promise<void> {
    await unfinished.get(name)?.catch(() => {});
    const { make } = waiting.get(name)!;
    waiting.delete(name);
    await replace(join(folder, name), make());
  }

  return {
    read(name) {
      try {
        return readFileSync(join(folder, name), "utf8");
      } catch (error) {
        if ((error as NodeJS.ErrnoException).code === "ENOENT") return null;
        throw error;
      }
    },
    write(name, make) {
      const next = waiting.get(name);
      if (next) {
        next.make = make;
        return next.written;
      }
      const written = begin(name);
      const ended = () => unfinished.get(name) === written && unfinished.delete(name);
      written.then(ended, ended);
      waiting.set(name, { make, written });
      unfinished.set(name, written);
      return written;
    },
    remove: (name) => rm(join(folder, name), { force: true }),
    async settled() {
      while (unfinished.size) await Promise.allSettled(unfinished.values());
    },
  };
}

async function replace(path: string, content: string): Promise<void> {
  const draft = `${path}.new`;
  mkdirSync(dirname(path), { recursive: true });
  const file = await open(draft, "w", 0o600);
  try {
    await file.writeFile(content);
    await file.sync();
  } finally {
    await file.close();
  }
  await rename(draft, path);
}

/** Files that live as long as the process: for tests, and for a game without a disk. */
export function memoryFiles(): Files {
  const texts = new Map<string, string>();
  return {
    read: (name) => texts.get(name) ?? null,
    write: async (name, make) => void texts.set(name, make()),
    remove: async (name) => void texts.delete(name),
    settled: async () => {},
  };
}
