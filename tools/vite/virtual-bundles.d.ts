declare module "virtual:bundles" {
  import type { BundleLoader } from "#engine";

  const loaders: Readonly<Record<string, BundleLoader>>;
  export default loaders;
}

/** One bundle itself, for whoever can't wait for its loader. */
declare module "virtual:bundle/*" {
  const bundle: Awaited<ReturnType<import("../../engine/assets/bundles").BundleLoader>>["default"];
  export default bundle;
}
