/*
 * Checks what the engine draws and where it puts input fields, with a small test scene served in
 * place of the game. The tests steer the page through the global stage and compare coarse samples
 * of brightness instead of exact pictures, so slight differences in smoothing pass. One page in
 * lobby size serves the drawing tests and the sound, while each phone test opens a page of its
 * own. Errors of all these pages gather in one list that is never emptied, so an early one also
 * fails the later tests that look at it.
 */
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import type { Browser, BrowserContextOptions, Page } from "playwright-core";
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, inject, it } from "vitest";
import { launchBrowser } from "#tools/browser";
import { startDevServer } from "#tools/dev-server";
import type { stage as Stage } from "./screen";

declare const stage: typeof Stage;

/** The game's own page, with a scene in place of the game. */
const PAGE = readFileSync(resolve(import.meta.dirname, "../../index.html"), "utf8").replace(
  "/client/main.ts",
  "/tests/browser/screen.tsx",
);

const LOBBY = { width: 1334, height: 750 };
const DESKTOP = { width: 2668, height: 1500 };

let served: Awaited<ReturnType<typeof startDevServer>>;
let browser: Browser;
let page: Page;
const errors: string[] = [];

beforeAll(async () => {
  browser = await launchBrowser(inject("chromium"));
  served = await startDevServer();
  page = await openStage({ viewport: LOBBY });
}, 60_000);

afterAll(async () => {
  await browser?.close();
  await served?.server.close();
});

const openStage = async (options: BrowserContextOptions): Promise<Page> => {
  const page = await browser.newPage(options);
  page.on("pageerror", (error) => errors.push(error.message));
  page.on("console", (message) => message.type() === "error" && errors.push(message.text()));
  // The dev server still delivers the modules; the page's own address alone is answered from here.
  await page.route(served.address, (route) => route.fulfill({ contentType: "text/html", body: PAGE }));
  await page.goto(served.address);
  // The scene's module sets the global in its last statement, after the view is open and the fonts
  // are there, so from here on all its calls work.
  await page.waitForFunction(() => "stage" in globalThis);
  return page;
};

const look = () => page.evaluate(() => stage.look());

const resize = async (size: typeof LOBBY) => {
  await page.setViewportSize(size);
  // The canvas follows the window a little later, and a look before that would still see the old
  // size.
  await page.waitForFunction((width) => document.querySelector("canvas")!.width === width, size.width);
};

/** How far two looks are apart where they differ most: 0 to 765. */
const difference = (one: readonly number[], other: readonly number[]) =>
  Math.max(...one.map((brightness, i) => Math.abs(brightness - other[i]!)));

it("shows the same whatever happens to the page", async () => {
  await page.evaluate(({ width, height }) => stage.begin(width, height), LOBBY);
  const first = await look();
  await page.evaluate(() => stage.show(false));
  // Red, green and blue are added up, so a spot ranges from 0 to 765. Where a bright card
  // vanishes, the difference is far above the 60 that count as the same below.
  expect(difference(await look(), first), "hidden").toBeGreaterThan(300);

  // Everything is drawn anew for the larger window, but what is hidden.
  await resize(DESKTOP);
  // This frame is drawn while all is hidden, so what is shown next has to be made for the new size
  // at that moment.
  await look();
  await page.evaluate(() => stage.show(true));
  expect(difference(await look(), first), "shown in a larger window").toBeLessThan(60);

  await page.evaluate(() => stage.loseGraphicsCard());
  expect(difference(await look(), first), "with the graphics card back").toBeLessThan(60);

  await resize(LOBBY);
  // Another design size changes the scale at which the same pictures are drawn. The scene in the
  // first size must not keep anything of it.
  await page.evaluate(() => stage.begin(1280, 720));
  await look();
  await page.evaluate(({ width, height }) => stage.begin(width, height), LOBBY);
  expect(difference(await look(), first), "after a scene of another size").toBeLessThan(60);
  expect(errors).toEqual([]);
});

it("shows the same in a window that somebody is still making larger", async () => {
  await page.evaluate(({ width, height }) => stage.begin(width, height), LOBBY);
  const first = await look();
  await resize({ width: 600, height: 338 });
  await look();
  // The window passes through a size in between, and nobody looks until it has reached the last
  // one.
  for (const size of [{ width: 1000, height: 563 }, LOBBY]) await resize(size);
  expect(difference(await look(), first)).toBeLessThan(60);
  expect(errors).toEqual([]);
});

it("shows each part of a long text as soon as it comes into view", async () => {
  const read = async (lines: number) => {
    await page.evaluate((by) => stage.read(by), lines);
    return look();
  };
  const first = await read(0);
  // All 30 lines read the same, so after a scroll by whole lines the window must look as it did at
  // first. By 12.5 lines the gaps stand where the digits were, which proves that the text moves at
  // all.
  expect(difference(await read(12.5), first), "between the lines").toBeGreaterThan(100);
  for (const lines of [1, 12, 26]) expect(difference(await read(lines), first)).toBeLessThan(60);
  // Back at the top, most of the lines lie outside the window when the picture is taken.
  await read(0);
  const lines = await page.evaluate(() => stage.photograph());
  // Each number adds up the opacity of ten pixels of one line, from 0 to 2550. The smallest one
  // decides, so a single missing line is enough to fail.
  expect(Math.min(...lines), "what can't be seen is in the picture, too").toBeGreaterThan(300);
  expect(errors).toEqual([]);
});

describe("on a phone", () => {
  let phone: Page;

  beforeEach(async () => {
    phone = await openStage({ viewport: { width: 390, height: 844 }, hasTouch: true });
    await phone.evaluate(() => stage.fillIn());
  });

  afterEach(() => phone.close());

  /** How large the game is on a page of that size, and from where to where down the page the open field reaches. */
  const seenAt = async (width: number, height: number) => {
    await phone.setViewportSize({ width, height });
    await phone.waitForFunction((now) => innerHeight === now, height);
    // The timer set within a frame runs after that frame, so what the page does about its new size
    // at the next drawing is done by then.
    await phone.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
    return phone.evaluate(() => {
      // The engine has to run a frame of its own before the field stands where the new size puts
      // it.
      stage.look();
      // The client size leaves out a rotation by CSS, so a game on its side still tells its long
      // side first. The field's rectangle counts the rotation in and is measured down the page.
      const { clientWidth, clientHeight } = document.querySelector("canvas")!;
      const field = document.querySelector("input")?.getBoundingClientRect();
      return {
        game: [clientWidth, clientHeight],
        field: field && [field.top, field.bottom].map(Math.round),
      };
    });
  };

  it("lies on its side where the page is upright, and fingers reach what they see", async () => {
    await phone.touchscreen.tap(300, 510);
    expect(await seenAt(390, 844)).toEqual({ game: [844, 366], field: [495, 642] });
    expect(await phone.evaluate(() => document.elementFromPoint(300, 510)?.tagName)).toBe("INPUT");
    // The field reaches from 495 to 642: the tap at 510 hit it, and this one at 480 lies 15 pixels
    // above it and closes it.
    await phone.touchscreen.tap(300, 480);
    // With no field named here, an open one would fail the comparison; an undefined one passes.
    expect(await seenAt(390, 844)).toEqual({ game: [844, 366] });
  });

  it("keeps its size above a keyboard, and puts that away when the phone is turned", async () => {
    const game = [844, 366];
    await phone.touchscreen.tap(300, 510);
    // A keyboard is played by a lower page of the same width. The field moves up until its lower
    // edge is 12 pixels above the keyboard: 500 gives 488, and 300 gives 288. The game keeps its
    // size meanwhile.
    expect(await seenAt(390, 500)).toEqual({ game, field: [342, 488] });
    // Now the page is wider than high.
    expect(await seenAt(390, 300)).toEqual({ game, field: [142, 288] });
    // The width has changed, too, so this counts as a turn: the field is gone and the game fills
    // what is left.
    expect(await seenAt(844, 190)).toEqual({ game: [844, 190] });
    expect(await seenAt(844, 390)).toEqual({ game: [844, 390] });

    await phone.touchscreen.tap(570, 90);
    // The same 12 pixels hold for a phone on its side, 100 giving 88. Where the field's upper edge
    // lies is left open.
    expect(await seenAt(844, 100)).toEqual({ game: [844, 390], field: [expect.any(Number), 88] });
    expect(await seenAt(390, 500)).toEqual({ game: [500, 366] });
    expect(await seenAt(390, 844)).toEqual({ game });
  });

  it("keeps clear of the camera, and of the bar that belongs to the phone", async () => {
    // The insets are set through Chromium's own protocol, so this test needs that browser.
    const session = await phone.context().newCDPSession(phone);
    const cover = (insets: object) => session.send("Emulation.setSafeAreaInsetsOverride", { insets });
    const covered = () => phone.evaluate(() => stage.covered());
    await cover({ left: 47, right: 47 });
    expect(await seenAt(844, 390)).toEqual({ game: [844, 390] });
    expect(await covered()).toEqual({ left: 47, right: 47 });
    // The sides are merely reported and the game still reaches below them, but the bar at the
    // bottom takes its height away: 390 less 21 is 369.
    await cover({ left: 47, right: 47, bottom: 21 });
    expect(await seenAt(844, 390)).toEqual({ game: [844, 369] });
    await cover({ top: 47, bottom: 34 });
    expect(await seenAt(390, 844)).toEqual({ game: [844, 366] });
    // On an upright page the game lies on its side, so the page's top is the game's left and the
    // page's bottom its right.
    expect(await covered()).toEqual({ left: 47, right: 34 });
  });

  afterAll(() => expect(errors).toEqual([]));
});

it("is heard to call where the device can't speak", async () => {
  // Browsers may hold sound back until somebody has touched the page.
  await page.mouse.click(1, 1);
  // The call completes when the sound reports its end, so a sound that never does lets the test
  // run out of time.
  await page.evaluate(() => stage.call("碰"));
  expect(errors).toEqual([]);
});
