/*
 * Opens the gallery page of a dev server in a browser, asks it for the shots that match the filter
 * and saves the pictures it returns. The page finds and draws; this side keeps the time limit, the
 * files and the list of failures. Errors thrown in the page, broken finds and failed shots all
 * land in that one list, which decides the exit code after the loop.
 */
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import { setTimeout } from "node:timers/promises";
import { parseArgs } from "node:util";
import { launchBrowser } from "../browser.ts";
import { startDevServer } from "../dev-server.ts";
import type { gallery as Gallery, Shot } from "./page.ts";

/**
 * Exists only inside the page: functions handed to `page.evaluate` run there and see no variables
 * from here, so the filter and the shot travel as arguments.
 */
declare const gallery: typeof Gallery;

const ROOT = resolve(import.meta.dirname, "../..");

/** Screens to look at: CSS pixels and device pixels for each. */
const SCREENS = {
  design: { width: 1334, height: 750, scale: 1 },
  phone: { width: 844, height: 390, scale: 3 },
  small: { width: 667, height: 375, scale: 3 },
  tablet: { width: 1024, height: 768, scale: 2 },
  desktop: { width: 1920, height: 1080, scale: 1 },
} as const;
type ScreenName = keyof typeof SCREENS;

/** A prefab that takes longer than this hangs, even on a busy machine. */
const LONGEST_MS = 60_000;

const USAGE = `npm run gallery -- [filter] [--screen ${Object.keys(SCREENS).join("|")}]`;

/** Draws what `bundles/` holds to PNG files in gallery/; the exit code is 1 when something could not be drawn. */
export async function run(args: string[]): Promise<number> {
  const { values, positionals } = parseArgs({
    args,
    allowPositionals: true,
    options: { screen: { type: "string", default: "design" } },
  });
  const [filter = ""] = positionals;
  if (!(values.screen in SCREENS)) throw new Error(`There is no screen "${values.screen}". ${USAGE}`);
  const screen = values.screen as ScreenName;
  // `join` drops the empty part, so design shots lie in gallery/ itself and phone shots in
  // gallery/phone/.
  const folder = join(ROOT, "gallery", screen === "design" ? "" : screen);

  const browser = await launchBrowser();
  const { server, address } = await startDevServer();
  const failures: string[] = [];
  const open = async () => {
    const { width, height, scale } = SCREENS[screen];
    const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: scale });
    page.on("pageerror", (error) => failures.push(error.message));
    await page.goto(`${address}tools/gallery/index.html`);
    await page.waitForFunction(() => "gallery" in globalThis);
    const found = await page.evaluate((text) => gallery.find(text), filter);
    return { page, ...found };
  };
  try {
    let { page, shots, broken } = await open();
    failures.push(...broken);
    for (const shot of shots) {
      const name = nameOf(shot);
      const taken = await inTime(page.evaluate((one) => gallery.take(one), shot));
      if (taken) {
        const file = join(folder, `${name}.png`);
        mkdirSync(dirname(file), { recursive: true });
        // The slice still begins with the comma before the base64 data, which Node's decoder
        // skips.
        writeFileSync(file, taken.png.slice(taken.png.indexOf(",")), "base64");
      } else {
        // It may run in circles for ever: the others go on in a page of their own.
        void page.close();
        // Only the page is replaced: the loop keeps its first list of shots, and broken finds are
        // not reported twice.
        ({ page } = await open());
      }
      const wrong = taken?.failures ?? ["It does not come to an end"];
      // An empty picture (○) and the flaws below are shown but leave the exit code alone.
      console.log(`${wrong.length > 0 ? "✗" : taken?.isEmpty ? "○" : "✓"} ${name}`);
      for (const flaw of taken?.flaws ?? []) console.log(`  ${flaw}`);
      failures.push(...wrong.map((what) => `${name}: ${what}`));
    }
    if (shots.length === 0) failures.push(`Nothing in bundles/ matches "${filter}"`);
    for (const failure of failures) console.error(failure);
    return failures.length > 0 ? 1 : 0;
  } finally {
    await browser.close();
    await server.close();
  }
}

/** The result, or null when it takes too long. */
async function inTime<T>(result: Promise<T>): Promise<T | null> {
  const giveUp = new AbortController();
  const late = setTimeout(LONGEST_MS, null, { signal: giveUp.signal }).catch(() => null);
  try {
    return await Promise.race([result, late]);
  } finally {
    // A timer left pending would keep Node running for up to a minute after a quick shot.
    giveUp.abort();
  }
}

/**
 * Slashes in a path become folders: bundle "a", path "b/c" and sample "d" give a/b/c.d.
 */
const nameOf = ({ bundle, path, sample }: Shot): string =>
  `${bundle}/${path}${sample === null ? "" : `.${sample}`}`;
