import type { BundleUpdater, Clock } from "#engine";
import type { AppFiles } from "./app";
import { type Archive, download, type FetchBytes, isSafe, persistently, unpack } from "./downloads";

/** Where the shell looks for files of games that came later. Their names carry their content, so versions don't mix. */
const FOLDER = "bundles";

/** A bundle that the package doesn't contain, on its way here. */
interface Missing {
  archive: Archive;
  bytes: number;
  failures: number;
  arrival: Promise<void> | null;
}

/**
 * Brings the files of games to an app that was installed without them, when somebody wants to play. Which these are, the
 * build's own manifest says: it came with the package or a signed patch. What it doesn't name is at hand.
 */
export class AppBundles implements BundleUpdater {
  readonly isOutdated = false;
  readonly #missing: ReadonlyMap<string, Missing>;

  constructor(
    private readonly files: AppFiles,
    manifest: Readonly<Record<string, Archive>>,
    private readonly options: { server: string; fetch: FetchBytes; clock: Clock },
  ) {
    this.#missing = new Map(
      Object.entries(manifest).map(([name, archive]) => [
        name,
        { archive, bytes: 0, failures: 0, arrival: null },
      ]),
    );
  }

  async update(names: readonly string[]): Promise<void> {
    await Promise.all(
      this.#of(names).map((one) => {
        one.arrival ??= this.#bring(one).catch((error) => {
          one.arrival = null;
          throw error;
        });
        return one.arrival;
      }),
    );
  }

  progress(names: readonly string[]): { share: number; failures: number } {
    const missing = this.#of(names);
    const sum = (number: (one: Missing) => number) => missing.reduce((all, one) => all + number(one), 0);
    return {
      share: missing.length ? sum(({ bytes }) => bytes) / sum(({ archive }) => archive.size) : 1,
      failures: Math.max(0, ...missing.map(({ failures }) => failures)),
    };
  }

  #of(names: readonly string[]): Missing[] {
    return names.flatMap((name) => this.#missing.get(name) ?? []);
  }

  async #bring(one: Missing): Promise<void> {
    const { server, fetch, clock } = this.options;
    const { archive } = one;
    const [path, mark] = [`${FOLDER}/${archive.sha256}.zip`, `${FOLDER}/${archive.sha256}.here`];
    if (!(await this.files.read(mark))) {
      if (!isSafe(server)) throw new Error("There is no server for the files of games");
      const address = `${server.replace(/\/$/, "")}/${path}`;
      const failed = (failures: number) => {
        one.failures = failures;
      };
      const heard = (bytes: number) => Object.assign(one, { bytes, failures: 0 });
      await persistently(clock, failed, () =>
        download(this.files, path, archive, (most) => fetch(address, most, heard)),
      );
      // A file that is half written is not there yet. Other archives are unpacked at the same time.
      const half = `${FOLDER}/${archive.sha256}.new`;
      await unpack(this.files, path, archive, async (name, bytes) => {
        await this.files.write(half, bytes);
        await this.files.rename(half, `${FOLDER}/${name}`);
      });
      await this.files.write(mark, new Uint8Array());
      await this.files.remove(path);
    }
    one.bytes = archive.size;
  }
}
