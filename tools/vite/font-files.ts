import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import subsetFont from "subset-font";
import { MEASURED } from "../../engine/text/fonts.ts";
import { editions } from "../../protocol/editions.ts";
import { readSources, type Source } from "./texts.ts";
import { type Glyphs, glyphsOf, shareOut, TIERS, type Tier } from "./tiers.ts";

/** The sources of the first screen and of the question for consent, which comes right after it. */
const LAUNCH_SOURCES = [
  "bundles/main",
  "bundles/resources/prefabs/dialog/useragreement",
  // The title, which is one of several, and what the law asks for.
  "protocol/editions.ts",
  "client/config/settings.ts",
];
/** The same for what may follow at any moment: common dialogs, the kit that all are made of. */
const START_FOLDERS = [
  "bundles/main",
  "bundles/resources",
  "client/config",
  "client/framework",
  "client/online",
  "client/start",
  "engine",
];
/** Everything that players may read. */
const ALL_FOLDERS = ["engine", "client", "games", "bundles", "protocol", "server"];

const ASCII = String.fromCharCode(...Array.from({ length: 95 }, (_, i) => 32 + i));
/** Typed by players or put together at run time, so that no source need hold them. */
const ALWAYS = `${ASCII}，。、；：？！…—·•～￥×％“”‘’（）《》【】「」　`;

interface Family {
  family: string;
  /** The package under @fontsource/, also the start of its file names. */
  name: string;
  weight: number;
  /** Which texts are set in it. */
  use: Use;
}

interface Use {
  /** Chinese characters in the longest text: titles, buttons and calls are short. */
  longest: number;
  /** What a file that uses the family says somewhere; its glyphs are too heavy to take along on a guess. */
  mention?: RegExp;
}

/** The families of the game, by the names that engine/text/fonts.ts gives them. */
export const FAMILIES: readonly Family[] = [
  {
    family: "Noto Sans SC",
    name: "noto-sans-sc",
    weight: 500,
    use: { longest: Number.POSITIVE_INFINITY },
  },
  {
    family: "Noto Serif SC",
    name: "noto-serif-sc",
    weight: 900,
    use: { longest: 9 },
  },
  {
    family: "Ma Shan Zheng",
    name: "ma-shan-zheng",
    weight: 400,
    // Where looks and pieces of the kit are set in it, what players call, and the names of games, which lie on their tables.
    use: {
      longest: 10,
      mention:
        /\bbrush\b|look="(call|shout)"|<(Call|CallButton|Felt|Poster|ResultFan|Stamp)\b|\bwords: |\bGameFamily\b/,
    },
  },
];

/** One font file of the page, and the characters that the page takes from it. */
export interface FontFile {
  family: string;
  /** The version of its package. */
  version: string;
  tier: Tier | "rest";
  glyphs: Glyphs;
  path: string;
}

/**
 * All files of all families for the sources under `root`, and the edition with this title. `small` cuts the first tiers
 * down to their characters, for players; a developer's own machine has the whole font sooner than the cut one.
 */
export async function fontFiles(root: string, small: boolean, title: string): Promise<FontFile[]> {
  const otherTitles = new Set<string>(Object.values(editions).map((edition) => edition.title));
  otherTitles.delete(title);
  const launch = readSources(root, LAUNCH_SOURCES).map(({ code, texts }) => ({
    code,
    texts: texts.filter((text) => !otherTitles.has(text)),
  }));
  const start = readSources(root, START_FOLDERS);
  const all = readSources(root, ALL_FOLDERS);
  const cache = join(root, "node_modules/.cache/fonts");

  const made = FAMILIES.map(async ({ family, name, weight, use }) => {
    const { version, complete, slices } = fontPackage(name, weight);
    const share = shareOut(
      {
        // What else is in those sources, nobody reads.
        launch: [MEASURED, ...textsFor(use, launch).filter((text) => HAN.test(text))],
        start: [ALWAYS, ...textsFor(use, start)],
        game: textsFor(use, all),
        more: all.flatMap(({ texts }) => texts),
      },
      glyphsOf(readFileSync(complete)),
      slices.map((slice) => glyphsOf(readFileSync(slice))),
    );
    const first = TIERS.map(async (tier): Promise<FontFile> => {
      const glyphs = share[tier];
      const path = small
        ? await cutFont(complete, glyphs, join(cache, version, `${name}-${tier}`))
        : woff2(complete);
      return { family, version, tier, glyphs, path };
    });
    const rest = slices.map(
      (slice, i): FontFile => ({ family, version, tier: "rest", glyphs: share.rest[i]!, path: woff2(slice) }),
    );
    return [...(await Promise.all(first)), ...rest].filter(({ glyphs }) => glyphs.size > 0);
  });
  return (await Promise.all(made)).flat();
}

const HAN = /\p{Script=Han}/u;

/** The texts of these sources that may be set in a family. */
export function textsFor({ longest, mention }: Use, sources: readonly Source[]): string[] {
  return sources
    .filter(({ code }) => !mention || mention.test(code))
    .flatMap(({ texts }) => texts)
    .filter((text) => (text.match(/\p{Script=Han}/gu)?.length ?? 0) <= longest);
}

/** The package's WOFF files in one weight: the complete Chinese face, and the slices that hold still more. */
function fontPackage(name: string, weight: number): { version: string; complete: string; slices: string[] } {
  const manifest = createRequire(import.meta.url).resolve(`@fontsource/${name}/package.json`);
  const folder = join(dirname(manifest), "files");
  const complete = join(folder, `${name}-chinese-simplified-${weight}-normal.woff`);
  const slices = readdirSync(folder)
    .filter((file) => file.endsWith(`-${weight}-normal.woff`))
    .map((file) => join(folder, file))
    .filter((file) => file !== complete);
  return { version: JSON.parse(readFileSync(manifest, "utf8")).version, complete, slices };
}

/** The same font as browsers get it; WOFF is the format that is easy to read. */
const woff2 = (woff: string): string => `${woff}2`;

/** How fonts are cut: without what vertical lines and old screens need. */
const CUT = {
  targetFormat: "woff2",
  noHinting: true,
  keepFeatures: ["kern"],
  dropTables: ["BASE", "STAT", "gasp", "vhea", "vmtx"],
} as const;

/** Cuts a font down to `glyphs`, once: the result stays under `name` for the next build. */
async function cutFont(font: string, glyphs: Glyphs, name: string): Promise<string> {
  const text = String.fromCodePoint(...glyphs);
  const cut = createHash("sha256").update(JSON.stringify([text, CUT]));
  const path = `${name}-${cut.digest("hex").slice(0, 12)}.woff2`;
  if (existsSync(path)) return path;
  const data = await subsetFont(readFileSync(font), text, CUT);
  mkdirSync(dirname(path), { recursive: true });
  // Written aside first: another build may look for the same file right now.
  writeFileSync(`${path}.${process.pid}`, data);
  renameSync(`${path}.${process.pid}`, path);
  return path;
}
