import { readdirSync } from "node:fs";
import { dirname, resolve } from "node:path";
import type { Plugin, Rolldown } from "vite";

const LIST = "virtual:bundles";
const ONE = "virtual:bundle/";
/** Stands in the program until the files have their names. */
const FILES = "__BUNDLE_FILES__";

/** By bundle: the addresses of its files, and their sizes in bytes. */
export type BundleFileList = Readonly<Record<string, Readonly<Record<string, number>>>>;

/**
 * Makes every folder below `bundles/` a bundle of the build: `virtual:bundles` is the list of their loaders, and what
 * lies in a folder becomes one chunk that is fetched when the bundle is first needed. A new folder needs no entry.
 * `files` there tells which files of the page each of them is made of, so that they can be fetched with care: a browser
 * that fails once to import a file never asks for it again.
 *
 * On a developer's server, a saved file renews the bundles that use it in the running page.
 */
export function bundles(folder: string): Plugin {
  let isServed = false;
  let base = "";
  return {
    name: "bundles",
    // Whoever imports a bundle has its files already: nothing is left to load ahead.
    config: () => ({
      build: {
        modulePreload: {
          resolveDependencies: (_, files, { hostType }) => (hostType === "html" ? files : []),
        },
      },
    }),
    configResolved(config) {
      isServed = config.command === "serve";
      base = config.base;
    },
    configureServer({ watcher, environments }) {
      const listAnew = (path: string) => {
        const list = environments.client.moduleGraph.getModuleById(`\0${LIST}`);
        if (list && dirname(path) === resolve(folder)) void environments.client.reloadModule(list);
      };
      watcher.on("addDir", listAnew).on("unlinkDir", listAnew);
    },
    resolveId(id) {
      return id === LIST || id.startsWith(ONE) ? `\0${id}` : null;
    },
    load(id) {
      if (id === `\0${LIST}`) {
        const names = readdirSync(folder, { withFileTypes: true }).filter((entry) => entry.isDirectory());
        const loaders = names.map(({ name }) => `"${name}": () => import("${ONE}${name}")`);
        return `export default { ${loaders.join(", ")} }; export const files = ${isServed ? "{}" : FILES};`;
      }
      if (!id.startsWith(`\0${ONE}`)) return null;
      const name = id.slice(ONE.length + 1);
      const base = `/bundles/${name}/`;
      const glob = (pattern: string, options: string) =>
        `strip(import.meta.glob(["${base}**/*.${pattern}", "!**/*.test.*"], { eager: true${options} }))`;
      const renewal = `
        import { bundles } from "#engine";
        import.meta.hot?.accept((saved) => saved && bundles.renew("${name}", saved.default));`;
      return `
        const strip = (files) => Object.fromEntries(Object.entries(files).map(([path, file]) => [path.slice(${base.length}), file]));
        export default {
          modules: ${glob("{ts,tsx}", "")},
          svgs: ${glob("svg", ', query: "?raw", import: "default"')},
          files: ${glob("{png,jpg,webp,mp3,ogg}", ', query: "?url", import: "default"')},
        };${isServed ? renewal : ""}`;
    },
    // Last of all, when the files have their names and sizes.
    generateBundle: {
      order: "post",
      handler(_, output) {
        const chunks = Object.values(output).filter((file) => file.type === "chunk");
        for (const chunk of chunks)
          if (chunk.code.includes(FILES))
            chunk.code = chunk.code.replace(FILES, () => JSON.stringify(filesOf(chunks, base)));
      },
    },
  };
}

/** For each bundle the files that come after the program itself: their addresses, and their sizes in bytes. */
function filesOf(chunks: readonly Rolldown.OutputChunk[], base: string): BundleFileList {
  const withImports = (chunk: Rolldown.OutputChunk, known = new Set<Rolldown.OutputChunk>()) => {
    if (known.has(chunk)) return known;
    known.add(chunk);
    for (const other of chunks) if (chunk.imports.includes(other.fileName)) withImports(other, known);
    return known;
  };
  const program = new Set(
    chunks.filter(({ isEntry }) => isEntry).flatMap((entry) => [...withImports(entry)]),
  );
  const own = chunks.flatMap((chunk) =>
    chunk.moduleIds
      .filter((id) => id.startsWith(`\0${ONE}`))
      .map((id) => [id.slice(ONE.length + 1), chunk] as const),
  );
  return Object.fromEntries(
    own.map(([name, chunk]) => {
      const files = [...withImports(chunk)].filter((file) => !program.has(file));
      return [
        name,
        Object.fromEntries(files.map((file) => [base + file.fileName, Buffer.byteLength(file.code)])),
      ];
    }),
  );
}
