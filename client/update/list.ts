/** A part of the program that came after the package: an archive with files, which take the place of older ones. */
export interface Patch {
  /** Higher is newer. */
  addVersion: number;
  version: string;
  /** bytes of the archive, and of all that is in it */
  size: number;
  unpacked: number;
  /** digest of the archive, in hexadecimal digits */
  sha256: string;
}

/** Where patches lie beside those for everybody: some are tried first, others are for whoever reviews the app in a store. */
export type Folder = "" | "_test" | "_review";

/** What there is to install. */
export interface UpdateList {
  /** Where it lies: one for testers must not be taken for everybody's. */
  folder?: Folder;
  /** Only ever rises: an old list can't be played back. */
  serial: number;
  /** An app below it needs a new package. */
  version: string;
  package: { address: string; size: number } | null;
  review: readonly Patch[];

  // What everybody's list says of the others

  /** the addresses of the testers' devices */
  whitelist?: readonly string[];
  /** false: only testers get the patches, or the new package */
  hot?: boolean;
  download?: boolean;
  /** Testers have a folder of their own, and so has the package of this version, which a store reviews now. */
  test?: boolean;
  inReviewAppVersion?: string;
}

/** Nobody is asked to install more. */
const MOST_BYTES = 500_000_000;
const VERSION = /^\d{1,6}(\.\d{1,6}){2}$/;

const isCount = (value: unknown, most = Number.MAX_SAFE_INTEGER): value is number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= most;

const isPatch = (patch: Patch): boolean =>
  isCount(patch.addVersion) &&
  isCount(patch.size, MOST_BYTES) &&
  isCount(patch.unpacked, MOST_BYTES) &&
  VERSION.test(patch.version) &&
  /^[0-9a-f]{64}$/.test(patch.sha256);

/** ECDSA over P-256, as `crypto.subtle` and every server know it. */
const CURVE = { name: "ECDSA", namedCurve: "P-256" };

const bytesOf = (base64: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));

/**
 * Reads a list that whoever makes the builds has signed: `{ list, signature }`, where `list` is the list's own text.
 * Everything that is installed hangs on it, so anything that isn't right is an error.
 */
export async function readList(text: string, publicKey: string, folder: Folder): Promise<UpdateList> {
  const { list, signature } = JSON.parse(text) as { list: string; signature: string };
  const key = await crypto.subtle.importKey("spki", bytesOf(publicKey), CURVE, false, ["verify"]);
  const signed = new TextEncoder().encode(list);
  if (!(await crypto.subtle.verify({ ...CURVE, hash: "SHA-256" }, key, bytesOf(signature), signed)))
    throw new Error("The list of updates has not been signed by us");
  const read = JSON.parse(list) as UpdateList;
  const versions = read.review.map(({ addVersion }) => addVersion);
  if (
    !isCount(read.serial) ||
    !VERSION.test(read.version) ||
    (read.folder ?? "") !== folder ||
    !read.review.every(isPatch) ||
    new Set(versions).size < versions.length
  )
    throw new Error("The list of updates can't be right");
  return read;
}

export async function digestOf(bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest("SHA-256", bytes));
  return [...digest].map((byte) => byte.toString(16).padStart(2, "0")).join("");
}
