import { clamp } from "../core/geometry";
import { Sprite } from "./sprite";
import { Widget } from "./widget";

/**
 * Shows a share by a sprite: a stretchable picture becomes shorter towards its left end, any other is shown in part
 * (from the left, or as the sprite's own `fill` says, for rings).
 */
export class ProgressBar extends Widget {
  /** The sprite that grows; without one, the sprite of the bar's own node. */
  bar: Sprite | null = null;
  /** The width of a stretchable picture at 1; 0 takes the width that it has when it is built. */
  length = 0;

  #progress = 1;

  /** From 0 to 1. */
  get progress(): number {
    return this.#progress;
  }
  set progress(value: number) {
    this.#progress = clamp(value, 0, 1) || 0;
    this.#show();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "progress"];
  }

  override onBuilt(): void {
    this.#show();
  }

  #show(): void {
    if (this.life.building) return;
    const bar = this.bar ?? this.getComponent(Sprite);
    if (!bar) return;
    if (!bar.picture?.insets) {
      if (bar.fill === "none") bar.fill = "horizontal";
      bar.fillRange = this.#progress;
      return;
    }
    const { node } = bar;
    this.length ||= node.width;
    const left = node.x - node.anchorX * node.width;
    node.width = this.length * this.#progress;
    node.x = left + node.anchorX * node.width;
  }
}
