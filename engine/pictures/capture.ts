import type { Size } from "../core/geometry";
import type { Node } from "../core/node";

/** Takes a picture file (PNG) of what is drawn. The renderer puts its own in. */
export type CaptureMaker = (node: Node | null, size?: Size) => Promise<Blob | null>;

let take: CaptureMaker = async () => null;

/** Chooses who takes the pictures. */
export function captureWith(maker: CaptureMaker): void {
  take = maker;
}

/**
 * A picture of a node with all below it, also when it is not shown now, or of the whole screen. With a size (in
 * pixels) it is fitted into that; else a unit is a pixel. Without a screen there is none.
 */
export const capture: CaptureMaker = (node, size) => take(node, size);
