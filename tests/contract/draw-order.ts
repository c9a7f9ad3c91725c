import type { Rect } from "#engine";

/** A line about something that is seen, and where it covers others. */
export interface Line {
  text: string;
  box: Rect;
}

/** Neighbours may touch. */
const EDGE = 1;

const covers = (one: Rect, other: Rect): boolean =>
  Math.min(one.right, other.right) - Math.max(one.x, other.x) > EDGE &&
  Math.min(one.top, other.top) - Math.max(one.y, other.y) > EDGE;

/**
 * The same order for the same picture. What lies over something else comes after it; things that cover nothing of one
 * another may have been drawn in any order, and stand by their texts.
 */
export function inOrder(lines: readonly Line[]): readonly string[] {
  const things = lines.map((line) => ({ ...line, above: [] as { below: number }[], below: 0 }));
  for (const [i, thing] of things.entries())
    for (const under of things.slice(0, i))
      if (covers(under.box, thing.box)) {
        under.above.push(thing);
        thing.below++;
      }
  const left = new Set(things);
  const ordered: string[] = [];
  while (left.size) {
    const free = [...left].filter(({ below }) => below === 0);
    const next = free.reduce((first, thing) => (thing.text < first.text ? thing : first));
    for (const thing of next.above) thing.below--;
    left.delete(next);
    ordered.push(next.text);
  }
  return ordered;
}
