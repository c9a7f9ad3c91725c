/*
 * Keeps a mask mesh in step with the size, anchor and shape of its node and hangs it on the
 * mirror's container. Plain boxes and ellipses stretch shared geometry, while rounded boxes get
 * their own, which this drawer must destroy.
 */
import type { MeshGeometry } from "pixi.js";
import type { Mask } from "../../widgets/mask";
import type { Drawer, Mirror } from "../mirror";
import { arc, box, fan, roundBox, shapeOf } from "./shapes";

const UNIT = 100;
// Most masks are stretched from one of these.
const BOX = box(0, 0, UNIT, UNIT);
const ROUND = fan(arc(UNIT / 2, UNIT / 2, UNIT / 2, 0, 2 * Math.PI));

/** Cuts off what a node and all below it draw outside the shape of its mask. */
export class MaskDrawer implements Drawer {
  readonly view = shapeOf(BOX);

  #drawn = "";
  #ownShape: MeshGeometry | null = null;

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
    this.#ownShape = hasOwn ? roundBox(width, height, radius) : null;
    this.view.geometry = this.#ownShape ?? (shape === "round" ? ROUND : BOX);
    // The old geometry goes only after the view has let go of it; the shared ones never get here.
    old?.destroy(true);
    this.view.position.set(-anchorX * width, -(1 - anchorY) * height);
    // A width of 250 stretches the shared shape by 2.5. Rounded boxes are built at full size,
    // since stretching would distort their corners.
    this.view.scale.set(hasOwn ? 1 : width / UNIT, hasOwn ? 1 : height / UNIT);
    this.mirror.container.mask = this.view;
    return true;
  }

  rest(): void {
    // Forgetting the key makes the next update put the mask back, even if nothing else changed.
    this.#drawn = "";
    this.mirror.container.mask = null;
  }

  destroy(): void {
    this.rest();
    this.view.destroy();
    this.#ownShape?.destroy(true);
  }
}
