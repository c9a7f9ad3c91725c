import { settings } from "#client/config/settings";
import type { BundleUpdater, Clock } from "#engine";
import type { UpdatableApp } from "./app";
import { AppBundles } from "./app-bundles";
import { fetchBytes } from "./fetch-bytes";

/** What a build says of the bundles that its package doesn't contain. */
const MANIFEST = "project.manifest";

/** Brings bundles to an app. A build without a manifest contains them all. */
export async function openAppBundles({ files }: UpdatableApp, clock: Clock): Promise<BundleUpdater> {
  const answer = await fetch(MANIFEST).catch(() => null);
  const manifest = answer?.ok ? await answer.json() : {};
  return new AppBundles(files, manifest, { server: settings.updateServer, fetch: fetchBytes(clock), clock });
}
