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

  /** A face at somebody's seat: it comes, nods, and goes within a second. */
  face: (node) => {
    const { scaleX, scaleY } = node;
    return tween(node)
      .set({ scaleX: 0, scaleY: 0 })
      .to(0.2, { scaleX, scaleY }, "backOut")
      .by(0.14, { angle: 10 }, "sineInOut")
      .by(0.24, { angle: -20 }, "sineInOut")
      .by(0.14, { angle: 10 }, "sineInOut")
      .to(0.2, { scaleX: scaleX * 0.6, scaleY: scaleY * 0.6, opacity: 0 }, "quadIn");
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
