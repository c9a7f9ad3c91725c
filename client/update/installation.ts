import type { AppFiles, UpdatableApp } from "./app";
import type { Folder } from "./list";

const STATE = "update.json";
const VERSIONS = "versions";

/** So many starts of a new version may be cut short. */
const MOST_TRIES = 3;

/** Which files the program runs with. */
interface State {
  /** the newest lists that were ever seen, by their folders */
  serials: Partial<Record<Folder, number>>;
  /** The package that all this was installed for. */
  package: string;
  /** The folder of the present version; empty for the package's own files. */
  current: string;
  /** The one before, until the present one has proved itself. */
  last: string | null;
  /** How often the present one has been started meanwhile. */
  tries?: number;
  /** Which has never come to the launch screen. */
  refused: string | null;
}

/**
 * The versions on the device. Each lies whole in a folder of its own, and one small file says which of them counts: it is
 * exchanged in one step, so what starts is always the old version or the new one.
 */
export class Installation {
  constructor(
    private readonly files: AppFiles,
    /** The version of the installed package. */
    private readonly version: string,
  ) {}

  /** Patches belong to one package: a new one begins with its own files. */
  async state(): Promise<State> {
    const bytes = await this.files.read(STATE);
    const state: State = bytes ? JSON.parse(new TextDecoder().decode(bytes)) : null;
    const { serials = {} } = state ?? {};
    if (state?.package === this.version) return state;
    return { serials, package: this.version, current: "", last: null, refused: null };
  }

  async #keep(state: State): Promise<void> {
    await this.files.write(`${STATE}.new`, new TextEncoder().encode(JSON.stringify(state)));
    await this.files.rename(`${STATE}.new`, STATE);
  }

  /**
   * Which files the shell takes before those of the package: a folder, or nothing. A new version that was started a few
   * times and has never come to the launch screen makes way for the last one. Once says nothing: players close a program
   * that has hardly begun.
   */
  async boot(): Promise<string> {
    const state = await this.state();
    if (state.last === null) return state.current;
    const { tries = 0 } = state;
    const next: State =
      tries < MOST_TRIES
        ? { ...state, tries: tries + 1 }
        : { ...state, current: state.last, last: null, tries: 0, refused: state.current };
    await this.#keep(next);
    return next.current;
  }

  /** The launch screen is there: what ran before is not needed any more. */
  async proven(): Promise<void> {
    const state = await this.state();
    if (state.last !== null) await this.#keep({ ...state, last: null, tries: 0 });
    for (const name of await this.files.list(VERSIONS)) {
      const folder = `${VERSIONS}/${name}`;
      if (folder !== state.current) await this.files.remove(folder);
    }
  }

  /** A list was seen: none that is older counts any more. */
  async saw(serial: number, folder: Folder): Promise<void> {
    const state = await this.state();
    if (serial > (state.serials[folder] ?? 0))
      await this.#keep({ ...state, serials: { ...state.serials, [folder]: serial } });
  }

  /** Writes a version beside the present one, which it replaces at the next start. */
  async install(folder: string, write: () => Promise<void>): Promise<void> {
    await this.files.remove(folder);
    await write();
    await this.use(folder);
  }

  /** From the next start on. */
  async use(folder: string): Promise<void> {
    const state = await this.state();
    await this.#keep({ ...state, current: folder, last: state.current, tries: 0 });
  }
}

/** The folder of a version; the package's own files need none. */
export const folderOf = (name: string): string => (name ? `${VERSIONS}/${name}` : "");

/** What the program that runs calls itself. */
export async function getLocalVersion({ files, version }: UpdatableApp): Promise<string> {
  const { current } = await new Installation(files, version).state();
  return /([\d.]+)-\w+$/.exec(current)?.[1] ?? version;
}
