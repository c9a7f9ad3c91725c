import { existsSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path";
import type { Plugin } from "vite";
import type {} from "vitest/config";

/** What a source imports without saying how the file's name ends. */
const IMPORTED = /["'](\.\.?\/|#)([\w./-]+)["']/g;
const ENDINGS = [".ts", ".tsx", "/index.ts"];

/**
 * What a module is made of besides its own text: a plain import becomes a file with an ending, and the settings of
 * TypeScript say how it's read. False for a module that lists files, since any of them may come or go.
 */
export function madeOf(root: string, id: string, code: string): string | false {
  if (code.includes("import.meta.glob")) return false;
  const imported = Array.from(code.matchAll(IMPORTED), ([, start, path]) => {
    const file = start === "#" ? join(root, path!) : join(dirname(id), start!, path!);
    return ENDINGS.findIndex((ending) => existsSync(file + ending));
  });
  return imported.join() + readFileSync(join(root, "tsconfig.json"), "utf8");
}

/**
 * Vitest keeps what it has made of the modules for its next run (`fsModuleCache`), as long as their own texts, the packages
 * and the build's configuration with its plugins stay the same. It has to hear of the rest.
 */
export const keptModules = (root: string): Plugin => ({
  name: "kept-modules",
  configureVitest: ({ experimental_defineCacheKeyGenerator: define }) =>
    define(({ id, sourceCode }) => madeOf(root, id, sourceCode)),
});
