import { Rect } from "../core/geometry";
import type { Node } from "../core/node";

/**
 * Whether something in a box of the node's space may be seen, or could be if it were `distance` units nearer: false when
 * it lies outside a mask.
 */
export function isNear(node: Node, box: Rect, distance = 0): boolean {
  let at: Node | null = node;
  for (let seen = box; at; at = at.parent) {
    if (at.clip) {
      const { x, y, width, height } = at.box;
      const around = new Rect(x - distance, y - distance, width + 2 * distance, height + 2 * distance);
      if (!around.intersects(seen)) return false;
    }
    seen = at.localMatrix.around(seen);
  }
  return true;
}
