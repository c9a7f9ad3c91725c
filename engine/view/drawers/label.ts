/*
 * Keeps one Pixi sprite showing a label, whose text is drawn on a private canvas that serves as
 * the sprite's texture. Each update compares two string keys with the last ones: one for what the
 * drawing depends on, one for where it goes. A new drawing also sets the offset that placing adds
 * to the node's anchor, so drawing comes before placing. The result tells the caller whether
 * anything changed.
 */
import { CanvasSource, Sprite as PixiSprite, Texture } from "pixi.js";
import { fonts } from "../../text/fonts";
import type { Label } from "../../widgets/label";
import type { Drawer } from "../mirror";
import { CanvasPen } from "../pen";

/** Device pixels for a design unit and the fonts at hand: when either changes, texts are drawn anew. */
export interface TextQuality {
  scale: number;
  version: number;
}

/** Draws a text into a texture of its own, as large as its lines. */
export class LabelDrawer implements Drawer {
  readonly view = new PixiSprite();

  #canvas = document.createElement("canvas");
  #drawn = "";
  #placed = "";
  #box = { x: 0, y: 0 };

  constructor(
    private readonly label: Label,
    private readonly quality: TextQuality,
  ) {}

  update(): boolean {
    const { label } = this;
    const { node } = label;
    // Scale is not in this key, so a new one reaches the canvas with the next redraw, such as one
    // brought on by a new version. A free text leaves out the node's size, so resizing the node
    // alone only moves it.
    const wanted = `${this.quality.version} ${label.string} ${label.font} ${label.fontSize} ${label.lineHeight} ${label.bold} ${label.spacing} ${label.color} ${label.outline} ${label.outlineWidth} ${label.overflow} ${label.align} ${label.overflow === "free" ? "" : `${node.width} ${node.height} ${label.valign}`}`;
    const redraw = wanted !== this.#drawn;
    if (redraw) {
      this.#drawn = wanted;
      this.#draw();
    }
    const place = `${node.width} ${node.height} ${node.anchorX} ${node.anchorY}`;
    // A redraw may have changed the offset in #box, so the sprite is placed again even if the node
    // stayed put.
    if (!redraw && place === this.#placed) return false;
    this.#placed = place;
    this.view.position.set(
      -node.anchorX * node.width + this.#box.x,
      -(1 - node.anchorY) * node.height + this.#box.y,
    );
    return true;
  }

  destroy(): void {
    this.#dropTexture();
    this.view.destroy();
  }

  #draw(): void {
    const { label } = this;
    const { node, align, valign } = label;
    this.#dropTexture();
    if (!label.string) return;
    const { lines, fontSize, lineHeight } = label.layout();
    const { scale } = this.quality;
    // Room for outlines and for letters that reach beyond their box.
    const margin = Math.ceil(fontSize * 0.2 + (label.outline === null ? 0 : label.outlineWidth));
    const height =
      label.overflow === "clip"
        ? Math.min(node.height, lines.length * lineHeight)
        : lines.length * lineHeight;
    this.#canvas.width = Math.max(1, Math.ceil((node.width + 2 * margin) * scale));
    this.#canvas.height = Math.max(1, Math.ceil((height + 2 * margin) * scale));
    const canvas = this.#canvas.getContext("2d")!;
    // Setting a canvas's size resets its transform, so this must follow. With scale 2 and margin
    // 5, the text's origin lands on pixel 10, 10.
    canvas.setTransform(scale, 0, 0, scale, margin * scale, margin * scale);
    const pen = new CanvasPen(canvas);
    const x = { left: 0, center: node.width / 2, right: node.width }[align];
    lines.forEach((line, i) => {
      pen.text(line, x, (i + 0.5) * lineHeight, {
        font: fonts[label.font],
        size: fontSize,
        fill: label.color,
        align,
        bold: label.bold,
        spacing: label.spacing,
        ...(label.outline === null ? {} : { outline: label.outline, outlineWidth: label.outlineWidth * 2 }),
      });
    });
    // In a node 100 high, two lines of 30 start at 0, 20 or 40.
    const top = { top: 0, middle: (node.height - height) / 2, bottom: node.height - height }[valign];
    this.#box = { x: -margin, y: top - margin };
    this.view.texture = new Texture({
      source: new CanvasSource({ resource: this.#canvas, resolution: scale }),
    });
  }

  #dropTexture(): void {
    // Texture.EMPTY is shared by all of Pixi and must not be destroyed. Other textures belong to
    // this drawer and go together with their source.
    if (this.view.texture !== Texture.EMPTY) this.view.texture.destroy(true);
    this.view.texture = Texture.EMPTY;
  }
}
