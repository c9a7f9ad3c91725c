import type { Vec2 } from "../core/geometry";
import { Widget } from "./widget";

/** Shows its node and all below it only inside the node's box; outside, nothing can be touched either. */
export class Mask extends Widget {
  #shape: "box" | "round" = "box";
  #radius = 0;

  /** `round`: a circle, or an ellipse when the box is no square. */
  get shape(): "box" | "round" {
    return this.#shape;
  }
  set shape(shape: "box" | "round") {
    this.#shape = shape;
    this.redraw();
  }

  /** Rounds the corners of a box. */
  get radius(): number {
    return this.#radius;
  }
  set radius(radius: number) {
    this.#radius = radius;
    this.redraw();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "shape", "radius"];
  }

  override onEnable(): void {
    this.node.clip = (point) => this.#shows(point);
  }

  override onDisable(): void {
    this.node.clip = null;
  }

  #shows(point: Vec2): boolean {
    const { box } = this.node;
    if (!box.contains(point)) return false;
    const [halfWidth, halfHeight] = [box.width / 2, box.height / 2];
    const radius = Math.min(this.radius, halfWidth, halfHeight);
    const [roundX, roundY] = this.shape === "round" ? [halfWidth, halfHeight] : [radius, radius];
    // How far the point lies in the rounding of a corner: 0 where it begins, 1 at the edge of the box.
    const x = (Math.abs(point.x - box.center.x) - halfWidth + roundX) / (roundX || 1);
    const y = (Math.abs(point.y - box.center.y) - halfHeight + roundY) / (roundY || 1);
    return Math.hypot(Math.max(0, x), Math.max(0, y)) <= 1;
  }
}
