import { readdirSync, readFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { gzipSync } from "node:zlib";
import { expect, it } from "vitest";

const PAGE = resolve(import.meta.dirname, "../../dist/client");

const kilobytes = (files: string[], packed: (content: Buffer) => Buffer): number =>
  files.reduce((sum, file) => sum + packed(readFileSync(join(PAGE, file))).length / 1000, 0);

it("is there soon, also on an old phone", () => {
  // What the page names at its head is loaded before anything can be seen.
  const scripts = [...readFileSync(join(PAGE, "index.html"), "utf8").matchAll(/"\/(assets\/[^"]+\.js)"/g)];
  expect(scripts.length).toBeGreaterThan(0);
  // On a phone each further file costs a way there and back.
  expect(scripts.length).toBeLessThan(4);
  expect(
    kilobytes(
      scripts.map(([, file]) => file!),
      gzipSync,
    ),
  ).toBeLessThan(200);

  const fonts = readdirSync(join(PAGE, "assets/fonts"), { recursive: true, encoding: "utf8" });
  const first = fonts
    .filter((file) => /-launch-\w+\.woff2$/.test(file))
    .map((file) => `assets/fonts/${file}`);
  expect(first).toHaveLength(3);
  expect(kilobytes(first, (font) => font)).toBeLessThan(40);
});

it("can be read by phones of 2022", () => {
  const scripts = readdirSync(PAGE, { recursive: true, encoding: "utf8" }).filter((file) =>
    file.endsWith(".js"),
  );
  expect(scripts.length).toBeGreaterThan(10);
  // Static blocks, expressions that look behind, and lists that are copied with a change.
  const unread = /\bstatic\s*\{|\(\?<[=!]|\.(with|toSorted|toReversed|toSpliced)\(/;
  expect(scripts.filter((file) => unread.test(readFileSync(join(PAGE, file), "utf8")))).toEqual([]);
  // Nor widths that styles compare by a sign: no game would lie on its side there.
  expect(readFileSync(join(PAGE, "index.html"), "utf8")).not.toMatch(/@media[^{]*[<>]/);
});
