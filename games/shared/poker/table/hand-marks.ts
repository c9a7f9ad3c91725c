import { instantiate, type Node, type Prefab, Rect, Tween, tween, type Vec2 } from "#engine";
import type { HandLayout } from "./hand-layout";
import type { HeldGroup } from "./hand-state";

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

/** The names and frames of the groups in a hand. Equal ones stay when the hand changes, and move along. */
export class HandMarks {
  #shown = new Map<string, Node>();

  constructor(
    private readonly row: Node,
    private readonly look: ((look: MarkLook) => Prefab) | null,
    /** The lowest row of the hand reaches below the edge of the screen. */
    private readonly isSunk: boolean,
  ) {}

  /** Marks each group whose cards stand together. */
  show(groups: readonly Placed[], layout: Sizes, seconds: number): void {
    const before = this.#shown;
    this.#shown = new Map();
    if (this.look) {
      for (const { mark, at, zIndex } of groups.flatMap((group) => marksOf(group, layout, this.isSunk))) {
        let key = JSON.stringify(mark);
        while (this.#shown.has(key)) key += "+";
        const known = before.get(key);
        before.delete(key);
        const node = known ?? this.row.addChild(instantiate(this.look(mark)));
        this.#shown.set(key, node);
        node.zIndex = zIndex;
        Tween.stopAll(node);
        node.opacity = 255;
        if (known && seconds) tween(node).to(seconds, at, "quadOut").start();
        else node.position = at;
      }
    }
    for (const node of before.values()) node.destroy();
  }

  /** They come when all cards lie. */
  fadeIn(delay: number): void {
    for (const node of this.#shown.values()) {
      node.opacity = 0;
      tween(node).delay(delay).to(0.15, { opacity: 255 }).start();
    }
  }
}

/** A group with the places of its cards, and how high each is drawn. */
export interface Placed {
  group: HeldGroup;
  places: readonly Vec2[];
  /** the drawing order of its last card */
  zIndex: number;
  inColumn: boolean;
}

type Sizes = Pick<HandLayout, "card" | "step" | "rowStep">;

/** One mark for each row of the hand on which the group lies; the longest has the name. */
function marksOf(
  { group, places, zIndex, inColumn }: Placed,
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
      at: { x: box.x + box.width / 2, y: box.y + box.height / 2 },
      zIndex,
    };
  });
}
