import { launchBrowser } from "../browser.ts";
import { startDevServer } from "../dev-server.ts";
import type { measure as Measure } from "./frame.tsx";

declare const measure: typeof Measure;

/** Our scene may cost so much more than the same one in plain PixiJS. */
const ALLOWED = 1.3;

/** Tells what a frame costs, ours and plain PixiJS's, in one run on one machine. */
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
  } finally {
    await browser.close();
    await server.close();
  }
}
