import { settings } from "#client/config/settings";
import { readRecord } from "#client/framework/read-record";
import type { BundleUpdater, Clock } from "#engine";
import type { UpdatableApp } from "./app";
import { AppBundles } from "./app-bundles";
import type { Archive } from "./downloads";
import { fetchBytes } from "./fetch-bytes";

/** What a build says of the bundles that its package doesn't contain. */
const MANIFEST = "project.manifest";

/** Brings bundles to an app. A build without a manifest, or with one that can't be read, contains them all. */
export async function openAppBundles({ files }: UpdatableApp, clock: Clock): Promise<BundleUpdater> {
  const text = await fetch(MANIFEST)
    .then((answer) => (answer.ok ? answer.text() : ""))
    .catch(() => "");
  const manifest = readRecord(text) as Readonly<Record<string, Archive>>;
  return new AppBundles(files, manifest, { server: settings.updateServer, fetch: fetchBytes(clock), clock });
}
