/*
 * Tests the loading of font files without a browser or network. A mocked file list says which
 * characters each file holds, and a fake FontFace puts each request into a map, where a test lets
 * it arrive or fail by hand. Every test imports the module anew and registers the fonts, so the
 * two launch files are already being loaded when it starts. Tests that look only at later requests
 * clear the map first.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { onError } from "../core/log";
import { VirtualClock } from "../core/virtual-clock";

const TEXT = "Noto Sans SC";
const TITLE = "Noto Serif SC";

// Each address spells out family, tier and characters, so a request can be recognised by its key.
// The serif family lacks most of the characters, which brings the fallback to the text family into
// play.
vi.mock("virtual:fonts", () => {
  const file = (family: string, tier: string, characters: string) => ({
    family,
    tier,
    url: `${family} ${tier} ${characters}`,
    unicodeRange: Array.from(characters, (character) => `U+${character.codePointAt(0)!.toString(16)}`).join(),
  });
  return {
    default: [
      file("Noto Sans SC", "launch", "登录"),
      file("Noto Sans SC", "game", "碰杠"),
      file("Noto Serif SC", "launch", "登"),
    ],
    rest: {
      "Noto Sans SC": async () => ({
        default: [file("Noto Sans SC", "rest", "龘"), file("Noto Sans SC", "rest", "鳄")],
      }),
      "Noto Serif SC": async () => ({ default: [file("Noto Serif SC", "rest", "鳄")] }),
    },
  };
});

/** The page's fonts: what was asked of the network, and its answers. */
const requests = new Map<string, { arrive: () => void; fail: (error: Error) => void }>();
class FakeFontFace {
  constructor(
    readonly family: string,
    readonly source: string,
  ) {}
  /**
   * The slice strips url(" and ") from the source, leaving the bare address as the key.
   */
  load = () => new Promise<void>((arrive, fail) => requests.set(this.source.slice(5, -2), { arrive, fail }));
}

const asked = () => [...requests.keys()];
/**
 * Promise callbacks that are already due run before setImmediate, so awaiting this lets the module
 * react to an answer.
 */
const settle = () => new Promise((resolve) => setImmediate(resolve));
const never = new Promise(() => {});

describe("fonts of the page", () => {
  let fonts: typeof import("./fonts");
  const errors = vi.fn();
  let clock: VirtualClock;

  beforeEach(async () => {
    vi.stubGlobal("FontFace", FakeFontFace);
    vi.stubGlobal("document", { fonts: { add: () => {}, delete: () => {} } });
    // Families and their loading states live in the module itself, so without this they would leak
    // from one test into the next. The log is imported again below to get the same fresh copy that
    // the fonts report to.
    vi.resetModules();
    requests.clear();
    errors.mockClear();
    fonts = await import("./fonts");
    const log = await import("../core/log");
    log.onError(errors);
    clock = new VirtualClock();
    fonts.registerFonts(clock);
  });
  afterEach(() => {
    onError();
    vi.unstubAllGlobals();
  });

  it("have the first screen's characters first, and nothing else unasked", async () => {
    const ready = vi.fn();
    void fonts.fontsReady(never).then(ready);
    expect(asked()).toEqual([`${TEXT} launch 登录`, `${TITLE} launch 登`]);
    requests.get(`${TEXT} launch 登录`)!.arrive();
    await settle();
    expect(ready).not.toHaveBeenCalled();
    requests.get(`${TITLE} launch 登`)!.arrive();
    await settle();
    expect(ready).toHaveBeenCalled();
    // The line break is in no file, but control characters are passed over and do not hold up the
    // answer.
    expect(fonts.needGlyphs(TEXT, "登录\n")).toBe(true);
    expect(asked()).toHaveLength(2);
  });

  it("load a file once when a text needs it, and tell what can be drawn now", async () => {
    const loaded = vi.fn();
    fonts.onFontsLoaded((isNew) => {
      loaded(isNew(TEXT, "自摸碰"), isNew(TEXT, "登录"));
      // The display family lacks one of them.
      loaded(isNew(TITLE, "杠"), isNew(TITLE, "登"));
    });
    requests.clear();
    // With the last argument true the call only looks: it starts no request, not even for the list
    // of rare characters.
    expect([fonts.needGlyphs(TEXT, "碰", true), fonts.needGlyphs(TITLE, "鳄", true)]).toEqual([false, false]);
    expect(asked()).toEqual([]);
    expect([fonts.needGlyphs(TEXT, "碰"), fonts.needGlyphs(TEXT, "碰杠")]).toEqual([false, false]);
    expect(asked()).toEqual([`${TEXT} game 碰杠`]);
    requests.get(`${TEXT} game 碰杠`)!.arrive();
    await settle();
    expect(loaded.mock.calls).toEqual([
      [true, false],
      [true, false],
    ]);
    expect(fonts.needGlyphs(TEXT, "杠")).toBe(true);
  });

  it("find a rare character in its own slice, or in the text family when a display family lacks it", async () => {
    requests.clear();
    // Neither character is in a known file, so the list of the serif family is fetched first. It
    // has only one of them; the other leads on to the list of the text family.
    expect(fonts.needGlyphs(TITLE, "鳄龘")).toBe(false);
    await settle();
    expect(asked()).toEqual([`${TITLE} rest 鳄`, `${TEXT} rest 龘`]);
    for (const { arrive } of requests.values()) arrive();
    await settle();
    expect(fonts.needGlyphs(TITLE, "鳄龘")).toBe(true);
    // No file has this character, and once the list is settled that counts as ready, since nothing
    // better can come.
    expect(fonts.needGlyphs(TEXT, "🦖")).toBe(true);
  });

  it("never hold up the first screen: a failed file and a passed limit both let it go on", async () => {
    await fonts.fontsReady(Promise.resolve());
    const ready = fonts.fontsReady(never, "登录");
    requests.get(`${TEXT} launch 登录`)!.fail(new Error("offline"));
    await ready;
    expect(errors).toHaveBeenCalledTimes(1);
  });

  it("ask for a lost file until it comes, and texts with stand-ins hear of it", async () => {
    const file = `${TEXT} game 碰杠`;
    const loaded = vi.fn();
    fonts.onFontsLoaded((isNew) => loaded(isNew(TEXT, "碰")));
    expect(fonts.needGlyphs(TEXT, "碰")).toBe(false);
    // Each advance covers even the longest pause of 30 seconds. Until then the file counts as
    // lost, and asking for its characters starts no second request.
    for (let i = 0; i < 9; i++) {
      requests.get(file)!.fail(new Error("offline"));
      requests.delete(file);
      await settle();
      expect([fonts.needGlyphs(TEXT, "碰"), requests.has(file)]).toEqual([false, false]);
      clock.advance(30_000);
      await settle();
    }
    requests.get(file)!.arrive();
    await settle();
    expect(loaded).toHaveBeenCalledExactlyOnceWith(true);
    expect(fonts.needGlyphs(TEXT, "碰")).toBe(true);
    // Only the first of the nine failures is reported.
    expect(errors).toHaveBeenCalledTimes(1);
  });
});
