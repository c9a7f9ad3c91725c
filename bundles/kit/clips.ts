/** Movements that the tables share. A prefab hands them to a `ClipPlayer`; "burst" and a few others it knows by itself. */
import { type Clips, type Node, tween } from "#engine";

/** From a share of its size to its own, a little over it on the way. */
const grow = (node: Node, seconds: number, share: number) => {
  const { scaleX, scaleY } = node;
  return tween(node)
    .set({ scaleX: scaleX * share, scaleY: scaleY * share })
    .to(seconds, { scaleX, scaleY }, "backOut");
};

export const tableClips = {
  /** A panel opens. */
  open: (node) => grow(node, 0.2, 0.9),

  /** A bubble or a mark appears where there was nothing. */
  pop: (node) => grow(node, 0.16, 0.5),

  /** A stamp comes down on what is decided. */
  stamp: (node) => {
    const { scaleX, scaleY, opacity } = node;
    return tween(node)
      .set({ scaleX: scaleX * 2.2, scaleY: scaleY * 2.2, opacity: 0 })
      .to(0.18, { scaleX, scaleY, opacity }, "quadIn")
      .by(0.05, { angle: 3 })
      .by(0.07, { angle: -3 });
  },

  /** Points that somebody has just won or lost rise from their seat. */
  rise: (node) => {
    const { y, opacity } = node;
    return tween(node)
      .set({ y: y - 30, opacity: 0 })
      .to(0.22, { y, opacity }, "quadOut")
      .delay(0.9)
      .to(0.25, { opacity: 0 });
  },
} satisfies Clips;
