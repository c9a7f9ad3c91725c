import { clamp } from "../core/geometry";
import type { ScrollView } from "./scroll-view";
import { Widget } from "./widget";

/** A thumb is never shorter than this, however long the content. */
const SHORTEST = 30;

/**
 * Sits on the thumb of a scroll bar and shows with it which part of a content is seen. The thumb's parent is the
 * track; when there is nothing to scroll, the thumb is not seen.
 */
export class ScrollBar extends Widget {
  /** What it tells about. */
  view: ScrollView | null = null;

  override update(): void {
    const { view, node } = this;
    const track = node.parent;
    if (!view || !track) return;
    const horizontal = view.direction === "horizontal";
    const [axis, side] = horizontal ? (["x", "width"] as const) : (["y", "height"] as const);
    const range = view.range[axis];
    node.opacity = range > 0 ? 255 : 0;
    const seen = view.viewport[side];
    const length = Math.max(SHORTEST, (track[side] * seen) / (seen + range || 1));
    const way = (track[side] - length) * clamp(view.percent[axis], 0, 1);
    node[side] = length;
    const { x, top } = track.box;
    if (horizontal) node.x = x + way + node.anchorX * length;
    else node.y = top - way - (1 - node.anchorY) * length;
  }
}
