/** A file in an archive. */
export interface ZipFile {
  path: string;
  size: number;
  read(): Promise<Uint8Array<ArrayBuffer>>;
}

const END = 0x06054b50;
const ENTRY = 0x02014b50;
const [STORED, DEFLATED] = [0, 8];
/** How Unix systems mark a link. */
const [KIND, LINK] = [0xf000, 0xa000];

/** Whether a path leads to a place below the folder where it is written, on every system. */
const isPlain = (path: string): boolean =>
  /^[\w .@+()-]+(\/[\w .@+()-]+)*$/.test(path) && path.split("/").every((part) => !/^\.+$/.test(part.trim()));

/**
 * The files in a ZIP archive. It comes from elsewhere: names that lead out of their folder, links, two files of one name,
 * and more bytes than the archive may hold are errors, before anything is unpacked.
 */
export function readZip(archive: Uint8Array<ArrayBuffer>, mostBytes: number): ZipFile[] {
  const view = new DataView(archive.buffer, archive.byteOffset, archive.byteLength);
  let end = archive.length - 22;
  while (end >= 0 && view.getUint32(end, true) !== END) end--;
  if (end < 0) throw new Error("This is no archive");

  const files: ZipFile[] = [];
  const names = new Set<string>();
  let bytes = 0;
  let at = view.getUint32(end + 16, true);
  for (let count = view.getUint16(end + 10, true); count > 0; count--) {
    if (view.getUint32(at, true) !== ENTRY) throw new Error("The archive is damaged");
    const [flags, method] = [view.getUint16(at + 8, true), view.getUint16(at + 10, true)];
    const [packed, size] = [view.getUint32(at + 20, true), view.getUint32(at + 24, true)];
    const length = view.getUint16(at + 28, true);
    const mode = view.getUint32(at + 38, true) >>> 16;
    const start = view.getUint32(at + 42, true);
    const path = new TextDecoder().decode(archive.subarray(at + 46, at + 46 + length));
    at += 46 + length + view.getUint16(at + 30, true) + view.getUint16(at + 32, true);
    if (path.endsWith("/") && size === 0) continue;

    // Some systems take two names for one that differ only in capitals.
    const name = path.toLowerCase();
    if (!isPlain(path) || names.has(name) || (mode & KIND) === LINK)
      throw new Error(`The archive has a file that can't be written: ${JSON.stringify(path)}`);
    if (flags & 1 || (method !== STORED && method !== DEFLATED))
      throw new Error(`The archive has a file that can't be read: ${path}`);
    names.add(name);
    bytes += size;
    if (bytes > mostBytes) throw new Error("The archive holds more than it may");
    const read = async () => {
      const from = start + 30 + view.getUint16(start + 26, true) + view.getUint16(start + 28, true);
      const content = archive.subarray(from, from + packed);
      const file = method === STORED ? content.slice() : await inflate(content, size);
      if (file.length !== size) throw new Error(`The archive is damaged at ${path}`);
      return file;
    };
    files.push({ path, size, read });
  }
  return files;
}

/** No more than the archive has said: what would be longer is damaged. */
async function inflate(packed: Uint8Array<ArrayBuffer>, size: number): Promise<Uint8Array<ArrayBuffer>> {
  const file = new Uint8Array(size);
  let length = 0;
  const stream = new Blob([packed]).stream().pipeThrough(new DecompressionStream("deflate-raw"));
  const reader = stream.getReader();
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    if (length + part.value.length > size) {
      await reader.cancel();
      throw new Error("The archive is damaged");
    }
    file.set(part.value, length);
    length += part.value.length;
  }
  return file.subarray(0, length);
}
