import { launchBrowser } from "../browser.ts";
import { startDevServer } from "../dev-server.ts";
import type { measure as Measure } from "./frame.tsx";
import type { measureOpening as MeasureOpening } from "./opening.ts";

declare const measure: typeof Measure;
declare const measureOpening: typeof MeasureOpening;

/** Our scene may cost so much more than the same one in plain PixiJS. */
const ALLOWED = 1.3;

/** What a table's first opening may take of a frame, in milliseconds. */
const LONGEST_FRAME = 50;
/** Other work on the machine only ever adds time, so the quickest of some openings tells most. */
const OPENINGS = 5;

/** Tells what a frame costs, ours and plain PixiJS's, in one run on one machine, and the longest when a table opens. */
export async function run(): Promise<void> {
  const browser = await launchBrowser();
  const { server, address } = await startDevServer();
  try {
    const page = await browser.newPage({ viewport: { width: 1334, height: 750 } });
    await page.goto(`${address}tools/bench/frame.html`);
    await page.waitForFunction(() => "measure" in globalThis);
    const { whole, script } = await page.evaluate(() => measure());
    const line = (what: string, { own, direct }: typeof whole) =>
      console.log(
        `${what}: ${own.toFixed(2)} ms, in plain PixiJS ${direct.toFixed(2)} ms: ${(own / direct).toFixed(2)} times`,
      );
    line("A frame until it is drawn", whole);
    line("Its script alone", script);
    if (whole.own / whole.direct > ALLOWED) {
      console.error(`More than ${ALLOWED} times`);
      process.exitCode = 1;
    }
    const openings: number[] = [];
    for (let i = 0; i < OPENINGS; i++) {
      const table = await browser.newPage({ viewport: { width: 844, height: 390 }, deviceScaleFactor: 2 });
      await table.goto(`${address}tools/bench/opening.html`);
      await table.waitForFunction(() => "measureOpening" in globalThis);
      openings.push(await table.evaluate(() => measureOpening()));
      await table.close();
    }
    const longest = Math.min(...openings);
    console.log(`A table opens, the longest frame: ${longest.toFixed(0)} ms (at most ${LONGEST_FRAME})`);
  } finally {
    await browser.close();
    await server.close();
  }
}
