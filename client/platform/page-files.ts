import { type BundleUpdater, type Clock, wait } from "#engine";

/** Before each further try. */
const PAUSES_MS = [500, 1000, 2000, 4000, 8000];
/** So long without a byte, and the request is lost. */
const SILENCE_MS = 15_000;

/** For each bundle the addresses of its files, and their sizes in bytes. */
type FileList = Readonly<Record<string, Readonly<Record<string, number>>>>;

/** One file, from its first request on. */
interface PageFile {
  readonly address: string;
  readonly size: number;
  bytes: number;
  failures: number;
  arrival: Promise<void> | null;
}

/** An answer came, but not the file. */
class NotTheFile extends Error {}

/**
 * Fetches the files of bundles before they are imported. A browser that fails once to import a file doesn't ask for it
 * again as long as the page is open. What is fetched can be asked for again, and the import then finds it in the cache.
 */
export class PageFiles implements BundleUpdater {
  isOutdated = false;
  readonly #files = new Map<string, PageFile>();

  /** `program` is the address of a script that the page names, as long as it is of this version. */
  constructor(
    private readonly list: FileList,
    private readonly program: string,
    private readonly clock: Clock,
  ) {}

  async update(names: readonly string[]): Promise<void> {
    await Promise.all(this.#filesOf(names).map((file) => (file.arrival ??= this.#bring(file))));
  }

  progress(names: readonly string[]): { share: number; failures: number } {
    const files = this.#filesOf(names);
    const sum = (number: (file: PageFile) => number) => files.reduce((all, file) => all + number(file), 0);
    return {
      share: files.length > 0 ? sum(({ bytes }) => bytes) / sum(({ size }) => size) : 1,
      failures: Math.max(0, ...files.map(({ failures }) => failures)),
    };
  }

  /** Bundles share files; each comes once. */
  #filesOf(names: readonly string[]): PageFile[] {
    const files = names.flatMap((name) => Object.entries(this.list[name] ?? {}));
    return [...new Map(files)].map(([address, size]) => {
      const file = this.#files.get(address) ?? { address, size, bytes: 0, failures: 0, arrival: null };
      this.#files.set(address, file);
      return file;
    });
  }

  async #bring(file: PageFile): Promise<void> {
    file.failures = 0;
    for (;;) {
      try {
        await this.#fetch(file);
        file.failures = 0;
        return;
      } catch (error) {
        if (error instanceof NotTheFile) this.isOutdated ||= await this.#isReplaced();
        const pause = PAUSES_MS[file.failures];
        file.failures += 1;
        if (this.isOutdated || pause === undefined) {
          file.arrival = null;
          throw error;
        }
        await wait(this.clock, pause);
      }
    }
  }

  async #fetch(file: PageFile): Promise<void> {
    const lost = new AbortController();
    const listen = () => this.clock.after(SILENCE_MS, () => lost.abort());
    let silence = listen();
    file.bytes = 0;
    try {
      // What may have come by halves is not taken from the cache again.
      const cache = file.failures > 0 ? "reload" : "default";
      const response = await fetch(file.address, { cache, signal: lost.signal });
      if (!response.ok || !response.headers.get("content-type")?.includes("javascript"))
        throw new NotTheFile(`${file.address} is answered with ${response.status}`);
      const reader = response.body!.getReader();
      for (let part = await reader.read(); !part.done; part = await reader.read()) {
        file.bytes = Math.min(file.size, file.bytes + part.value.length);
        silence.stop();
        silence = listen();
      }
    } finally {
      silence.stop();
    }
  }

  /** Whether another version of the page is online. */
  async #isReplaced(): Promise<boolean> {
    try {
      const page = await fetch(".", { cache: "no-store" });
      return page.ok && !(await page.text()).includes(this.program.split("/").at(-1)!);
    } catch {
      return false;
    }
  }
}
