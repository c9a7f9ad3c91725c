/** How long the frames take in which a table opens: its scene begins, and the cards come. */
import loaders from "virtual:bundles";
import "#client/hall/dialog-list";
import { SMessageController } from "#client/messages/s-message-controller";
import { surroundings } from "#client/messages/surroundings";
import { dialLocal } from "#client/messages/w-socket";
import { bundles, director, instantiateScene, type Node, Scene } from "#engine";
import { loadFonts } from "#engine/view/fonts";
import { View } from "#engine/view/view";

const TABLE = { bundle: "mahjong", scene: "scenes/MJ", sample: "turn" };
/** What the launch screen and the lobby leave time for. */
const FRAMES_BEFORE = 300;
const FRAMES = 30;
const frame = () => director.frame(1 / 60);

/** The longest frame of the page's first opening, in milliseconds. */
export async function measureOpening(): Promise<number> {
  const bundle = await bundles.load(TABLE.bundle);
  const { samples } = bundle.files.modules[`${TABLE.scene}.tsx`] as {
    samples: Record<string, (scene: Node) => void>;
  };
  director.runScene(new Scene("Before", { width: 1334, height: 750 }));
  for (let i = 0; i < FRAMES_BEFORE; i++) frame();
  const times: number[] = [];
  const time = (run: () => void) => {
    const start = performance.now();
    run();
    times.push(performance.now() - start);
  };
  time(() => director.runScene(instantiateScene(bundle.prefab(TABLE.scene)!)));
  time(frame);
  time(() => samples[TABLE.sample]!(director.scene!));
  for (let i = 0; i < FRAMES; i++) {
    time(frame);
    await new Promise(requestAnimationFrame);
  }
  return Math.max(...times);
}

bundles.register(loaders);
// A server that never answers.
surroundings.dial = dialLocal(() => true);
SMessageController.getInstance().conn();
await View.open(document.querySelector("canvas")!, director);
loadFonts("start");
loadFonts("game");
await document.fonts.ready;
Object.assign(globalThis, { measureOpening });
