import { BundleInfo } from "#client/config/bundle-info";
import { bundles } from "#engine";

/** What the lobby shows, the scene itself first. */
const LOBBY: readonly string[] = [
  BundleInfo.NEWHALL,
  BundleInfo.HALL,
  BundleInfo.PREFABS2,
  BundleInfo.LOBBYGOLDROOM,
  BundleInfo.PREFABS1,
];

/** Fetches what comes next while the player still types. */
export const preloads = {
  /** The first screen is complete. Whatever loads before that slows it down. The start of the program sets it. */
  firstScreen: Promise.resolve() as Promise<unknown>,

  /** One after the other. What fails now is loaded, or its failure shown, when the player gets there. */
  async lobby(): Promise<void> {
    await preloads.firstScreen;
    for (const name of LOBBY) if (bundles.names.includes(name)) await bundles.load(name).catch(() => {});
  },
};
