import { Graphics, GraphicsContext } from "pixi.js";
import type { Mask } from "../../widgets/mask";
import type { Drawer, Mirror } from "../mirror";

const UNIT = 100;
// Most masks are stretched from one of these: a new shape costs Pixi as much as a dialog's texts.
const BOX = new GraphicsContext().rect(0, 0, UNIT, UNIT).fill(0xffffff);
const ROUND = new GraphicsContext().circle(UNIT / 2, UNIT / 2, UNIT / 2).fill(0xffffff);

/** Cuts off what a node and all below it draw outside the shape of its mask. */
export class MaskDrawer implements Drawer {
  readonly view = new Graphics(BOX);

  #drawn = "";
  #ownShape: GraphicsContext | null = null;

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
    const old = this.#ownShape;
    const hasOwn = shape === "box" && radius > 0;
    this.#ownShape = hasOwn
      ? new GraphicsContext().roundRect(0, 0, width, height, radius).fill(0xffffff)
      : null;
    this.view.context = this.#ownShape ?? (shape === "round" ? ROUND : BOX);
    old?.destroy();
    this.view.position.set(-anchorX * width, -(1 - anchorY) * height);
    this.view.scale.set(hasOwn ? 1 : width / UNIT, hasOwn ? 1 : height / UNIT);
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
    this.#ownShape?.destroy();
  }
}
