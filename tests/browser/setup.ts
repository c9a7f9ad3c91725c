import type { TestProject } from "vitest/node";
import { findChromium, type Program } from "#tools/browser";

declare module "vitest" {
  interface ProvidedContext {
    chromium: Program;
  }
}

/** Once, before the files start: on a new machine the browser has to be unpacked first. They all get the same one. */
export default async function setup({ provide }: TestProject): Promise<void> {
  provide("chromium", await findChromium());
}
