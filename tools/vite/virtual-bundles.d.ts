declare module "virtual:bundles" {
  import type { BundleLoader } from "#engine";

  const loaders: Readonly<Record<string, BundleLoader>>;
  export default loaders;
  /** By bundle: the addresses of its files in the built page, and their sizes in bytes. Empty on a developer's server. */
  export const files: Readonly<Record<string, Readonly<Record<string, number>>>>;
}

/** One bundle itself, for whoever can't wait for its loader. */
declare module "virtual:bundle/*" {
  const bundle: Awaited<ReturnType<import("../../engine/assets/bundles").BundleLoader>>["default"];
  export default bundle;
}
