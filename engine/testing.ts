/** For tests: a running scene on a clock that the test turns. */
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { director } from "./core/director";
import { Node } from "./core/node";
import { Scene } from "./core/scene";
import { VirtualClock } from "./core/virtual-clock";
import { SilentOutput, type SoundOutput, sounds } from "./sound/player";

/** Runs an empty scene on a fresh virtual clock; frames come when the clock is turned. */
export function startStage(design = { width: 1334, height: 750 }): { clock: VirtualClock; scene: Scene } {
  const clock = new VirtualClock();
  const scene = new Scene("Test", design);
  director.clock = clock;
  director.screen = design;
  // Nothing of the last test lives on.
  for (const node of director.scene?.children ?? []) node.persistent = false;
  director.runScene(scene);
  director.frame(0);
  director.run();
  return { clock, scene };
}

/** A node with a place and a size, for short trees. */
export function box(name: string, width = 100, height = 100, x = 0, y = 0): Node {
  return Object.assign(new Node(name), { width, height, x, y });
}

/** Listens from now on: gives the list to which the path of every sound that starts is added. */
export function recordSounds(): string[] {
  const started: string[] = [];
  class Recorder extends SilentOutput {
    override start(...[sound, ...rest]: Parameters<SoundOutput["start"]>) {
      started.push(sound.path);
      return super.start(sound, ...rest);
    }
  }
  sounds.output = new Recorder();
  return started;
}

/** Clears away everything that is over. */
export async function collectGarbage(): Promise<void> {
  setFlagsFromString("--expose-gc");
  const collect = runInNewContext("gc") as () => void;
  // What was looked at in this task is kept until its end.
  await new Promise((resolve) => setImmediate(resolve));
  collect();
}

/** Whether nothing holds the thing that `make` gives, once everything that is over has been cleared away. */
export async function isForgotten(make: () => object): Promise<boolean> {
  const thing = new WeakRef(make());
  await collectGarbage();
  return thing.deref() === undefined;
}
