import { Container, ImageSource, Sprite as PixiSprite, Texture } from "pixi.js";
import { fonts } from "../../text/fonts";
import type { TextLayout, TextSpan } from "../../text/layout";
import type { TextWidget } from "../../widgets/text-widget";
import type { Drawer } from "../mirror";
import { CanvasPen } from "../pen";
import type { PictureStore } from "../pictures";

/** Device pixels for a design unit and the fonts at hand: when either changes, texts are drawn anew. */
export interface TextQuality {
  scale: number;
  version: number;
}

/** Pixels of a texture's side. Longer texts lie on several: not every device has larger ones. */
const SHEET = 2048;

const SHARE = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 } as const;

/** Draws a text into textures of its own, as large as its lines. */
export class TextDrawer implements Drawer {
  readonly view = new Container();

  #sheets: PixiSprite[] = [];
  #pictures: PixiSprite[] = [];
  #revision = -1;
  #version = -1;
  #pictureVersion = -1;
  #width = 0;
  #height = 0;
  #anchorX = 0;
  #anchorY = 0;

  constructor(
    private readonly text: TextWidget,
    private readonly quality: TextQuality,
    private readonly store: PictureStore,
  ) {}

  update(): boolean {
    const { text, quality, store } = this;
    const { width, height, anchorX, anchorY } = text.node;
    const redraw =
      text.revision !== this.#revision ||
      quality.version !== this.#version ||
      width !== this.#width ||
      height !== this.#height ||
      (this.#pictures.length > 0 && store.version !== this.#pictureVersion);
    if (!redraw && anchorX === this.#anchorX && anchorY === this.#anchorY) return false;
    this.#revision = text.revision;
    this.#version = quality.version;
    this.#pictureVersion = store.version;
    this.#width = width;
    this.#height = height;
    this.#anchorX = anchorX;
    this.#anchorY = anchorY;
    if (redraw) this.#draw();
    this.view.position.set(-anchorX * width, -(1 - anchorY) * height);
    return true;
  }

  destroy(): void {
    this.#clear();
    this.view.destroy();
  }

  #clear(): void {
    for (const sheet of this.#sheets) sheet.destroy({ texture: true, textureSource: true });
    for (const picture of this.#pictures) picture.destroy();
    this.#sheets = [];
    this.#pictures = [];
  }

  #draw(): void {
    this.#clear();
    const { text } = this;
    const layout = text.layout();
    const left = (text.node.width - layout.width) * SHARE[text.align];
    const top = (text.node.height - layout.height) * SHARE[text.valign];
    const spans = layout.lines.flatMap((line) => {
      const indent = (layout.width - line.width) * SHARE[text.align];
      return line.spans.map((span) => ({ ...span, x: span.x + indent }));
    });
    this.#drawLetters(
      spans.filter((span) => span.picture === undefined),
      layout,
      left,
      top,
    );
    for (const { picture, x, y } of spans) {
      if (!picture) continue;
      const sprite = new PixiSprite(this.store.texture(picture));
      sprite.position.set(left + x - picture.margin, top + y - picture.height / 2 - picture.margin);
      this.#pictures.push(this.view.addChild(sprite));
    }
  }

  #drawLetters(spans: readonly TextSpan[], { width, height }: TextLayout, left: number, top: number): void {
    if (!spans.some(({ text }) => text.trim())) return;
    const { scale } = this.quality;
    // Room for outlines and for letters that reach beyond their box.
    const margin = Math.ceil(
      Math.max(...spans.map(({ look }) => look.size * 0.2 + (look.outline === null ? 0 : look.outlineWidth))),
    );
    const [pixelsWide, pixelsHigh] = [width, height].map((side) => Math.ceil((side + 2 * margin) * scale));
    for (let y = 0; y < pixelsHigh!; y += SHEET) {
      for (let x = 0; x < pixelsWide!; x += SHEET) {
        const element = document.createElement("canvas");
        element.width = Math.min(SHEET, pixelsWide! - x);
        element.height = Math.min(SHEET, pixelsHigh! - y);
        // Keeps the canvas off the graphics card, where some browsers lose a few of many small ones.
        const canvas = element.getContext("2d", { willReadFrequently: true })!;
        canvas.setTransform(scale, 0, 0, scale, margin * scale - x, margin * scale - y);
        drawSpans(new CanvasPen(canvas), spans);
        // As an image: a CanvasSource may "correct" the size of its canvas by a pixel, which empties it.
        const source = new ImageSource({ resource: element, resolution: scale });
        // On whole pixels, letters are as sharp as they were drawn.
        const sheet = new PixiSprite({ texture: new Texture({ source }), roundPixels: true });
        sheet.position.set(left - margin + x / scale, top - margin + y / scale);
        this.#sheets.push(this.view.addChild(sheet));
      }
    }
  }
}

function drawSpans(pen: CanvasPen, spans: readonly TextSpan[]): void {
  for (const { text, look, x, y, width } of spans) {
    const { font, size, color, bold, spacing, outline, outlineWidth, underline } = look;
    pen.text(text, x, y, {
      font: fonts[font],
      size,
      fill: color,
      align: "left",
      bold,
      spacing,
      ...(outline === null ? {} : { outline, outlineWidth: outlineWidth * 2 }),
    });
    if (underline) pen.box(x, y + size * 0.52, width, size * 0.06, { fill: color });
  }
}
