/** The page that the gallery photographs: it shows one prefab or scene after the other (see run.ts). */
import loaders from "virtual:bundles";
import {
  bundles,
  director,
  instantiate,
  instantiateScene,
  type Node,
  onError,
  type Prefab,
  Scene,
} from "#engine";
import { VirtualClock } from "#engine/core/virtual-clock";
import { imagesReady } from "#engine/view/images";
import { View } from "#engine/view/view";

/** What a picture is taken of: a prefab or scene as it stands, or filled with one of its samples. */
export interface Shot {
  bundle: string;
  path: string;
  sample: string | null;
}

/** The named exports of a prefab's file that count here: each sample fills the prefab as the running game would. */
interface GalleryModule {
  samples?: Readonly<Record<string, (node: Node) => void>>;
}

/** Opening animations are over after this long. */
const SETTLED_MS = 1500;

const clock = new VirtualClock();
const failures: string[] = [];
onError((what, error) => failures.push(`${what}: ${error instanceof Error ? error.message : error}`));

/** The calls that run.ts makes from outside. */
export const gallery = {
  /** What there is to show under paths that hold `text`, and the bundles that can't be loaded. */
  async find(text: string): Promise<{ shots: Shot[]; failures: string[] }> {
    const shots: Shot[] = [];
    const broken: string[] = [];
    for (const name of bundles.names) {
      try {
        const bundle = await bundles.load(name);
        for (const path of bundle.paths.filter((path) => bundle.prefab(path)))
          for (const sample of [null, ...Object.keys(samplesOf(name, path))])
            shots.push({ bundle: name, path, sample });
      } catch (error) {
        broken.push(`The bundle ${name} can't be loaded: ${error}`);
      }
    }
    return {
      shots: shots.filter(({ bundle, path }) => `${bundle}/${path}`.includes(text)),
      failures: broken,
    };
  },

  /** Brings one of them on the screen; gives what went wrong. */
  async show({ bundle, path, sample }: Shot): Promise<string[]> {
    failures.length = 0;
    try {
      const scene = sceneWith(bundles.loaded(bundle)!.prefab(path)!);
      director.runScene(scene);
      clock.advance(50);
      if (sample !== null) samplesOf(bundle, path)[sample]!(subjectOf(scene));
      clock.advance(SETTLED_MS);
      // What is first seen asks for its fonts and images only now.
      for (let round = 0; round < 2; round++) {
        await Promise.all([document.fonts.ready, imagesReady()]);
        clock.advance(50);
      }
    } catch (error) {
      failures.push(error instanceof Error ? error.message : String(error));
    }
    return [...failures];
  },
};

function samplesOf(bundle: string, path: string): NonNullable<GalleryModule["samples"]> {
  return (bundles.loaded(bundle)!.files.modules[`${path}.tsx`] as GalleryModule).samples ?? {};
}

function sceneWith(prefab: Prefab): Scene {
  if (prefab.type === "scene") return instantiateScene(prefab);
  const scene = new Scene("Gallery", { width: 1334, height: 750 });
  scene.addChild(instantiate(prefab));
  return scene;
}

/** A scene itself, or the prefab in the gallery's own scene. */
const subjectOf = (scene: Scene): Node => (scene.name === "Gallery" ? scene.children[0]! : scene);

bundles.register(loaders);
director.clock = clock;
await View.open(document.querySelector("canvas")!, director);
director.run();
Object.assign(globalThis, { gallery });
