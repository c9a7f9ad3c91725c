import type { Clock } from "../core/clock";

/** How long the old picture takes to go, and the new one to come. */
const HALF_MS = 75;

/**
 * Leads from one scene to the next through the dark. It begins while the next picture is still being made: only one that
 * is ready sooner waits for it, and the game itself never does.
 */
export class Dusk {
  #dark = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly canvas: { readonly style: Pick<CSSStyleDeclaration, "opacity" | "transition"> },
    private readonly clock: Clock,
  ) {
    // The browser fades on its own while the scene keeps the program busy.
    canvas.style.transition = `opacity ${HALF_MS}ms`;
  }

  /** The old picture goes. */
  fall(): void {
    this.#dark = this.clock.elapsed() + HALF_MS;
    this.canvas.style.opacity = "0";
  }

  /** The new picture is ready. False as long as the old one can be seen: then it is too early. */
  lift(): boolean {
    if (this.clock.elapsed() < this.#dark) return false;
    if (this.canvas.style.opacity === "0") this.canvas.style.opacity = "1";
    return true;
  }
}
