import { copyFileSync, mkdirSync, statSync, writeFileSync } from "node:fs";
import { basename, dirname, join } from "node:path";
import type { Plugin, ResolvedConfig } from "vite";
import { FAMILIES, type FontFile, fontFiles } from "./font-files.ts";
import { unicodeRange } from "./tiers.ts";
import { titleOf } from "./title.ts";

const ID = "virtual:fonts";
/** A style sheet with the text family, beside the font files. */
const STYLES = "text.css";

/**
 * `virtual:fonts`: the font files of the page. A whole Chinese font is megabytes, so each family comes in tiers:
 * the characters of the first screen, of common dialogs, of all other sources, and the package's own small slices for
 * what only players' names and messages hold. See engine/view/fonts.ts for who loads what when.
 */
export function fonts(): Plugin {
  let config: ResolvedConfig;
  let made: Promise<FontFile[]> | undefined;

  /** Where a build puts a file, below its folder. */
  const place = ({ version, path }: FontFile) =>
    `${config.build.assetsDir}/fonts/${version}/${basename(path)}`;

  /** The module that lists files. */
  const list = (files: readonly FontFile[]) => {
    const entries = files.map((file) => {
      const url = config.base + (config.command === "build" ? place(file) : `@fs${file.path}`);
      return { family: file.family, tier: file.tier, url, unicodeRange: unicodeRange(file.glyphs) };
    });
    return `export default ${JSON.stringify(entries)};`;
  };

  /** For the pages beside the game, on devices that have no Chinese letters. */
  const styles = (files: readonly FontFile[]) =>
    files
      .filter(({ family }) => family === FAMILIES[0]!.family)
      .map(
        (file) =>
          `@font-face { font-family: "${file.family}"; src: url("${config.base}${place(file)}"); ` +
          `unicode-range: ${unicodeRange(file.glyphs)}; font-display: swap; }`,
      )
      .join("\n");

  return {
    name: "fonts",
    configResolved: (resolved) => void (config = resolved),
    resolveId: (id) => (id === ID || id.startsWith(`${ID}/`) ? `\0${id}` : undefined),

    async load(id) {
      if (!id.startsWith(`\0${ID}`)) return;
      if (this.environment.config.consumer === "server") return "export default []; export const rest = {};";
      made ??= fontFiles(config.root, config.command === "build", titleOf(config.env));
      const files = await made;
      const rare = FAMILIES.find(({ name }) => id === `\0${ID}/${name}`);
      if (rare) return list(files.filter(({ family, tier }) => family === rare.family && tier === "rest"));
      const lists = FAMILIES.map(({ family, name }) => `"${family}": () => import("${ID}/${name}")`);
      return `${list(files.filter(({ tier }) => tier !== "rest"))} export const rest = { ${lists} };`;
    },

    // The first screen waits for these: they come along with the program, not after it.
    async transformIndexHtml() {
      const first = (await made)?.filter(({ tier }) => tier === "launch") ?? [];
      if (config.command !== "build") return [];
      return first.map((file) => ({
        tag: "link",
        attrs: {
          rel: "preload",
          as: "font",
          type: "font/woff2",
          crossorigin: true,
          href: config.base + place(file),
        },
        injectTo: "head" as const,
      }));
    },

    // Copied, not emitted: the build's report would name each of the hundreds of slices.
    async writeBundle({ dir = "" }) {
      if (!made) return;
      const sizes = { launch: 0, start: 0, game: 0, more: 0, rest: 0 };
      for (const file of await made) {
        const target = join(dir, place(file));
        mkdirSync(dirname(target), { recursive: true });
        copyFileSync(file.path, target);
        sizes[file.tier] += statSync(target).size / 1000;
      }
      writeFileSync(join(dir, config.build.assetsDir, "fonts", STYLES), styles(await made));
      const list = Object.entries(sizes).map(([tier, size]) => `${tier} ${Math.round(size)} kB`);
      config.logger.info(`fonts: ${list.join(", ")}`);
    },
  };
}
