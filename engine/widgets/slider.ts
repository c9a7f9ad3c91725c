import type { Timer } from "../core/clock";
import { clamp } from "../core/geometry";
import type { Node } from "../core/node";
import { onTouch, type Touch } from "../input/touch";
import { callHandler, type Handler } from "./handler";
import { Widget } from "./widget";

/** A value between 0 and 1, set by pulling a handle along the node's width or by a tap anywhere on it. */
export class Slider extends Widget {
  /** What the finger pulls: a child of the slider's node. */
  handle: Node | null = null;
  /** Hears of each change by the player, not of those by code. Gets the slider, and `data`. */
  onChange: Handler<Slider> = null;
  /** Handed to `onChange`, so that many sliders can share a method. */
  data = "";
  /** Whether the player can move it now. */
  interactable = true;

  #progress = 0;
  /** From the finger to the middle of the handle: it must not jump when it is taken at its edge. */
  #grip = 0;
  #touches: Timer[] = [];

  /** 0 at the left end, 1 at the right one. Set by code, it tells nobody. */
  get progress(): number {
    return this.#progress;
  }
  set progress(value: number) {
    this.#progress = clamp(value, 0, 1);
    if (!this.life.building) this.#place();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "progress"];
  }

  override onBuilt(): void {
    this.node.on("size", this.#place);
    this.node.on("anchor", this.#place);
    this.#place();
  }

  override onEnable(): void {
    // The handle may reach beyond the bar.
    this.#touches = [this.node, this.handle].flatMap((node) => (node ? [this.#follow(node)] : []));
  }

  override onDisable(): void {
    for (const touches of this.#touches) touches.stop();
  }

  #follow(node: Node): Timer {
    return onTouch(node, {
      start: (touch) => {
        // Whatever scrolls or closes further up must not take part.
        touch.stop();
        touch.claim(node);
        if (!this.interactable) return;
        this.#grip = this.handle && touch.isOver(this.handle) ? this.handle.x - this.#xOf(touch) : 0;
        this.#pull(touch);
      },
      move: (touch) => this.#pull(touch),
      clickable: () => this.interactable,
    });
  }

  #xOf = (touch: Touch): number => this.node.fromWorld(touch.point).x;

  #pull(touch: Touch): void {
    const { x, width } = this.node.box;
    if (!this.interactable || width <= 0) return;
    const before = this.#progress;
    this.progress = (this.#xOf(touch) + this.#grip - x) / width;
    if (this.#progress !== before) callHandler(this.node, this.onChange, this, this.data);
  }

  #place = (): void => {
    const { x, width } = this.node.box;
    if (this.handle) this.handle.x = x + this.#progress * width;
  };
}
