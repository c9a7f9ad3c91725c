import type { Node } from "../core/node";
import { tween } from "../core/tween";
import type { Clips } from "./clip-player";

/** Clips that suit any node, whatever it shows. Each starts and ends with the node as it was, or gone. */
export const generalClips = {
  /** A call: bursts in, is read, and leaves, all within a second. */
  burst: (node: Node) => {
    const { scaleX, scaleY, opacity } = node;
    const at = (share: number) => ({ scaleX: scaleX * share, scaleY: scaleY * share });
    return tween(node)
      .set({ ...at(0.3), opacity: 0 })
      .parallel(tween(node).to(0.24, at(1), "backOut"), tween(node).to(0.1, { opacity }))
      .delay(0.5)
      .to(0.18, { ...at(1.2), opacity: 0 }, "quadIn");
  },

  /** Breathes, to be noticed. */
  pulse: (node: Node) => {
    const { scaleX, scaleY } = node;
    return tween(node)
      .to(0.45, { scaleX: scaleX * 1.08, scaleY: scaleY * 1.08 }, "sineInOut")
      .to(0.45, { scaleX, scaleY }, "sineInOut");
  },

  /** Once round with the clock. */
  spin: (node: Node) => tween(node).by(2, { angle: -360 }),

  /** Rises a little and sinks back, as on water. */
  float: (node: Node) => tween(node).by(1.2, { y: 10 }, "sineInOut").by(1.2, { y: -10 }, "sineInOut"),

  /** Says no. */
  shake: (node: Node) =>
    tween(node)
      .by(0.05, { x: 9 })
      .by(0.08, { x: -17 })
      .by(0.08, { x: 14 })
      .by(0.07, { x: -9 })
      .by(0.05, { x: 3 }, "quadOut"),
} satisfies Clips;
