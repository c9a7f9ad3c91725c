import { Container, ImageSource, Sprite as PixiSprite, Texture } from "pixi.js";
import type { Size } from "../../core/geometry";
import { fonts } from "../../text/fonts";
import type { TextSpan } from "../../text/layout";
import type { TextWidget } from "../../widgets/text-widget";
import type { Drawer } from "../mirror";
import { CanvasPen } from "../pen";
import type { PictureStore } from "../pictures";
import { LARGEST_SHEET, type Letters, type TextSheets } from "../text-sheets";

/** Device pixels for a design unit and the fonts at hand: when either changes, texts are drawn anew. */
export interface TextQuality {
  scale: number;
  version: number;
}

const SHARE = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 } as const;

/** A sheet of a text's own, for texts that change: new letters cost little, a new canvas much. */
class OwnSheet implements Letters {
  readonly sprite: PixiSprite;

  // It is read after every change, so it is better off outside the graphics card.
  #canvas = document.createElement("canvas").getContext("2d", { willReadFrequently: true })!;
  // As an image: a CanvasSource may "correct" the size of its canvas by a pixel, which empties it.
  #source = new ImageSource({ resource: this.#canvas.canvas, resolution: 1 });

  constructor() {
    const texture = new Texture({ source: this.#source, dynamic: true });
    // On whole pixels, letters are as sharp as they were drawn.
    this.sprite = new PixiSprite({ texture, roundPixels: true });
  }

  /** Draws the part that begins at pixel (x, y) of a picture whose letters begin at `margin`. */
  draw(x: number, y: number, size: Size, scale: number, margin: number, spans: readonly TextSpan[]): void {
    const canvas = this.#canvas;
    canvas.canvas.width = size.width;
    canvas.canvas.height = size.height;
    canvas.translate(-x, -y);
    drawSpans(canvas, scale, margin, spans);
    this.#source.resolution = scale;
    this.#source.update();
    this.sprite.texture.update();
  }

  destroy(): void {
    this.sprite.destroy({ texture: true, textureSource: true });
  }
}

/** Draws a text as large as its lines: when it appears, on a sheet with others; when it changes, on its own. */
export class TextDrawer implements Drawer {
  readonly view = new Container();

  #sheets: Letters[] = [];
  /** The text, or all texts, are new on the screen: it is no text that changes while it is seen. */
  #appears = true;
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
    private readonly shared: TextSheets,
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
    this.#appears = this.#revision < 0 || quality.version !== this.#version;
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
    this.#keepSheets(0);
    this.view.destroy({ children: true });
  }

  #keepSheets(count: number): void {
    for (const sheet of this.#sheets.splice(count)) sheet.destroy();
  }

  #draw(): void {
    const { text } = this;
    const layout = text.layout();
    const left = (text.node.width - layout.width) * SHARE[text.align];
    const top = (text.node.height - layout.height) * SHARE[text.valign];
    const spans = layout.lines.flatMap((line) => {
      const indent = (layout.width - line.width) * SHARE[text.align];
      return line.spans.map((span) => ({ ...span, x: span.x + indent }));
    });
    const letters = spans.filter((span) => span.picture === undefined && span.text.trim());
    if (letters.length > 0) this.#drawLetters(letters, layout, left, top);
    else this.#keepSheets(0);

    for (const picture of this.#pictures.splice(0)) picture.destroy();
    for (const { picture, x, y } of spans) {
      if (!picture) continue;
      const sprite = new PixiSprite(this.store.texture(picture));
      sprite.position.set(left + x - picture.margin, top + y - picture.height / 2 - picture.margin);
      this.#pictures.push(this.view.addChild(sprite));
    }
  }

  #drawLetters(spans: readonly TextSpan[], { width, height }: Size, left: number, top: number): void {
    const { scale } = this.quality;
    // Room for outlines and for letters that reach beyond their box.
    const reach = spans.map(({ look }) => look.size * 0.2 + (look.outline === null ? 0 : look.outlineWidth));
    const margin = Math.ceil(Math.max(...reach));
    const pixelsWide = Math.ceil((width + 2 * margin) * scale);
    const pixelsHigh = Math.ceil((height + 2 * margin) * scale);
    if (this.#appears && pixelsWide <= LARGEST_SHEET && pixelsHigh <= LARGEST_SHEET) {
      this.#keepSheets(0);
      const letters = this.shared.add({ width: pixelsWide, height: pixelsHigh }, (canvas) =>
        drawSpans(canvas, scale, margin, spans),
      );
      this.#put(letters, 0, left - margin, top - margin);
      return;
    }
    let count = 0;
    for (let y = 0; y < pixelsHigh; y += LARGEST_SHEET) {
      for (let x = 0; x < pixelsWide; x += LARGEST_SHEET) {
        const old = this.#sheets[count];
        const sheet = old instanceof OwnSheet ? old : new OwnSheet();
        const width = Math.min(LARGEST_SHEET, pixelsWide - x);
        const height = Math.min(LARGEST_SHEET, pixelsHigh - y);
        sheet.draw(x, y, { width, height }, scale, margin, spans);
        this.#put(sheet, count, left - margin + x / scale, top - margin + y / scale);
        count += 1;
      }
    }
    this.#keepSheets(count);
  }

  #put(letters: Letters, index: number, x: number, y: number): void {
    const old = this.#sheets[index];
    if (old !== letters) {
      old?.destroy();
      this.#sheets[index] = letters;
      this.view.addChildAt(letters.sprite, index);
    }
    letters.sprite.position.set(x, y);
  }
}

/** `margin` is the room around the lines, in design units. */
function drawSpans(
  canvas: CanvasRenderingContext2D,
  scale: number,
  margin: number,
  spans: readonly TextSpan[],
): void {
  canvas.scale(scale, scale);
  canvas.translate(margin, margin);
  const pen = new CanvasPen(canvas);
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
