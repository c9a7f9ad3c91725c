import { createHash, createPrivateKey, sign } from "node:crypto";
import { crc32, deflateRawSync } from "node:zlib";

/** An archive with these files, as updates take it. */
export function makeZip(files: Readonly<Record<string, Uint8Array | string>>): Buffer {
  const parts: Buffer[] = [];
  const entries: Buffer[] = [];
  let at = 0;
  for (const [path, file] of Object.entries(files)) {
    const [name, content] = [Buffer.from(path), Buffer.from(file)];
    const packed = deflateRawSync(content);
    // Both heads say the same; the second one begins with what made the archive, and knows where the first is.
    const common = Buffer.alloc(26);
    common.writeUInt16LE(20, 0);
    common.writeUInt16LE(0x800, 2);
    common.writeUInt16LE(8, 4);
    common.writeUInt32LE(crc32(content), 10);
    common.writeUInt32LE(packed.length, 14);
    common.writeUInt32LE(content.length, 18);
    common.writeUInt16LE(name.length, 22);
    parts.push(Buffer.from("PK\x03\x04"), common, name, packed);
    const where = Buffer.alloc(14);
    where.writeUInt32LE(at, 10);
    entries.push(Buffer.from("PK\x01\x02\x14\x00", "latin1"), common, where, name);
    at += 30 + name.length + packed.length;
  }
  const directory = Buffer.concat(entries);
  const end = Buffer.alloc(22);
  end.write("PK\x05\x06", "latin1");
  const count = Object.keys(files).length;
  end.writeUInt16LE(count, 8);
  end.writeUInt16LE(count, 10);
  end.writeUInt32LE(directory.length, 12);
  end.writeUInt32LE(at, 16);
  return Buffer.concat([...parts, directory, end]);
}

/** What the list says of an archive. */
export const patchOf = (addVersion: number, version: string, archive: Buffer, unpacked: number) => ({
  addVersion,
  version,
  size: archive.length,
  unpacked,
  sha256: createHash("sha256").update(archive).digest("hex"),
});

/** The list of updates as apps believe it; the key is in PEM. */
export function signList(list: object, privateKey: string): string {
  const text = JSON.stringify(list);
  const key = createPrivateKey(privateKey);
  const signature = sign("sha256", Buffer.from(text), { key, dsaEncoding: "ieee-p1363" }).toString("base64");
  return JSON.stringify({ list: text, signature });
}
