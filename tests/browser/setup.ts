import { findChromium } from "#tools/browser";

/** Once, before the files start: on a new machine the browser has to be unpacked first. */
export default async function setup(): Promise<void> {
  await findChromium();
}
