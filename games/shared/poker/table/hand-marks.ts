import { instantiate, type Node, type Prefab, Rect, Tween, tween, type Vec2 } from "#engine";
import { fadeIn, fadeOut } from "./fading";
import type { HandLayout } from "./hand-layout";
import type { HeldCard, HeldGroup } from "./hand-state";

/** What a mark shows around neighbouring cards of a group. */
export interface MarkLook {
  /** Empty where another part of the group has the name. */
  name: string;
  mood: NonNullable<HeldGroup["mood"]>;
  framed: boolean;
  width: number;
  height: number;
  /** How much of its front card is seen beside the next one. */
  free: number;
  /** How much another row of the hand covers below. */
  covered: number;
}

/**
 * What is drawn on a group, and its first card: as long as neither changes, it's the same mark. A pile keeps its own also
 * when it's drawn anew.
 */
interface Shown {
  text: string;
  height: number;
  card: HeldCard;
  at: Vec2;
  node: Node;
}

/** The names and frames of the groups in a hand. They slide along with their cards, or come when these lie. */
export class HandMarks {
  #shown: Shown[] = [];

  constructor(
    private readonly row: Node,
    private readonly look: ((look: MarkLook) => Prefab) | null,
    /** The lowest row of the hand reaches below the edge of the screen. */
    private readonly isSunk: boolean,
  ) {}

  /** Marks each group whose cards stand together. */
  show(groups: readonly Placed[], layout: Sizes, seconds: number): void {
    const before = this.#shown;
    this.#shown = [];
    const look = this.look;
    const marks = look ? groups.flatMap((group) => marksOf(group, layout, this.isSunk)) : [];
    for (const { mark, card, at, zIndex, slides, inColumn } of marks) {
      const { height } = mark;
      const text = JSON.stringify(mark);
      const isSame = (one: Shown) =>
        seconds ? slides && one.card === card && (inColumn || one.text === text) : one.text === text;
      const index = before.findIndex(isSame);
      const known = index < 0 ? null : before.splice(index, 1)[0]!;
      const isDrawn = known?.text === text;
      const node = isDrawn ? known.node : this.row.addChild(instantiate(look!(mark)));
      this.#shown.push({ text, height, card, at, node });
      node.zIndex = zIndex;
      // Also if it is still on its way there.
      if (isDrawn && known.at.x === at.x && known.at.y === at.y) continue;
      if (known && !isDrawn) {
        // All piles stand on one line.
        const { x, y } = known.node;
        node.position = { x, y: y + (height - known.height) / 2 };
        known.node.destroy();
      }
      Tween.stopAll(node);
      node.opacity = 255;
      if (known && seconds) tween(node).to(seconds, at, "quadOut").start();
      else node.position = at;
      if (!known && seconds) fadeIn(node, seconds);
    }
    for (const { node } of before)
      if (seconds) fadeOut(node, () => node.destroy());
      else node.destroy();
  }

  /** They come when all cards lie. */
  fadeIn(delay: number): void {
    for (const { node } of this.#shown) fadeIn(node, delay);
  }
}

/** A group with the places of its cards, and how high each is drawn. */
export interface Placed {
  group: HeldGroup;
  places: readonly Vec2[];
  /** the drawing order of its last card */
  zIndex: number;
  inColumn: boolean;
  /** Its cards stay in their row. */
  slides: boolean;
}

type Sizes = Pick<HandLayout, "card" | "step" | "rowStep">;

/** One mark for each row of the hand on which the group lies; the longest has the name. */
function marksOf(
  { group, places, zIndex, inColumn, slides }: Placed,
  { card, step, rowStep }: Sizes,
  isSunk: boolean,
) {
  const { name, mood = "night", isPlain = mood === "night" } = group;
  if (!name) return [];
  const heights = [...new Set(places.map(({ y }) => y))];
  const rows = inColumn ? [places] : heights.map((height) => places.filter(({ y }) => y === height));
  const longest = Math.max(...rows.map(({ length }) => length));
  const named = rows.findIndex(({ length }) => length === longest);
  return rows.map((row, i) => {
    const xs = row.map(({ x }) => x);
    const ys = row.map(({ y }) => y);
    const [left, bottom] = [Math.min(...xs) - card.width / 2, Math.min(...ys) - card.height / 2];
    const box = new Rect(
      left,
      bottom,
      Math.max(...xs) + card.width / 2 - left,
      Math.max(...ys) + card.height / 2 - bottom,
    );
    return {
      mark: {
        name: i === named ? name : "",
        mood,
        framed: !isPlain,
        width: Math.round(box.width),
        height: Math.round(box.height),
        free: Math.round(Math.min(step, card.width)),
        covered: !inColumn && (isSunk || ys[0]! >= rowStep) ? Math.round(card.height - rowStep) : 0,
      },
      card: group.cards[0]!,
      at: { x: box.x + box.width / 2, y: box.y + box.height / 2 },
      zIndex,
      slides,
      inColumn,
    };
  });
}
