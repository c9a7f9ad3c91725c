import { Graphics } from "pixi.js";
import type { Mask } from "../../widgets/mask";
import type { Drawer, Mirror } from "../mirror";

/** Cuts off what a node and all below it draw outside the shape of its mask. */
export class MaskDrawer implements Drawer {
  readonly view = new Graphics();

  #drawn = "";

  constructor(
    private readonly mask: Mask,
    private readonly mirror: Mirror,
  ) {}

  update(): boolean {
    const { node, shape, radius } = this.mask;
    const { width, height, anchorX, anchorY } = node;
    const wanted = `${shape} ${radius} ${width} ${height} ${anchorX} ${anchorY}`;
    if (wanted === this.#drawn) return false;
    this.#drawn = wanted;
    const [left, top] = [-anchorX * width, -(1 - anchorY) * height];
    this.view.clear();
    if (shape === "round") this.view.ellipse(left + width / 2, top + height / 2, width / 2, height / 2);
    else if (radius > 0) this.view.roundRect(left, top, width, height, radius);
    else this.view.rect(left, top, width, height);
    this.view.fill(0xffffff);
    this.mirror.container.mask = this.view;
    return true;
  }

  rest(): void {
    this.#drawn = "";
    this.mirror.container.mask = null;
  }

  destroy(): void {
    this.rest();
    this.view.destroy();
  }
}
