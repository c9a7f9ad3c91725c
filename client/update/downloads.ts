import { type Clock, wait } from "#engine";
import type { AppFiles } from "./app";
import { digestOf, type Patch } from "./list";
import { readZip } from "./zip";

/** Before each further try; then the player is told. */
const PAUSES_MS = [1000, 2000, 4000, 8000, 16_000];

/** Bytes from the update server, with word of how many have come. Fails when there are more than `most`. */
export type FetchBytes = (
  address: string,
  most: number,
  heard: (bytes: number) => void,
) => Promise<Uint8Array<ArrayBuffer>>;

/** An archive, as whoever has listed it knows it. */
export type Archive = Pick<Patch, "size" | "unpacked" | "sha256">;

/** Code that runs comes by a line that nobody else can write to; the own machine is for trying it. */
export const isSafe = (address: string): boolean =>
  URL.canParse(address) && /^(https:|http:\/\/(localhost|127\.0\.0\.1)[:/])/.test(new URL(address).href);

/**
 * Again and again after longer and longer pauses, at most so `often`, and then no more. `failed` hears how often it was in
 * vain.
 */
export async function persistently<T>(
  clock: Clock,
  failed: (failures: number) => void,
  run: () => Promise<T>,
  often = PAUSES_MS.length,
): Promise<T> {
  for (let failures = 0; ; failures++) {
    try {
      return await run();
    } catch (error) {
      const pause = PAUSES_MS[failures];
      if (failures === often || pause === undefined) throw error;
      failed(failures + 1);
      await wait(clock, pause);
    }
  }
}

/** Brings an archive to its place, and nothing else than what was listed. One that is there need not come again. */
export async function download(
  files: AppFiles,
  path: string,
  archive: Archive,
  fetch: (most: number) => Promise<Uint8Array<ArrayBuffer>>,
): Promise<void> {
  const here = await files.read(path);
  if (here && (await digestOf(here)) === archive.sha256) return;
  const bytes = await fetch(archive.size);
  if (bytes.length !== archive.size || (await digestOf(bytes)) !== archive.sha256)
    throw new Error(`${path} is not what was listed`);
  await files.write(path, bytes);
}

/** Writes what is in an archive. `written` hears how much of it, from 0 to 1. */
export async function unpack(
  files: AppFiles,
  path: string,
  archive: Archive,
  write: (name: string, bytes: Uint8Array<ArrayBuffer>) => Promise<void>,
  written: (share: number) => void = () => {},
): Promise<void> {
  const bytes = await files.read(path);
  // It may have lain here since the last time.
  if (!bytes || (await digestOf(bytes)) !== archive.sha256) throw new Error(`${path} has gone`);
  const contents = readZip(bytes, archive.unpacked);
  for (const [i, file] of contents.entries()) {
    await write(file.path, await file.read());
    written((i + 1) / contents.length);
  }
}
