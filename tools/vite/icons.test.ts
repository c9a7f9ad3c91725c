/*
 * Checks icon imports from both ends: one real icon through the configured plugin, then `iconSvg`
 * and `load` called directly. The small set below feeds the direct calls, so its names and sizes
 * decide the expected results.
 */
import crown from "icon:fluent-emoji-flat/crown";
import { describe, expect, it } from "vitest";
import { type IconSet, iconSvg, icons } from "./icons.ts";

const set: IconSet = {
  width: 32,
  height: 32,
  icons: {
    "arrow-left": { body: "<path/>" },
    wide: { body: "<rect/>", width: 64 },
    "playing-card": { body: "" },
    spade: { body: "" },
  },
  aliases: {
    "arrow-right": { parent: "arrow-left", hFlip: true },
    back: { parent: "arrow-right", hFlip: true },
  },
};

describe("icons", () => {
  it("are imported as complete SVG text", () => {
    expect(crown).toMatch(/^<svg xmlns="[^"]+" viewBox="0 0 32 32" width="32" height="32"><g.*<\/svg>$/);
  });

  it("keep their own size and follow what they repeat, mirrored once or back again", () => {
    expect(iconSvg(set, "wide")).toContain('viewBox="0 0 64 32" width="64" height="32"><rect/>');
    expect(iconSvg(set, "arrow-right")).toContain('<g transform="translate(32 0) scale(-1 1)"><path/></g>');
    // `back` flips `arrow-right`, which flips `arrow-left`: two flips cancel, so the path has no
    // group around it.
    expect(iconSvg(set, "back")).toContain('height="32"><path/></svg>');
  });

  it("stop the build at an unknown name and tell the nearest ones", () => {
    expect(() => iconSvg(set, "spades")).toThrow(/no icon "spades".*Near it: spade,/);
    // Eight added letters count as 8 / 4 = 2 because "card" is a whole shared word; otherwise
    // `back`, at 3, would come first.
    expect(() => iconSvg(set, "card")).toThrow(/Near it: playing-card/);
    const { load } = icons() as unknown as { load: (id: string) => string };
    expect(() => load("\0icon:no-such-set/crown")).toThrow(/no icon set "no-such-set"/);
  });
});
