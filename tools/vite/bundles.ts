import { readdirSync } from "node:fs";
import { dirname, resolve } from "node:path";
import type { Plugin } from "vite";

const LIST = "virtual:bundles";
const ONE = "virtual:bundle/";

/**
 * Makes every folder below `bundles/` a bundle of the build: `virtual:bundles` is the list of their loaders, and what
 * lies in a folder becomes one chunk that is fetched when the bundle is first needed. A new folder needs no entry.
 *
 * On a developer's server, a saved file renews the bundles that use it in the running page.
 */
export function bundles(folder: string): Plugin {
  let isServed = false;
  return {
    name: "bundles",
    configResolved(config) {
      isServed = config.command === "serve";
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
        return `export default { ${loaders.join(", ")} };`;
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
  };
}
