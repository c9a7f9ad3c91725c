/*
 * Masks a sprite's view with a box or a fan that is rebuilt when the fill, size or anchor changes.
 */
import type { Container } from "pixi.js";
import type { Sprite } from "../../widgets/sprite";
import { arc, box, fan, shapeOf } from "./shapes";

/**
 * Shared by all masks, so `update` must never destroy it.
 */
const NOTHING = box(0, 0, 0, 0);

/** Shows only the part of a sprite that its `fill` asks for. */
export class FillMask {
  #mask = shapeOf(NOTHING);
  #drawn = "";

  constructor(private readonly view: Container) {
    view.addChild(this.#mask);
  }

  update({ node, fill, fillRange }: Sprite): boolean {
    const { width, height, anchorX, anchorY } = node;
    const wanted = `${fill} ${fillRange} ${width} ${height} ${anchorX} ${anchorY}`;
    if (wanted === this.#drawn) return false;
    this.#drawn = wanted;
    const old = this.#mask.geometry;
    this.view.mask = fill === "none" ? null : this.#mask;
    const part = Math.min(Math.abs(fillRange), 1);
    const [left, top] = [-anchorX * width, -(1 - anchorY) * height];
    if (fill === "horizontal") {
      // A negative range keeps the right end: -0.25 of a width of 200 starts 150 from the left and
      // is 50 wide.
      this.#mask.geometry = box(fillRange < 0 ? left + width * (1 - part) : left, top, width * part, height);
    } else if (fill === "radial" && part > 0) {
      // Half the diagonal, so that the fan reaches the corners.
      const [x, y, radius] = [left + width / 2, top + height / 2, Math.hypot(width, height) / 2];
      // Straight up, as y points down here; a range of 0.25 then turns clockwise to the right.
      const begin = -Math.PI / 2;
      const end = begin + 2 * Math.PI * part * Math.sign(fillRange);
      this.#mask.geometry = fan([x, y, ...arc(x, y, radius, begin, end)]);
    } else this.#mask.geometry = NOTHING;
    if (old !== NOTHING) old.destroy(true);
    return true;
  }
}
