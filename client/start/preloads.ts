import { BundleInfo } from "#client/config/bundle-info";
import { bundles } from "#engine";

/** What the lobby shows, the scene itself first, and then what every table does. */
const NEXT: readonly string[] = [
  BundleInfo.NEWHALL,
  BundleInfo.HALL,
  BundleInfo.PREFABS2,
  BundleInfo.LOBBYGOLDROOM,
  BundleInfo.PREFABS1,
  BundleInfo.GAME,
];

/** Fetches what comes next while the player still types. */
export const preloads = {
  /** The first screen is complete. Whatever loads before that slows it down. The start of the program sets it. */
  firstScreen: Promise.resolve() as Promise<unknown>,

  /** Fetches the letters of all that. They are heavy, and others can stand in for them, so they come last. */
  letters: () => {},

  /** One after the other. What fails now is loaded, or its failure shown, when the player gets there. */
  async begin(): Promise<void> {
    await preloads.firstScreen;
    for (const name of NEXT) if (bundles.names.includes(name)) await bundles.load(name).catch(() => {});
    preloads.letters();
  },
};
