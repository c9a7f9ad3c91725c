import { inflateSync } from "node:zlib";

/** Code points of the characters that one font file draws. */
export type Glyphs = ReadonlySet<number>;

/**
 * The files that are cut for the page: for the first screen, for what may follow at any moment, for lobby and tables, and
 * for what else is in the sources but hardly set in that family.
 */
export const TIERS = ["launch", "start", "game", "more"] as const;
export type Tier = (typeof TIERS)[number];

/**
 * Shares the characters of a family out to its files: those that each tier's texts need first, and what is left of each
 * of the package's slices. Every character goes to one file only, or the browser would
 * load two for it. Characters that the complete face lacks are left to the slices, which hold more.
 */
export function shareOut(
  texts: Readonly<Record<Tier, readonly string[]>>,
  complete: Glyphs,
  slices: readonly Glyphs[],
): Record<Tier, Glyphs> & { rest: Glyphs[] } {
  const taken = new Set<number>();
  const take = (codes: Iterable<number>): Glyphs => {
    const free = new Set([...codes].filter((code) => !taken.has(code)));
    for (const code of free) taken.add(code);
    return free;
  };
  const drawn = (list: readonly string[]) =>
    new Set(Array.from(list.join(""), (char) => char.codePointAt(0)!).filter((code) => complete.has(code)));
  const cut = Object.fromEntries(TIERS.map((tier) => [tier, take(drawn(texts[tier]))]));
  return { ...(cut as Record<Tier, Glyphs>), rest: slices.map(take) };
}

/** The characters as a CSS unicode-range. */
export function unicodeRange(glyphs: Glyphs): string {
  const runs: [number, number][] = [];
  for (const code of [...glyphs].sort((a, b) => a - b)) {
    const last = runs.at(-1);
    if (last?.[1] === code - 1) last[1] = code;
    else runs.push([code, code]);
  }
  const hex = (code: number) => code.toString(16);
  return runs.map(([from, to]) => `U+${hex(from)}${to > from ? `-${hex(to)}` : ""}`).join();
}

/** What a WOFF file really draws: the ranges that packages declare also name characters without a glyph. */
export function glyphsOf(woff: Buffer): Glyphs {
  const map = characterMap(woff);
  const glyphs = new Set<number>();
  for (let i = 0; i < map.readUInt16BE(2); i++) {
    const table = map.subarray(map.readUInt32BE(8 + 8 * i));
    const format = table.readUInt16BE(0);
    if (format === 4) readBasicPlane(table, glyphs);
    if (format === 12) readAllPlanes(table, glyphs);
  }
  return glyphs;
}

/** The font's "cmap" table. Each table of a WOFF file is packed by itself. */
function characterMap(woff: Buffer): Buffer {
  for (let i = 0; i < woff.readUInt16BE(12); i++) {
    const entry = woff.subarray(44 + 20 * i);
    if (entry.toString("latin1", 0, 4) !== "cmap") continue;
    const [offset, packed, size] = [entry.readUInt32BE(4), entry.readUInt32BE(8), entry.readUInt32BE(12)];
    const data = woff.subarray(offset, offset + packed);
    return packed < size ? inflateSync(data) : data;
  }
  throw new Error("The font has no character map");
}

/** Format 4: parallel arrays of segments; a glyph number of 0 means that the font lacks the character. */
function readBasicPlane(table: Buffer, glyphs: Set<number>): void {
  const width = table.readUInt16BE(6);
  const ends = 14;
  const starts = ends + width + 2;
  for (let at = 0; at < width; at += 2) {
    const start = table.readUInt16BE(starts + at);
    const end = Math.min(table.readUInt16BE(ends + at), 0xfffe);
    const delta = table.readUInt16BE(starts + width + at);
    const offsetAt = starts + 2 * width + at;
    const offset = table.readUInt16BE(offsetAt);
    for (let code = start; code <= end; code++) {
      const glyph =
        offset === 0 ? (code + delta) & 0xffff : table.readUInt16BE(offsetAt + offset + 2 * (code - start));
      if (glyph > 0) glyphs.add(code);
    }
  }
}

/** Format 12: runs of characters with consecutive glyphs. */
function readAllPlanes(table: Buffer, glyphs: Set<number>): void {
  for (let i = 0; i < table.readUInt32BE(12); i++) {
    const run = 16 + 12 * i;
    for (let code = table.readUInt32BE(run); code <= table.readUInt32BE(run + 4); code++) glyphs.add(code);
  }
}
