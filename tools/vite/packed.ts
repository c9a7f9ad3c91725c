import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { extname, join, resolve } from "node:path";
import { promisify } from "node:util";
import { brotliCompress, gzip } from "node:zlib";
import type { Plugin } from "vite";

/** Fonts, pictures and sounds are packed already. */
const PACKABLE = new Set([".css", ".html", ".js", ".json", ".svg"]);
/** Below this, a packed file saves no time on its way. */
const SMALLEST = 1000;

/** How browsers ask for a packed file, and what the packed one's name ends with. */
const PACKERS = [
  { ending: ".br", pack: promisify(brotliCompress) },
  { ending: ".gz", pack: promisify(gzip) },
] as const;

/** Lays a packed copy beside each file of the built page: as small as it gets, which no server has the time for. */
export function packed(): Plugin {
  let folder = "";
  return {
    name: "packed",
    apply: (config, { command }) => command === "build" && !config.build?.ssr,
    configResolved: ({ root, build }) => void (folder = resolve(root, build.outDir)),
    // When everything is written, what other plugins add too.
    async closeBundle() {
      const files = readdirSync(folder, { recursive: true, encoding: "utf8" })
        .filter((file) => PACKABLE.has(extname(file)))
        .map((file) => ({ path: join(folder, file), content: readFileSync(join(folder, file)) }))
        .filter(({ content }) => content.length >= SMALLEST);
      await Promise.all(
        files.flatMap(({ path, content }) =>
          PACKERS.map(async ({ ending, pack }) => writeFileSync(path + ending, await pack(content))),
        ),
      );
    },
  };
}
