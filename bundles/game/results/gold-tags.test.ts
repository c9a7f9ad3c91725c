/*
 * Draws each game's `broke` sample on a stage and searches the strings of all labels below it.
 */
import { expect, it } from "vitest";
import mahjong, { samples as mahjongSamples } from "#bundles/mahjong/results";
import zipai, { samples as zipaiSamples } from "#bundles/phz/results";
import { director, instantiate, Label } from "#engine";
import { startStage } from "#engine/testing";

// `\1` makes both amounts agree: 有500金币 passes only with 赢500金币.
it.each([
  ["zipai", zipai, zipaiSamples.broke],
  ["mahjong", mahjong, mahjongSamples.broke],
])("a sheet of %s tells who has no gold left, and why nobody wins more", (_, sheet, show) => {
  // Must come first: without a scene, `?.` would skip `addChild` silently.
  startStage();
  const dialog = instantiate(sheet);
  director.scene?.addChild(dialog);
  show(dialog);
  const texts = dialog.componentsBelow(Label).map(({ string }) => string);
  expect(texts).toContain("破产");
  expect(texts).toContainEqual(expect.stringMatching(/^有([\d,]+)金币，\n最多也只能赢\1金币！$/));
});
