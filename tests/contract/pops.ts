import { director, type Node, type Vec2 } from "#engine";
import { FRAME_MS } from "#engine/core/clock";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { atOnce } from "#games/sandaha/table/flights";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

/** How much of a card has to be there to be seen, and to be the one that is on its way. */
const SEEN = 0.6;
const HINTED = 0.3;
/** No card is so quick that it comes farther from one frame to the next. */
const FAR = 250;
/** One that goes out where it lies may still sink so far, and a chosen one rises no higher above its row. */
const NEAR = 20;
const HIGH = 60;

interface Shot {
  /** without the marks of the round */
  code: number;
  opacity: number;
  at: Vec2;
  /** above how many others it is drawn */
  order: number;
}
type Film = ReadonlyMap<Node, Shot>;

const rows = PokerOutCardManager.prototype;
const { enter } = rows;

/**
 * Watches all poker cards from now on, frame by frame. Gives those that are there or gone from one frame to the next, and
 * were or are nowhere else: cards come from somewhere, and go somewhere. Also those that come to lie above their neighbours
 * while they go out, and those that travel from row to row of the player's hand, across all others.
 */
export function pops(clock: VirtualClock): readonly string[] {
  const found: string[] = [];
  // Zipai cards come small and grow: what is seen of them can't be told by their light alone.
  if (!director.scene!.componentsBelow(PokerOutCardManager).length) return found;
  const slammed = new Set<Node>();
  rows.enter = function (entrance) {
    enter.call(this, entrance);
    // These are meant to be there at once.
    if (entrance === atOnce) for (const node of this.lying) slammed.add(node);
  };
  let { scene } = director;
  let before = film();
  /** At which height cards of the own hand have last stood still, since they have been seen. */
  const heights = new Map<Node, number>();
  clock.every(FRAME_MS, () => {
    const now = film();
    if (scene === director.scene) {
      const tell = (what: string) => (node: Node, code: number) =>
        found.push(`${Math.round(clock.elapsed())} ms: ${code} ${what} in ${node.parent!.path}`);
      compare(now, before, (node, code) => slammed.has(node) || tell("pops up")(node, code));
      compare(before, now, tell("vanishes"));
      for (const [node, { code }] of turnedOver(before, now))
        tell("changes its order as it leaves")(node, code);
      for (const [node, { code }] of travelling(before, now, heights))
        tell("travels to another row")(node, code);
    }
    slammed.clear();
    ({ scene } = director);
    before = now;
  });
  return found;
}

/** Tells which cards are seen in one picture, and not even hinted at in the other. */
function compare(one: Film, other: Film, tell: (node: Node, code: number) => void): void {
  const hinted = [...other.values()].filter(({ opacity }) => opacity > HINTED);
  for (const [node, { code, opacity, at }] of one) {
    const isNear = (shot: Shot) => shot.code === code && Math.hypot(shot.at.x - at.x, shot.at.y - at.y) < FAR;
    if (opacity < SEEN || hinted.some(isNear)) continue;
    const same = other.get(node);
    // A card that is turned over stays the same.
    if (!same || (same.code !== code && same.code && code)) tell(node, code);
  }
}

/** The card is the same, and hardly moves. */
const isCalm = (before: Shot | undefined, { code, at }: Shot): before is Shot =>
  before?.code === code && Math.hypot(before.at.x - at.x, before.at.y - at.y) < NEAR;

/** Cards that go out, and lie above one that has lain above them, or the other way round. */
const turnedOver = (before: Film, now: Film) =>
  [...now].filter(([node, shot]) => {
    const was = before.get(node);
    if (!isCalm(was, shot) || shot.opacity >= was.opacity) return false;
    return [...now].some(([other, beside]) => {
      const wasBeside = before.get(other);
      if (other.parent !== node.parent || !isCalm(wasBeside, beside)) return false;
      return wasBeside.order > was.order !== beside.order > shot.order;
    });
  });

/** Cards of the player's hand that have left the height of their row, and can still be seen. */
const travelling = (before: Film, now: Film, heights: Map<Node, number>) =>
  [...now].filter(([node, shot]) => {
    const hand = node.parent!.getComponent(PokerHandCardManager);
    if (!hand || hand.inColumns) return false;
    const was = before.get(node);
    if (shot.opacity < SEEN || was?.code !== shot.code) heights.delete(node);
    else if (was.at.y === shot.at.y) heights.set(node, shot.at.y);
    const height = heights.get(node);
    if (!hand.touchEnable || height === undefined || Math.abs(shot.at.y - height) < HIGH) return false;
    heights.delete(node);
    // Nobody sees that two equal cards have changed places.
    return ![...before].some(([other, twin]) => other !== node && isCalm(twin, shot));
  });

function film(): Film {
  const shots = new Map<Node, Shot>();
  const look = (node: Node, light: number) => {
    const opacity = (light * node.opacity) / 255;
    if (!node.active || !opacity) return;
    const card = node.getComponent(HandPoker);
    if (card) shots.set(node, { code: card.data & 0xff, opacity, at: node.worldPosition, order: shots.size });
    else for (const child of node.drawOrder) look(child, opacity);
  };
  if (director.scene) look(director.scene, 1);
  return shots;
}
