import { Button, director, type Node, Sprite, type TouchInput, vec } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { type Random, shuffled } from "#games/shared/random";

/** Two taps that are one wish, or a hurry. */
const TWICE_MS = 120;
/** How often a finger means no button, but a card or whatever else takes fingers. */
const BESIDES = 0.3;

/** How closely a free place is looked for. */
const STEP = 90;

/** A finger taps on anything that it reaches. Gives the path of what was there. */
export async function tapAnything(
  touches: TouchInput,
  clock: VirtualClock,
  random: Random,
  times: number,
): Promise<string> {
  const targetOn = (node: Node) => touches.targetAt(node.worldBox.center);
  const isReached = (button: Node) => targetOn(button)?.path.startsWith(button.path);
  const thing =
    random() < BESIDES
      ? shuffled(nodesWith(Sprite), random).find(targetOn)
      : shuffled(nodesWith(Button), random).find(isReached);
  if (!thing) return "nothing";
  const { path } = thing;
  const { center } = thing.worldBox;
  for (let i = 0; i < times; i++) {
    if (i) await clock.run(TWICE_MS);
    touches.start(-1, center);
    touches.end(-1, center);
  }
  return path;
}

/** Lowers the cards that are raised. Nothing happens where a sheet covers the whole table. */
export function tapOnEmptyTable(touches: TouchInput): void {
  const { width, height } = director.scene!.design;
  for (let x = 0; x < width; x += STEP)
    for (let y = 0; y < height; y += STEP) {
      const point = vec(x, y);
      if (touches.targetAt(point)?.name !== "ground") continue;
      touches.start(-1, point);
      touches.end(-1, point);
      return;
    }
}

const nodesWith = (type: typeof Button | typeof Sprite): Node[] =>
  director
    .scene!.componentsBelow<Button | Sprite>(type)
    .map(({ node }) => node)
    .filter((node) => node.activeInHierarchy);
