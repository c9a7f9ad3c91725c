/** The page that the gallery photographs: it shows one prefab or scene after the other (see run.ts). */
import loaders from "virtual:bundles";
import "#client/hall/dialog-list";
import { SMessageController } from "#client/messages/s-message-controller";
import { surroundings } from "#client/messages/surroundings";
import { dialLocal } from "#client/messages/w-socket";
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
import { flawsBelow } from "./flaws";

/** What a picture is taken of: a prefab or scene as it stands, or filled with one of its samples. */
export interface Shot {
  bundle: string;
  path: string;
  sample: string | null;
}

export interface Picture {
  /** the file as a data URL */
  png: string;
  isEmpty: boolean;
  failures: string[];
  flaws: string[];
}

/** The named exports of a prefab's file that count here: each sample fills the prefab as the running game would. */
interface GalleryModule {
  samples?: Readonly<Record<string, (node: Node) => void>>;
}

/** Opening animations are over after so many long frames: each one costs a drawing. */
const SETTLED = { frames: 8, ms: 200 };

const clock = new VirtualClock();
const failures: string[] = [];
onError((what, error) => failures.push(`${what}: ${error instanceof Error ? error.message : error}`));

/** The calls that run.ts makes from outside. */
export const gallery = {
  /** What there is to show under paths that hold `text`, and the bundles that can't be loaded. */
  async find(text: string): Promise<{ shots: Shot[]; broken: string[] }> {
    const shots: Shot[] = [];
    const broken: string[] = [];
    // "hall/list" names its bundle: the others, perhaps half-written now, need not be loaded.
    const named = bundles.names.filter((name) => text.startsWith(`${name}/`));
    for (const name of named.length > 0 ? named : bundles.names) {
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
      broken,
    };
  },

  /** Draws one of them, and finds what went wrong on the way, and what players could not read or hit. */
  async take({ bundle, path, sample }: Shot): Promise<Picture> {
    failures.length = 0;
    try {
      const scene = sceneWith(bundles.loaded(bundle)!.prefab(path)!);
      director.runScene(scene);
      turn();
      if (sample !== null) samplesOf(bundle, path)[sample]!(subjectOf(scene));
      for (let i = 0; i < SETTLED.frames; i++) turn();
      // What is first seen asks for its fonts and images only now.
      for (let round = 0; round < 2; round++) {
        await Promise.all([document.fonts.ready, imagesReady()]);
        turn();
      }
    } catch (error) {
      failures.push(error instanceof Error ? error.message : String(error));
    }
    // Read in the same task in which it is drawn: afterwards the canvas may be empty.
    view.resize();
    turn();
    const flaws = director.scene ? flawsBelow(director.scene) : [];
    return { png: canvas.toDataURL(), isEmpty: isPlain(), failures: [...new Set(failures)], flaws };
  },
};

/** Nothing can be seen but one colour. */
function isPlain(): boolean {
  const { width, height } = canvas;
  const pen = new OffscreenCanvas(width, height).getContext("2d")!;
  pen.drawImage(canvas, 0, 0);
  const pixels = new Uint32Array(pen.getImageData(0, 0, width, height).data.buffer);
  return pixels.every((pixel) => pixel === pixels[0]);
}

function turn(): void {
  clock.advance(SETTLED.ms);
  director.frame(SETTLED.ms / 1000);
}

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
// A server that never answers: dialogs that ask one wait for their samples.
surroundings.dial = dialLocal(() => true);
SMessageController.getInstance().conn();
const canvas = document.querySelector("canvas")!;
const view = await View.open(canvas, director);
Object.assign(globalThis, { gallery });
