import { type Bundle, bundles, type Picture, type Prefab } from "#engine";
import { sceneIn } from "./scene-controller";

const missing = (bundle: string, path: string, kind: string): Error =>
  new Error(`The bundle "${bundle}" has no ${kind} at "${path}"`);

async function load<T>(
  bundleName: string,
  path: string,
  kind: string,
  get: (bundle: Bundle) => T | null,
): Promise<T> {
  const asset = get(await bundles.load(bundleName));
  if (asset === null) throw missing(bundleName, path, kind);
  return asset;
}

/**
 * Assets by bundle and path. Each call loads the bundle when it is not there yet and completes with the asset; a
 * bundle or asset that can't be had fails the call.
 */
export const ResHelper = {
  loadBundle: (bundleName: string): Promise<Bundle> => bundles.load(bundleName),

  loadScene: (bundleName: string, sceneName: string): Promise<Prefab> =>
    load(bundleName, sceneName, "scene", (bundle) => sceneIn(bundle, sceneName)),

  loadPrefab: (bundleName: string, path: string): Promise<Prefab> =>
    load(bundleName, path, "prefab", (bundle) => bundle.prefab(path)),

  loadSpriteFrameAsync: (bundleName: string, path: string): Promise<Picture> =>
    load(bundleName, path, "picture", (bundle) => bundle.picture(path)),
};
