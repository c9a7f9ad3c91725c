/*
 * Checks how a bundle turns its modules, drawings and files into assets that are found by path,
 * and how the registry loads bundles. Bundles are built from plain objects, so no real assets are
 * needed.
 */
import { describe, expect, it } from "vitest";
import { atlas, picture } from "../pictures/picture";
import { calls } from "../sound/sound";
import { Bundle, type BundleFiles, Bundles } from "./bundles";

const square = { width: 10, height: 10, draw: () => {} };
const files = (some: Partial<BundleFiles>): BundleFiles => ({ modules: {}, svgs: {}, files: {}, ...some });

describe("a bundle", () => {
  it("has its assets by path, the members of families one step below", () => {
    const bundle = new Bundle(
      "poker",
      files({
        modules: {
          "cards.ts": { default: atlas({ ace: square }) },
          "voices/man.ts": { default: calls("man", { pass: "不要" }) },
        },
        svgs: { "fish.svg": '<svg viewBox="0 0 60 40"></svg>' },
      }),
    );
    expect(bundle.picture("cards/ace")?.path).toBe("poker/cards/ace");
    expect(bundle.sound("voices/man/pass")?.recipe).toEqual({ words: "不要", voice: "man" });
    expect(bundle.picture("fish")).toMatchObject({ width: 60, height: 40 });
    // A family is no asset itself, so its own path gives null and only its members are found.
    expect([bundle.prefab("cards"), bundle.picture("cards")]).toEqual([null, null]);
  });

  it("takes files in place of recipes, wherever those are used", () => {
    const [wheel, cards] = [picture(square), atlas({ ace: square })];
    const modules = { "wheel.ts": { default: wheel }, "cards.ts": { default: cards } };
    const addresses = { "wheel.png": "/w.png", "cards/ace.png": "/a.png", "gong.mp3": "/g.mp3" };
    const bundle = new Bundle("hall", files({ modules, files: addresses }));
    // The addresses are read from the recipe objects themselves: code that imports wheel directly
    // gets the file too. A sound may come without a recipe, but a picture may not.
    expect([wheel.file, cards.ace.file, bundle.sound("gong")?.file]).toEqual(["/w.png", "/a.png", "/g.mp3"]);
    expect(() => new Bundle("hall", files({ files: { "photo.png": "/p.png" } }))).toThrow(
      "bundles/hall/photo.png needs a recipe",
    );
  });
});

it("bundles load once, and again after a failure", async () => {
  const bundles = new Bundles();
  let fetched = 0;
  const hall = async () => {
    fetched += 1;
    if (fetched === 1) throw new Error("no network");
    return { default: files({}) };
  };
  bundles.register({ hall });
  await expect(bundles.load("hall")).rejects.toThrow("no network");
  // Both calls come before the load has ended and share it. With the failed one that makes two
  // fetches, which shows that a failure isn't kept.
  const [first, second] = await Promise.all([bundles.load("hall"), bundles.load("hall")]);
  expect([first, fetched, bundles.loaded("hall")]).toEqual([second, 2, first]);
  await expect(bundles.load("hal")).rejects.toThrow('no bundle "hal"; there are: hall');
});
