import { type Clock, wait } from "#engine";
import type { UpdatableApp } from "./app";
import { folderOf, Installation } from "./installation";
import { digestOf, type Patch, readList, type UpdateList } from "./list";
import { compareVersions } from "./version";
import { readZip } from "./zip";

/** Before each further try; then the player is told. */
const PAUSES_MS = [1000, 2000, 4000, 8000, 16_000];

/** What is shown of an update. */
export interface UpdateProgress {
  what: string;
  /** from 0 to 1 */
  share: number;
  failures: number;
}

/** What there is to do: nothing, a new package that the player has to get, or a version that starts now. */
export type Outcome = { done: "current" | "restarts" } | { done: "package"; package: UpdateList["package"] };

/** Bytes from the update server, with word of how many have come. Fails when there are more than `most`. */
export type FetchBytes = (
  address: string,
  most: number,
  heard: (bytes: number) => void,
) => Promise<Uint8Array<ArrayBuffer>>;

const LIST_BYTES = 1_000_000;
const megabytes = (bytes: number): string => (bytes / 1_048_576).toFixed(2);

/** Code that runs comes by a line that nobody else can write to; the own machine is for trying it. */
export const isSafe = (address: string): boolean =>
  URL.canParse(address) && /^(https:|http:\/\/(localhost|127\.0\.0\.1)[:/])/.test(new URL(address).href);

/** Brings an app's files up to date, patch by patch. It knows neither page nor screen. */
export class Updater {
  readonly #installation: Installation;

  constructor(
    private readonly app: UpdatableApp,
    private readonly options: {
      /** where the list and the archives are */
      server: string;
      /** of whoever signs the lists. Without it there are no updates. */
      publicKey: string;
      fetch: FetchBytes;
      clock: Clock;
      tell: (progress: UpdateProgress) => void;
    },
  ) {
    this.#installation = new Installation(app.files, app.version);
  }

  /** Installs what is new. Fails when that is impossible now; the program can go on with what it has. */
  async run(): Promise<Outcome> {
    const { server, publicKey } = this.options;
    await this.#installation.proven();
    if (!publicKey || !isSafe(server)) return { done: "current" };
    const list = await this.#list();
    if (compareVersions(this.app.version, list.version) < 0)
      return { done: "package", package: list.package };

    const patches = list.review
      .filter(({ addVersion }) => addVersion > this.app.born)
      .sort((one, other) => one.addVersion - other.addVersion);
    const folder = folderOf(await nameOf(patches));
    const { current, refused } = await this.#installation.state();
    if (folder === current || folder === refused) return { done: "current" };
    if (folder) await this.#install(folder, patches);
    else await this.#installation.use(folder);
    this.app.restart();
    return { done: "restarts" };
  }

  async #list(): Promise<UpdateList> {
    const bytes = await this.#try("正在检查更新...", 0, () =>
      this.#fetch("wconfig.json", LIST_BYTES, () => {}),
    );
    const list = await readList(new TextDecoder().decode(bytes), this.options.publicKey);
    const { serial } = await this.#installation.state();
    if (list.serial < serial) throw new Error("The list of updates is older than one that was here before");
    await this.#installation.saw(list.serial);
    return list;
  }

  async #install(folder: string, patches: readonly Patch[]): Promise<void> {
    const { files } = this.app;
    const total = patches.reduce((sum, { size }) => sum + size, 0);
    let done = 0;
    for (const patch of patches) {
      await this.#download(patch, done, total);
      done += patch.size;
    }
    await this.#installation.install(folder, async () => {
      for (const [i, patch] of patches.entries()) {
        const archive = await files.read(archiveOf(patch));
        // It has lain here since the last time.
        if (!archive || (await digestOf(archive)) !== patch.sha256) throw new Error("A patch has gone");
        const contents = readZip(archive, patch.unpacked);
        for (const [k, file] of contents.entries()) {
          await files.write(`${folder}/${file.path}`, await file.read());
          const share = (i + (k + 1) / contents.length) / patches.length;
          const what = `(${i + 1}/${patches.length})解压中,请耐心等待...`;
          this.options.tell({ what, share, failures: 0 });
        }
      }
    });
    const kept = new Set(patches.map(archiveOf));
    for (const one of await files.list(ARCHIVES))
      if (!kept.has(`${ARCHIVES}/${one}`)) await files.remove(`${ARCHIVES}/${one}`);
  }

  /** Patches that are here already need not come again. */
  async #download(patch: Patch, done: number, total: number): Promise<void> {
    const { files } = this.app;
    const [path, address] = [archiveOf(patch), `${patch.version}.add.zip`];
    const here = await files.read(path);
    if (here && (await digestOf(here)) === patch.sha256) return;
    const text = (bytes: number) => `正在下载补丁包:${megabytes(bytes)}MB/${megabytes(total)}MB`;
    await this.#try(text(done), done / total, async () => {
      const heard = (bytes: number) =>
        this.options.tell({ what: text(done + bytes), share: (done + bytes) / total, failures: 0 });
      const bytes = await this.#fetch(address, patch.size, heard);
      if (bytes.length !== patch.size || (await digestOf(bytes)) !== patch.sha256)
        throw new Error(`${address} is not the patch that was listed`);
      await files.write(path, bytes);
    });
  }

  async #fetch(name: string, most: number, heard: (bytes: number) => void): Promise<Uint8Array<ArrayBuffer>> {
    const { server, fetch } = this.options;
    return fetch(`${server.replace(/\/$/, "")}/${name}`, most, heard);
  }

  /** Again and again after longer and longer pauses, and then no more. */
  async #try<T>(what: string, share: number, run: () => Promise<T>): Promise<T> {
    for (let failures = 0; ; failures++) {
      try {
        return await run();
      } catch (error) {
        const pause = PAUSES_MS[failures];
        if (pause === undefined) throw error;
        this.options.tell({ what, share, failures: failures + 1 });
        await wait(this.options.clock, pause);
      }
    }
  }
}

const ARCHIVES = "archives";
const archiveOf = ({ sha256 }: Patch): string => `${ARCHIVES}/${sha256}.zip`;

/** The same patches are the same version, which is called after the newest of them. */
async function nameOf(patches: readonly Patch[]): Promise<string> {
  if (!patches.length) return "";
  const digests = patches.map(({ sha256 }) => sha256).join();
  const digest = await digestOf(new TextEncoder().encode(digests));
  return `${patches.at(-1)!.version}-${digest.slice(0, 16)}`;
}
