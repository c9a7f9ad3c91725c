import { Container, Sprite as PixiSprite } from "pixi.js";
import { Rect, type Size } from "../../core/geometry";
import { fonts } from "../../text/fonts";
import type { TextLayout, TextSpan } from "../../text/layout";
import type { TextWidget } from "../../widgets/text-widget";
import { needGlyphs } from "../fonts";
import type { Drawer } from "../mirror";
import { CanvasPen } from "../pen";
import type { PictureStore } from "../pictures";
import { isNear } from "../sight";
import { type DrawLetters, LARGEST_SHEET, type Letters, OwnSheet, type TextSheets } from "../text-sheets";

/** What texts are drawn with. */
export interface TextQuality {
  /** Device pixels for a design unit. */
  scale: number;
  /** Changes when all texts must be drawn anew. */
  version: number;
  /** Changes when there are more letters: texts that lacked some are drawn again. */
  fonts: number;
}

const SHARE = { left: 0, center: 0.5, right: 1, top: 0, middle: 0.5, bottom: 1 } as const;

/** Long texts are drawn in blocks of about this height, in design units, as they come into view. */
const BLOCK = 250;

/** A text that changes so often will change again. */
const OFTEN = 2;

/** Some lines of a text: what is written in them, and where, from the top of the whole text. */
interface Block {
  spans: TextSpan[];
  top: number;
  bottom: number;
}

/** Draws a text as large as its lines: on a sheet with others; when it changes again and again, on its own. */
export class TextDrawer implements Drawer {
  readonly view = new Container();

  #sheets: Letters[] = [];
  /** How often the text has changed since it, or all texts, were new on the screen. */
  #changes = 0;
  /** Some of the letters are on their way; others stand in for them. */
  #lacksLetters = false;
  #pictures: PixiSprite[] = [];
  #revision = -1;
  #version = -1;
  #fonts = -1;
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
    const isStale = quality.version !== this.#version;
    const moreLetters = quality.fonts !== this.#fonts;
    this.#version = quality.version;
    this.#fonts = quality.fonts;
    // The text may have been put aside when its letters came.
    if (moreLetters && this.#lacksLetters && text.revision === this.#revision) text.refit();
    const redraw =
      isStale ||
      text.revision !== this.#revision ||
      width !== this.#width ||
      height !== this.#height ||
      (this.#pictures.length > 0 && store.version !== this.#pictureVersion);
    if (!redraw && anchorX === this.#anchorX && anchorY === this.#anchorY) return false;
    this.#changes = isStale || moreLetters ? 0 : this.#changes + 1;
    this.#revision = text.revision;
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
    const lines = layout.lines.map((line) => {
      const indent = (layout.width - line.width) * SHARE[text.align];
      return line.spans.map((span) => ({ ...span, x: span.x + indent }));
    });
    this.#drawLetters(lines, layout, left, top);

    for (const picture of this.#pictures.splice(0)) picture.destroy();
    for (const { picture, x, y } of lines.flat()) {
      if (!picture) continue;
      const sprite = new PixiSprite(this.store.texture(picture));
      sprite.position.set(left + x - picture.margin, top + y - picture.height / 2 - picture.margin);
      this.#pictures.push(this.view.addChild(sprite));
    }
  }

  #drawLetters(lines: readonly TextSpan[][], layout: TextLayout, left: number, top: number): void {
    const { scale } = this.quality;
    const blocks = inBlocks(lines, layout.height);
    const spans = blocks.flatMap((block) => block.spans);
    this.#lacksLetters = spans.filter(({ text, look }) => !needGlyphs(fonts[look.font], text)).length > 0;
    // Room for outlines and for letters that reach beyond their box.
    const reach = spans.map(({ look }) => look.size * 0.2 + (look.outline === null ? 0 : look.outlineWidth));
    const margin = Math.ceil(Math.max(0, ...reach));
    const pixelsWide = Math.ceil((layout.width + 2 * margin) * scale);
    const sharing = (this.#changes < OFTEN || blocks.length > 1) && pixelsWide <= LARGEST_SHEET;
    let count = 0;
    for (const block of blocks) {
      // The parts of a text meet on whole pixels.
      const begin = Math.floor(block.top * scale) / scale;
      const height = Math.ceil((block.bottom - begin + 2 * margin) * scale);
      const y = top - margin + begin;
      for (let from = 0; from < pixelsWide; from += LARGEST_SHEET) {
        const size = { width: Math.min(LARGEST_SHEET, pixelsWide - from), height };
        const x = left - margin + from / scale;
        const draw: DrawLetters = (canvas) => {
          canvas.translate(-from, 0);
          canvas.scale(scale, scale);
          canvas.translate(margin, margin - begin);
          drawSpans(canvas, block.spans);
        };
        const letters = sharing
          ? this.shared.add(size, draw, (distance) => this.#isNear(x, y, size, distance))
          : this.#drawAlone(count, size, draw);
        this.#put(letters, count, x, y);
        count += 1;
      }
    }
    this.#keepSheets(count);
  }

  #drawAlone(index: number, size: Size, draw: DrawLetters): OwnSheet {
    const old = this.#sheets[index];
    const sheet = old instanceof OwnSheet ? old : new OwnSheet();
    sheet.draw(size, this.quality.scale, draw);
    return sheet;
  }

  /** Whether a part of the text can be seen, or could after scrolling by `distance`. */
  #isNear(x: number, y: number, { width, height }: Size, distance: number): boolean {
    const { node } = this.text;
    const { x: left, top } = node.box;
    const { scale } = this.quality;
    const box = new Rect(left + x, top - y - height / scale, width / scale, height / scale);
    return isNear(node, box, distance);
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

/** The letters of a text, in blocks of whole lines. */
function inBlocks(lines: readonly TextSpan[][], height: number): Block[] {
  const blocks: Block[] = [];
  let last = 0;
  for (const line of lines) {
    const spans = line.filter((span) => span.picture === undefined && span.text.trim());
    if (!spans[0]) continue;
    const { y } = spans[0];
    const block = blocks.at(-1);
    if (block && y - block.top < BLOCK) block.spans.push(...spans);
    else {
      const top = block ? (last + y) / 2 : 0;
      if (block) block.bottom = top;
      blocks.push({ spans, top, bottom: height });
    }
    last = y;
  }
  return blocks;
}

function drawSpans(canvas: CanvasRenderingContext2D, spans: readonly TextSpan[]): void {
  const pen = new CanvasPen(canvas);
  for (const { text, look, x, y, width } of spans) {
    const { font, size, color, shade, bold, spacing, outline, outlineWidth, underline } = look;
    pen.text(text, x, y, {
      font: fonts[font],
      size,
      fill: shade === null ? color : [color, shade],
      align: "left",
      bold,
      spacing,
      ...(outline === null ? {} : { outline, outlineWidth: outlineWidth * 2 }),
    });
    if (underline) pen.box(x, y + size * 0.52, width, size * 0.06, { fill: color });
  }
}
