import { type Clock, wait } from "#engine";
import type { UpdatableApp } from "./app";
import { download, type FetchBytes, isSafe, persistently, unpack } from "./downloads";
import { folderOf, Installation } from "./installation";
import { digestOf, type Folder, type Patch, readList, type UpdateList } from "./list";
import { compareVersions } from "./version";

/** What is shown of an update. */
export interface UpdateProgress {
  what: string;
  /** from 0 to 1 */
  share: number;
  failures: number;
}

/** What there is to do: nothing, a new package that the player has to get, or a version that starts now. */
export type Outcome = { done: "current" | "restarts" } | { done: "package"; package: UpdateList["package"] };

const LIST_BYTES = 1_000_000;
const megabytes = (bytes: number): string => (bytes / 1_048_576).toFixed(2);
const sizeOf = (bytes: number): string =>
  bytes < 1_048_576 ? `${Math.ceil(bytes / 1024)}KB` : `${megabytes(bytes)}MB`;

/** So long the last word before a new start can be read. */
const LAST_WORD_MS = 300;

/** Brings an app's files up to date, patch by patch. It knows neither page nor screen. */
export class Updater {
  readonly #installation: Installation;
  /** Whose patches this device gets. */
  #folder: Folder = "";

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
    const list = await this.#list("");
    const { version, address = "" } = this.app;
    const isTester = address !== "" && !!list.whitelist?.includes(address);
    if (compareVersions(version, list.version) < 0 && (list.download !== false || isTester))
      return { done: "package", package: list.package };
    if (list.hot === false && !isTester) return { done: "current" };

    if (list.inReviewAppVersion === version) this.#folder = "_review";
    else if (list.test && isTester) this.#folder = "_test";
    const { review } = this.#folder ? await this.#list(this.#folder) : list;
    const patches = review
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

  async #list(folder: Folder): Promise<UpdateList> {
    const fetch = () => this.#fetch("wconfig.json", LIST_BYTES, () => {});
    // Nobody can log in meanwhile.
    const bytes = await this.#try("正在检查更新...", 0, fetch, 1);
    const list = await readList(new TextDecoder().decode(bytes), this.options.publicKey, folder);
    const { serials } = await this.#installation.state();
    if (list.serial < (serials[folder] ?? 0))
      throw new Error("The list of updates is older than one that was here before");
    await this.#installation.saw(list.serial, folder);
    return list;
  }

  async #install(folder: string, patches: readonly Patch[]): Promise<void> {
    const { files } = this.app;
    const total = patches.reduce((sum, { size }) => sum + size, 0);
    let done = 0;
    this.options.tell({ what: `需要下载更新补丁包【${sizeOf(total)}】`, share: 0, failures: 0 });
    for (const patch of patches) {
      await this.#download(patch, done, total);
      done += patch.size;
    }
    await this.#installation.install(folder, async () => {
      for (const [i, patch] of patches.entries()) {
        const what = `(${i + 1}/${patches.length})解压中,请耐心等待...`;
        const written = (share: number) =>
          this.options.tell({ what, share: (i + share) / patches.length, failures: 0 });
        const write = (name: string, bytes: Uint8Array) => files.write(`${folder}/${name}`, bytes);
        await unpack(files, archiveOf(patch), patch, write, written);
      }
    });
    this.options.tell({ what: "解压完成，...", share: 1, failures: 0 });
    await wait(this.options.clock, LAST_WORD_MS);
    const kept = new Set(patches.map(archiveOf));
    for (const one of await files.list(ARCHIVES))
      if (!kept.has(`${ARCHIVES}/${one}`)) await files.remove(`${ARCHIVES}/${one}`);
  }

  async #download(patch: Patch, done: number, total: number): Promise<void> {
    const text = (bytes: number) => `正在下载补丁包:${megabytes(bytes)}MB/${megabytes(total)}MB`;
    const heard = (bytes: number) =>
      this.options.tell({ what: text(done + bytes), share: (done + bytes) / total, failures: 0 });
    await this.#try(text(done), done / total, () =>
      download(this.app.files, archiveOf(patch), patch, (most) =>
        this.#fetch(`${patch.version}.add.zip`, most, heard),
      ),
    );
  }

  async #fetch(name: string, most: number, heard: (bytes: number) => void): Promise<Uint8Array<ArrayBuffer>> {
    const { server, fetch } = this.options;
    return fetch(`${server.replace(/\/$/, "")}${this.#folder}/${name}`, most, heard);
  }

  #try<T>(what: string, share: number, run: () => Promise<T>, often?: number): Promise<T> {
    const failed = (failures: number) => this.options.tell({ what, share, failures });
    return persistently(this.options.clock, failed, run, often);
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
