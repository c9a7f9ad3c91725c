import { SystemTime } from "#client/framework/system-time";
import { SMessageController } from "#client/messages/s-message-controller";
import { GameTable } from "#client/table/game-table";
import { RoundPart } from "#client/table/round-part";
import { TimeClock } from "#client/table/time-clock";
import { Tips } from "#client/table/tips";
import { director, type Matrix, type Node, type Picture, Rect, Sprite, TextWidget, WHITE } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { PHZHandCardManager } from "#games/shared/zipai/table/phz-hand-card-manager";
import { inOrder, type Line } from "./draw-order";

/** What is seen of a thing, by the names of its measures. */
type Look = Readonly<Record<string, string>>;
interface Thing extends Pick<Line, "box"> {
  path: string;
  look: Look;
}
/** From back to front. Each thing has a name of its own: its path, and a number where several have the same. */
type Looks = ReadonlyMap<string, Thing>;

/**
 * When to look again, in milliseconds: together long enough for every clock to go on by a second, and uneven, so that
 * what swings to and fro is not always met at the same place.
 */
const STEPS = [130, 310, 190, 470];
/** What moves for more moments never ends. */
const PATIENCE = 8;
/** Numbers of clocks and the rings around them go on, whatever else happens: that is no movement. */
const COUNTED = /(text|part)$/;
/** So do the seconds until the next round, although they stand still in a vote. */
const NEXT = /^"(继续游戏|查看战绩) \d+"$/;
/** Who is told to be late when a clock has run out: that comes by itself, too. */
const LATE = /^等待.*(?<!准备)$|^轮到您了$/;
/** The same for somebody who thinks about the card that lies there. */
const THOUGHT = /，等待牌友选择$/;
/** Results count up to what somebody has won. */
const COUNTING_MS = 700;

/**
 * All that the player sees, written down as soon as nothing moves any more: a line for each picture and text. What goes
 * on by itself, such as the seconds of a clock, is written as "~".
 */
export async function seen(clock: VirtualClock): Promise<readonly string[]> {
  // Players arrange these cards as they like: sorted again, they are the same everywhere.
  for (const hand of director.scene!.componentsBelow(PHZHandCardManager)) hand.sort();
  await clock.run(COUNTING_MS);
  let changed = new Set<string>();
  for (let moment = 0; moment < PATIENCE; moment++) {
    await clock.until(isStill, "the end of what is being shown");
    changed = await changes(clock);
    if ([...changed].every((name) => COUNTED.test(name))) break;
  }
  const lines = [...looks()].map(([id, { path, look, box }]) => {
    const words = Object.entries(look).map(([name, value]) =>
      changed.has(`${id} ${name}`) || NEXT.test(value) ? "~" : value,
    );
    return { text: [path, ...words].join("  "), box };
  });
  return inOrder(lines);
}

/** Nothing is being shown any more, even if it pauses for a moment. */
export const isStill = () =>
  SMessageController.getInstance().isIdle && !GameTable.instance?.part(RoundPart).isMoving;

/** What changes within a moment: things and their measures. */
async function changes(clock: VirtualClock): Promise<Set<string>> {
  const changed = new Set<string>();
  let before = looks();
  for (const ms of STEPS) {
    await clock.run(ms);
    const now = looks();
    for (const id of new Set([...before.keys(), ...now.keys()])) {
      const [one, other] = [before.get(id)?.look ?? {}, now.get(id)?.look ?? {}];
      for (const name of new Set([...Object.keys(one), ...Object.keys(other)]))
        if (one[name] !== other[name]) changed.add(`${id} ${name}`);
    }
    before = now;
  }
  return changed;
}

function looks(): Looks {
  const found = new Map<string, Thing>();
  const add = (node: Node, path: string, parent: Matrix, shine: number) => {
    const opacity = (shine * node.opacity) / 255;
    // What passes from scene to scene is no part of the table, nor is the time of day.
    if (!node.activeInHierarchy || !opacity || node.persistent || node.getComponent(SystemTime)) return;
    // Tips come and go as they like.
    if (node.getComponent(Tips)) return;
    if (
      ["late", "waiting", "yourTurn"].includes(node.name) &&
      LATE.test(node.getComponent(TextWidget)?.string ?? "")
    )
      return;
    // Results tell when they were opened.
    if (node.name === "SystemTime") return;
    const place = parent.after(node.localMatrix);
    const isDrawn = node.getComponent(TextWidget) || node.getComponent(Sprite);
    const box = isDrawn && place.around(node.box);
    const look = box && lookOf(node, place, box);
    if (look) {
      let id = path;
      for (let i = 2; found.has(id); i++) id = `${path} ${i}`;
      const shown = opacity === 1 ? look : { ...look, opacity: `opacity ${opacity.toFixed(1)}` };
      // One that runs out beats, and covers more and less.
      const covered = node.getComponent(TimeClock) ? new Rect(0, 0, 0, 0) : box;
      found.set(id, { path, look: shown, box: covered });
    }
    // Where a clock stands says whose turn it is. Its time runs on while the server stands still.
    if (node.getComponent(TimeClock)) return;
    for (const child of node.drawOrder)
      add(child, child.name ? `${path}/${child.name}` : path, place, opacity);
  };
  const { scene } = director;
  for (const child of scene!.drawOrder) add(child, child.name, scene!.localMatrix, 1);
  return found;
}

/** Nothing for a node that only holds others. */
function lookOf(node: Node, place: Matrix, { x, y, width, height }: Line["box"]): Look | null {
  const tint: Look = node.color === WHITE ? {} : { tint: `tinted ${node.color.toString(16)}` };
  const isTime = node.name === "matchClock" || !!node.getComponent(TimeClock);
  const text = node.getComponent(TextWidget);
  if (text?.string) {
    // The box of a text follows the text.
    const at = `${Math.round(place.tx)},${Math.round(place.ty)}`;
    const words = isTime ? "~" : `"${text.string.replace(THOUGHT, "")}"`;
    return { text: words, at, colour: text.color.toString(16), ...tint };
  }
  const sprite = node.getComponent(Sprite);
  if (!sprite?.picture) return null;
  const [left, bottom, wide, high] = [x, y, width, height].map(Math.round);
  return {
    picture: nameOf(sprite.picture),
    // Those that run out shake.
    at: isTime ? "~" : `${left},${bottom} ${wide}x${high}`,
    ...(sprite.fillRange !== 1 && !isTime && { part: `${sprite.fillRange.toFixed(3)} of it` }),
    ...(sprite.grey && { grey: "grey" }),
    ...tint,
  };
}

const nameOf = ({ path, width, height }: Picture): string => path || `a picture of ${width}x${height}`;
