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
  const left = [...lines];
  const ordered: string[] = [];
  while (left.length) {
    const free = left.filter((line, i) => !left.slice(0, i).some(({ box }) => covers(box, line.box)));
    const next = free.reduce((first, line) => (line.text < first.text ? line : first));
    ordered.push(next.text);
    left.splice(left.indexOf(next), 1);
  }
  return ordered;
}
