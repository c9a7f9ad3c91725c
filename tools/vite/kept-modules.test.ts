/*
 * Runs `madeOf` against a throwaway folder that changes step by step, collecting the key after
 * each change. Only the files on disk differ between calls, so each new key comes from them and
 * not from the source text.
 */
import { mkdirSync, mkdtempSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, expect, it } from "vitest";
import { madeOf } from "./kept-modules.ts";

const root = mkdtempSync(join(tmpdir(), "modules-"));
afterAll(() => rmSync(root, { recursive: true }));

it("a module isn't kept when what it imports has another ending, or TypeScript other settings", () => {
  const write = (file: string) => writeFileSync(join(root, file), "{}");
  mkdirSync(join(root, "client/hall"), { recursive: true });
  for (const file of ["tsconfig.json", "client/a.ts", "client/hall/b.ts"]) write(file);
  const code = 'import { a } from "../a"; export { b } from "#client/hall/b"; await import("./c");';
  const key = () => madeOf(root, join(root, "client/hall/main.ts"), code);
  // The endings found are 0,0,-1 here, as `c` doesn't exist yet.
  const keys = [key()];
  expect(key()).toBe(keys[0]);
  for (const file of ["client/a.ts", "client/hall/b.ts"]) {
    // The added x turns `.ts` into `.tsx`: the endings become 1,0,-1 and then 1,1,-1.
    renameSync(join(root, file), join(root, `${file}x`));
    keys.push(key());
  }
  // Now `c` is found too, which gives 1,1,0.
  write("client/hall/c.ts");
  keys.push(key());
  writeFileSync(join(root, "tsconfig.json"), '{ "compilerOptions": {} }');
  keys.push(key());
  expect(new Set(keys).size).toBe(keys.length);

  expect(madeOf(root, join(root, "list.ts"), 'import.meta.glob<Table>("./*.ts")')).toBe(false);
});
