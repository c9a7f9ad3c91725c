declare module "virtual:bundles" {
  import type { BundleLoader } from "#engine";

  const loaders: Readonly<Record<string, BundleLoader>>;
  export default loaders;
}
