import { type Container, Graphics } from "pixi.js";
import type { Sprite } from "../../widgets/sprite";

/** Shows only the part of a sprite that its `fill` asks for. */
export class FillMask {
  #mask = new Graphics();
  #drawn = "";

  constructor(private readonly view: Container) {
    view.addChild(this.#mask);
  }

  update({ node, fill, fillRange }: Sprite): boolean {
    const { width, height, anchorX, anchorY } = node;
    const wanted = `${fill} ${fillRange} ${width} ${height} ${anchorX} ${anchorY}`;
    if (wanted === this.#drawn) return false;
    this.#drawn = wanted;
    this.#mask.clear();
    this.view.mask = fill === "none" ? null : this.#mask;
    const [left, top] = [-anchorX * width, -(1 - anchorY) * height];
    const part = Math.min(Math.abs(fillRange), 1);
    if (fill === "horizontal") {
      this.#mask
        .rect(fillRange < 0 ? left + width * (1 - part) : left, top, width * part, height)
        .fill(0xffffff);
    } else if (fill === "radial" && part > 0) {
      const [x, y, radius] = [left + width / 2, top + height / 2, Math.hypot(width, height) / 2];
      const begin = -Math.PI / 2;
      const end = begin + 2 * Math.PI * part * Math.sign(fillRange);
      this.#mask
        .moveTo(x, y)
        .arc(x, y, radius, begin, end, fillRange < 0)
        .closePath()
        .fill(0xffffff);
    }
    return true;
  }
}
