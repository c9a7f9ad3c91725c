/**
 * The folder in which an app may write. Paths have no beginning slash, and folders are made where one leads through them;
 * what isn't there is null, or empty.
 */
export interface AppFiles {
  read(path: string): Promise<Uint8Array<ArrayBuffer> | null>;
  write(path: string, bytes: Uint8Array): Promise<void>;
  /** In one step: afterwards the new place holds all of it, whatever it has held before. */
  rename(from: string, to: string): Promise<void>;
  /** A file, or a folder with all that is in it. */
  remove(path: string): Promise<void>;
  /** The names of what lies in a folder. */
  list(folder: string): Promise<readonly string[]>;
}

/** An app that can bring its own files up to date. */
export interface UpdatableApp {
  files: AppFiles;
  /** Of the package that was installed, such as "1.2.0". */
  version: string;
  /** The newest patch that the package contains. */
  born: number;
  /** The device's own address, by which testers are known. */
  address?: string;
  /** Starts the program anew, with the files that are there now. */
  restart(): void;
  /** Ends it. */
  end(): void;
}
