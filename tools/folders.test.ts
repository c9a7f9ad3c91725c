/*
 * Reads the project's source files as text and checks three things: which folder imports from
 * which, that no files import each other in a circle, and that time is read in one place only. The
 * first two turn every import into a path from the root, so that aliases and relative names can be
 * compared with the same patterns. Nothing is run or parsed; regular expressions find the imports,
 * and they expect double quotes.
 */
import { readdirSync, readFileSync } from "node:fs";
import { dirname, relative, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { describe, expect, it } from "vitest";

/**
 * Ends with a slash, because the URL names a folder, so `root + path` below is a whole path.
 */
const root = fileURLToPath(new URL("..", import.meta.url));
/**
 * Backslashes become slashes first, since all patterns here are written with slashes. Tests,
 * benches and testing folders are left out and may import what they like.
 */
const sources = readdirSync(root, { recursive: true, encoding: "utf8" })
  .map((path) => path.replaceAll("\\", "/"))
  .filter((path) => /^(engine|protocol|client|games|bundles|server)\/.*\.tsx?$/.test(path))
  .filter((path) => !/\.(test|bench)\.tsx?$|\/testing\//.test(path));

/** Who may use whom: the first line whose folder fits a file holds. Everybody may use their own folder and packages. */
const rules: readonly [folder: RegExp, mayUse: RegExp][] = [
  [/^engine\/view\//, /^engine\//],
  [/^engine\//, /^engine\/(?!view\/)/],
  [/^protocol\//, /^protocol\//],
  [/^games\/.+\/table\//, /^(engine\/(?!view\/)|protocol\/|client\/|games\/(?!.+\/server\/))/],
  [/^games\/.+\/server\//, /^(protocol|server)\/|^games\/(?!.+\/table\/)|^engine\/core\/clock/],
  [
    /^games\/([^/]+\/(rules|options)\b|shared\/)/,
    /^games\/([^/]+\/(rules|options)\b|shared\/(?!.+\/(table|server)\/))|^protocol\//,
  ],
  [/^games\//, /^(engine\/(?!view\/)|protocol\/|client\/|games\/)/],
  [/^client\/main/, /^/],
  [/^client\//, /^(engine\/(?!view\/)|protocol\/|client\/|games\/)/],
  [/^bundles\/kit\//, /^(engine\/(?!view\/)|bundles\/kit\/)/],
  [/^bundles\//, /^(engine\/(?!view\/)|protocol\/|client\/|games\/|bundles\/)/],
  [/^server\//, /^(server|protocol|games)\/|^engine\/core\/clock/],
];

/**
 * Finds `from "x"`, `import "x"` and `import("x")`, types included. `matchAll` works on a copy of
 * the expression, so sharing a global one between files carries no position over.
 */
const ANY = /(?:from|import)\s*\(?\s*"([^"]+)"/g;
/** Without types, which are gone when the program runs, and without what is loaded later. */
const AT_START = /^(?:import|export)(?! type)\s[^;]*?"([^"]+)";/gm;

/** Paths from the root of everything of the project that the file imports. */
function importsOf(path: string, text: string, imports = ANY): string[] {
  // From `games/thl/rules/a.ts`, the name `#protocol/const` becomes `protocol/const`, and
  // `./groups` becomes `games/thl/rules/groups`. Any other name is a package and drops out.
  return [...text.matchAll(imports)]
    .map(([, name]) => name!)
    .map((name) => {
      if (name === "#engine") return "engine/index";
      if (name.startsWith("#")) return name.slice(1);
      return name.startsWith(".")
        ? relative(root, resolve(root, dirname(path), name)).replaceAll("\\", "/")
        : null;
    })
    .filter((name) => name !== null);
}

describe("the folders", () => {
  it("use one another only as ARCHITECTURE.md says", () => {
    const wrong = sources.flatMap((path) => {
      // The order of the rules matters: a file in a game's `table` folder must meet that rule
      // before the general one for `games`. The last rule of each folder catches the rest, so
      // every source finds one; a new top folder in `sources` needs a rule, too.
      const mayUse = rules.find(([folder]) => folder.test(path))![1];
      const used = importsOf(path, readFileSync(root + path, "utf8"));
      return used.filter((name) => !mayUse.test(name)).map((name) => `${path} uses ${name}`);
    });
    expect(wrong).toEqual([]);
  });

  it("hold no files that need one another in a circle", () => {
    // The keys lose their extension because imports are written without one; otherwise no import
    // would find its file.
    const used = new Map(
      sources.map((path) => [
        path.replace(/\.tsx?$/, ""),
        importsOf(path, readFileSync(root + path, "utf8"), AT_START),
      ]),
    );
    // Files from which no circle can be reached. They are kept across all starting points, so that
    // each file's imports are followed only once.
    const done = new Set<string>();
    // Goes down the imports, with `way` as the files passed so far. If a uses b, b uses c and c
    // uses b, the way is a, b, c when b comes again, and the answer is b, c, b, without the a that
    // only leads there. Names that are not among the sources have no imports and end the search.
    const circleFrom = (path: string, way: readonly string[] = []): readonly string[] | null => {
      if (way.includes(path)) return [...way.slice(way.indexOf(path)), path];
      if (done.has(path)) return null;
      for (const next of used.get(path) ?? []) {
        const circle = circleFrom(next, [...way, path]);
        if (circle) return circle;
      }
      done.add(path);
      return null;
    };
    for (const path of used.keys()) expect(circleFrom(path)).toBeNull();
  });

  it("take all time from the clock", () => {
    // Only `new Date()` with empty brackets reads the present time; with an argument it converts a
    // given one and is allowed.
    const other =
      /\b(setTimeout|setInterval|requestAnimationFrame|Date\.now|performance\.now)\b|new Date\(\)/;
    // The clock itself has to use these functions. Comments are removed first, so that merely
    // mentioning one is no offence.
    const wrong = sources
      .filter((path) => path !== "engine/core/clock.ts")
      .filter((path) =>
        other.test(readFileSync(root + path, "utf8").replace(/\/\/.*|\/\*[\s\S]*?\*\//g, "")),
      );
    expect(wrong).toEqual([]);
  });
});
