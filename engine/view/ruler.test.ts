/*
 * Compares the ruler's sums with a fake canvas, 100 for a Chinese stretch and 60 for each other
 * character, and counts how often it is asked.
 */
import { afterEach, expect, it, vi } from "vitest";
import type { FontStyle } from "../text/fonts";
import { Ruler } from "./ruler";

afterEach(() => vi.unstubAllGlobals());

it("measures letters once for all sizes, and Chinese characters once for all", () => {
  let wide = 100;
  const measureText = vi.fn((text: string) => ({ width: text >= "\u4e00" ? wide : text.length * 60 }));
  vi.stubGlobal("document", { createElement: () => ({ getContext: () => ({ measureText }) }) });
  const ruler = new Ruler();
  const look: FontStyle = { font: "text", size: 20, bold: false, spacing: 0 };
  expect(ruler.widthOf("房号683请进", look)).toBe(4 * 20 + 3 * 12);
  expect(ruler.widthOf("三打哈683", { ...look, size: 30, spacing: 2 })).toBe(3 * 30 + 3 * 18 + 6 * 2);
  // One question was for the Chinese characters and one for "683": neither size nor spacing is
  // part of the key.
  expect(measureText).toHaveBeenCalledTimes(2);
  expect(ruler.widthOf("", look)).toBe(0);

  wide = 102;
  ruler.widthOf("三", { ...look, font: "title" });
  expect(measureText, "another font").toHaveBeenCalledTimes(3);
  ruler.forget();
  // The kept 100 would still give 20.
  expect(ruler.widthOf("三", look)).toBe(20.4);
});
