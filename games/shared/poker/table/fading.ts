import { type Node, Tween, tween } from "#engine";

const SECONDS = { in: 0.15, out: 0.1 };

/** Comes in, some seconds from now. */
export function fadeIn(node: Node, delay = 0): void {
  Tween.stopAll(node);
  Object.assign(node, { active: true, opacity: 0 });
  tween(node).delay(delay).to(SECONDS.in, { opacity: 255 }).start();
}

/** Goes out where it is. */
export function fadeOut(node: Node, gone: () => void = () => {}): void {
  Tween.stopAll(node);
  tween(node).to(SECONDS.out, { opacity: 0 }).set({ active: false }).call(gone).start();
}
