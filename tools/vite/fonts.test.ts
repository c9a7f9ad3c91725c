/*
 * Checks the way of characters from source texts into the tiers of font files: reading texts,
 * choosing them for a family, sharing characters out and writing them as CSS ranges. The tests of
 * font files share one small project, written to a temporary folder before them and removed
 * afterwards. `fontFiles` reads it once, and `tiersOf` looks characters up in the result, so a
 * changed sample text can move what several tests expect.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { afterAll, beforeAll, describe, expect, it } from "vitest";
import { fonts, MEASURED } from "#engine/text/fonts";
import { editions } from "#protocol/editions";
import { FAMILIES, type FontFile, fontFiles, textsFor } from "./font-files.ts";
import { textsOf } from "./texts.ts";
import { shareOut, unicodeRange } from "./tiers.ts";

const chinese = (texts: readonly string[]) =>
  texts
    .join("")
    .match(/\p{Script=Han}/gu)
    ?.join("") ?? "";

describe("texts in sources", () => {
  it.each([
    [
      "a.ts",
      `// 注释
      const a: string = "碰" + \`第\${/* 释 */ n}局\` + "\\u80e1"; const b = { 杠: 1 };`,
      "碰第局胡杠",
    ],
    ["a.tsx", "export default <Label string='登录'>{/* 注 */}确定</Label>;", "登录确定"],
    ["a.json", '{ "\\u78b0": ["胡", { "a": "杠" }] }', "胡杠碰"],
    ["a.svg", '<svg><!-- 注释 --><text id="天">地</text></svg>', "天地"],
    ["half-written.ts", "const a = '碰", "碰"],
    ["half-written.json", '{ "a": "碰"', "碰"],
  ])("are found in %s without its comments", (file, code, found) => {
    // Sorting makes the order of texts irrelevant, but a character found twice would still fail.
    expect([...chinese(textsOf(file, code))].sort()).toEqual([...found].sort());
  });

  it("count for a display font when they are short and its file speaks of it", () => {
    const sources = [
      { code: "font='brush'", texts: ["胡了", "这是一句很长的话"] },
      { code: "", texts: ["确定"] },
    ];
    // The long sentence has 8 Chinese characters, over the limit of 4; the other texts have 2.
    expect(textsFor({ longest: 4 }, sources)).toEqual(["胡了", "确定"]);
    // 确定 is short enough, but the code of its file does not match `mention`, which rules out the
    // whole file.
    expect(textsFor({ longest: 4, mention: /brush/ }, sources)).toEqual(["胡了"]);
  });
});

describe("font files", () => {
  const root = mkdtempSync(join(tmpdir(), "fonts-"));
  // 登 stands in three places to show that the earliest tier wins.
  const sources = {
    "bundles/main/scenes/Loading.ts": "'登录'",
    "protocol/editions.ts": "'澄舟字牌'; '澄舟三打哈'",
    "client/start/failure.ts": "'登失败'",
    "games/x/calls.ts": "'登杠龃'",
    "games/x/calls.test.ts": "'鸟'",
  };
  let files: FontFile[];
  const tiersOf = (family: string, character: string) =>
    files
      .filter((file) => file.family === family && file.glyphs.has(character.codePointAt(0)!))
      .map(({ tier }) => tier);

  beforeAll(async () => {
    for (const [file, code] of Object.entries(sources)) {
      mkdirSync(dirname(join(root, file)), { recursive: true });
      writeFileSync(join(root, file), code);
    }
    // Without `small` no font is cut, yet the characters are shared out in the same way.
    files = await fontFiles(root, false, editions.otzp.title);
  });
  afterAll(() => rmSync(root, { recursive: true }));

  it("serve the families that the engine names", () => {
    expect(FAMILIES.map(({ family }) => family).sort()).toEqual(Object.values(fonts).sort());
  });

  it("put each character into the first tier that needs it", () => {
    const tiers = (text: string) => Array.from(text, (character) => tiersOf(fonts.text, character).join());
    // No sample holds 8 or ，: they come from the characters that `fontFiles` adds to the start
    // tier itself.
    expect(tiers("登败8，")).toEqual(["launch", "start", "start", "start"]);
    expect(tiers("杠")).toEqual(["game"]);
    // Other editions have other titles.
    expect(tiers("澄舟字哈")).toEqual(["launch", "launch", "launch", "game"]);
    // In no source, only in a test, and missing from the face that the first tiers are cut from.
    expect(tiers("龘鸟龃")).toEqual(["rest", "rest", "rest"]);
    // A display font without the glyph must not promise it.
    expect(tiersOf(fonts.brush, "龘")).toEqual([]);
  });

  it("measure the first screen with a character of their own", () => {
    for (const family of Object.values(fonts)) expect(tiersOf(family, MEASURED)).toEqual(["launch"]);
  });

  it("never share a character, and lose none", () => {
    const glyphs = (text: string) => new Set(Array.from(text, (character) => character.codePointAt(0)!));
    const texts = { launch: ["a"], start: ["ab"], game: ["bc"], more: ["ex"] };
    // The face lacks x, so x stays in its slice although a text has it. No text needs d, so its
    // slice keeps it, and y, which two slices offer, goes to the first.
    const { rest, ...tiers } = shareOut(texts, glyphs("abcde"), ["ax", "dy", "yz"].map(glyphs));
    expect(tiers).toEqual({ launch: glyphs("a"), start: glyphs("b"), game: glyphs("c"), more: glyphs("e") });
    expect(rest).toEqual(["x", "dy", "z"].map(glyphs));

    for (const family of Object.values(fonts)) {
      const own = files.filter((file) => file.family === family).flatMap((file) => [...file.glyphs]);
      expect(new Set(own).size).toBe(own.length);
    }
  });

  it("declare their characters as CSS reads them", () => {
    // The input is unsorted on purpose; 4e03 stands alone because 4e02 is missing.
    expect(unicodeRange(new Set([0x4e01, 0x20, 0x4e00, 0x21, 0x4e03, 0x1f004]))).toBe(
      "U+20-21,U+4e00-4e01,U+4e03,U+1f004",
    );
  });
});
