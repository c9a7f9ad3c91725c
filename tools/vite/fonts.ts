import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import subsetFont from "subset-font";
import type { Plugin, ResolvedConfig } from "vite";
import { readSources, type Source } from "./texts.ts";
import { type Glyphs, glyphsOf, shareOut, unicodeRange } from "./tiers.ts";

/** The sources of the first screens: launch, common dialogs, the kit that all are made of. */
const START_FOLDERS = ["bundles/resources", "client/framework", "client/start", "engine"];
/** Everything that players may read. */
const ALL_FOLDERS = ["engine", "client", "games", "bundles", "protocol", "server"];

const ASCII = String.fromCharCode(...Array.from({ length: 95 }, (_, i) => 32 + i));
/** Typed by players or put together at run time, so that no source need hold them. */
const ALWAYS = `${ASCII}，。、；：？！…—·•～￥×％“”‘’（）《》【】「」　`;

/** A family, and which texts of the first screens are set in it. */
interface Family {
  family: string;
  /** The package under @fontsource/, also the start of its file names. */
  name: string;
  weight: number;
  /** Chinese characters in the longest text: titles, buttons and calls are short. */
  longest: number;
  /** What a file that uses the family says somewhere; its glyphs are too heavy to take along on a guess. */
  mention?: RegExp;
}

const FAMILIES: readonly Family[] = [
  { family: "Noto Sans SC", name: "noto-sans-sc", weight: 500, longest: Number.POSITIVE_INFINITY },
  { family: "ZCOOL XiaoWei", name: "zcool-xiaowei", weight: 400, longest: 6 },
  {
    family: "Ma Shan Zheng",
    name: "ma-shan-zheng",
    weight: 400,
    longest: 6,
    mention: /\bbrush\b|Ma Shan Zheng/,
  },
];

const ID = "virtual:fonts";
const require = createRequire(import.meta.url);

interface FontFile {
  family: string;
  tier: "start" | "game" | "rest";
  glyphs: Glyphs;
  path: string;
}

/**
 * `virtual:fonts`: the font files of the page. A whole Chinese font is megabytes, so each family comes in tiers:
 * the characters of the first screens, those of all other sources, and the package's own small slices for what
 * only players' names and messages hold. See engine/view/fonts.ts for who loads what when.
 */
export function fonts(): Plugin {
  let config: ResolvedConfig;
  let families: Promise<Map<string, FontFile[]>> | undefined;
  return {
    name: "fonts",
    configResolved: (resolved) => void (config = resolved),
    resolveId: (id) => (id === ID || id.startsWith(`${ID}/`) ? `\0${id}` : undefined),
    async load(id) {
      if (!id.startsWith(`\0${ID}`)) return;
      if (this.environment.config.consumer === "server") return "export default []; export const rest = {};";
      families ??= makeFiles(config);
      const files = await families;
      const family = id.slice(ID.length + 2);
      if (family) return listCode(files.get(family)!.filter(({ tier }) => tier === "rest"));
      const rest = FAMILIES.map((of) => `${JSON.stringify(of.family)}: () => import("${ID}/${of.name}")`);
      const first = [...files.values()].flat().filter(({ tier }) => tier !== "rest");
      return `${listCode(first)}\nexport const rest = { ${rest.join(", ")} };`;
    },
  };
}

/** The module that lists `files`; Vite serves or emits each like any other asset. */
function listCode(files: readonly FontFile[]): string {
  const imports = files.map(
    ({ path }, i) => `import url${i} from ${JSON.stringify(`${path}?url&no-inline`)};`,
  );
  const entries = files.map(({ family, tier, glyphs }, i) => {
    const range = unicodeRange(glyphs);
    return `{ family: "${family}", tier: "${tier}", url: url${i}, unicodeRange: "${range}" }`;
  });
  return `${imports.join("\n")}\nexport default [\n${entries.join(",\n")}\n];`;
}

/** All files of all families, by the name of their package. */
async function makeFiles({ root, command }: ResolvedConfig): Promise<Map<string, FontFile[]>> {
  const start = readSources(root, START_FOLDERS);
  const all = readSources(root, ALL_FOLDERS).flatMap(({ texts }) => texts);
  const cut = cutter(join(root, "node_modules/.cache/fonts"), command === "build" ? "woff2" : "truetype");

  const made = FAMILIES.map(async (of): Promise<[string, FontFile[]]> => {
    const { family, name } = of;
    const { complete, slices } = packageFiles(of);
    const share = shareOut(
      { start: [ALWAYS, ...startTexts(of, start)], all },
      glyphsOf(readFileSync(complete)),
      slices.map((slice) => glyphsOf(readFileSync(slice))),
    );
    const files: FontFile[] = [
      { family, tier: "start", glyphs: share.start, path: await cut(`${name}-start`, complete, share.start) },
      { family, tier: "game", glyphs: share.game, path: await cut(`${name}-game`, complete, share.game) },
      ...slices.map((slice, i) => ({
        family,
        tier: "rest" as const,
        glyphs: share.rest[i]!,
        path: `${slice}2`,
      })),
    ];
    return [name, files.filter(({ glyphs }) => glyphs.size > 0)];
  });
  return new Map(await Promise.all(made));
}

/** The texts of the first screens that may be set in the family. */
export function startTexts(
  { longest, mention }: Omit<Family, "family" | "name" | "weight">,
  sources: readonly Source[],
): string[] {
  return sources
    .filter(({ code }) => !mention || mention.test(code))
    .flatMap(({ texts }) => texts)
    .filter((text) => (text.match(/\p{Script=Han}/gu)?.length ?? 0) <= longest);
}

/** The package's WOFF files in the family's weight; each has a smaller WOFF2 twin beside it. */
function packageFiles({ name, weight }: Family): { complete: string; slices: string[] } {
  const folder = join(dirname(require.resolve(`@fontsource/${name}/package.json`)), "files");
  const complete = join(folder, `${name}-chinese-simplified-${weight}-normal.woff`);
  const slices = readdirSync(folder)
    .filter((file) => file.endsWith(`-${weight}-normal.woff`))
    .map((file) => join(folder, file))
    .filter((file) => file !== complete);
  return { complete, slices };
}

/** Cuts fonts down to a few glyphs, once: the results stay in `folder` for the next build or start. */
function cutter(folder: string, targetFormat: "woff2" | "truetype") {
  mkdirSync(folder, { recursive: true });
  return async (name: string, font: string, glyphs: Glyphs): Promise<string> => {
    const text = String.fromCodePoint(...glyphs);
    const data = readFileSync(font);
    const key = createHash("sha256").update(data).update(text).digest("hex").slice(0, 16);
    const path = join(folder, `${name}-${key}.${targetFormat === "woff2" ? "woff2" : "ttf"}`);
    if (!existsSync(path)) {
      const options = { targetFormat, noHinting: true, keepFeatures: ["kern"] };
      // Written aside first: another build may look for the same file right now.
      writeFileSync(`${path}.${process.pid}`, await subsetFont(data, text, options));
      renameSync(`${path}.${process.pid}`, path);
    }
    return path;
  };
}
