import { type FontStyle, fonts, MEASURED } from "../text/fonts";
import { LETTER_SIZE, setFont } from "./pen";

/** Chinese characters, or what stands between them. */
const STRETCH = /[\u4e00-\u9fff]+|[^\u4e00-\u9fff]+/g;
const FIRST_CHINESE = "\u4e00";
const LAST_CHINESE = "\u9fff";
/** Widths that are kept. Beyond this, texts have changed and changed again. */
const MOST = 5000;

/**
 * Measures texts with the fonts of the page. A browser takes long to answer, so each stretch is asked for once, and the
 * Chinese characters of a font, which are all equally wide, only once for all.
 */
export class Ruler {
  #canvas = document.createElement("canvas").getContext("2d")!;
  /** By font and text, for letters of the size {@link LETTER_SIZE}. */
  #widths = new Map<string, number>();

  widthOf(text: string, style: FontStyle): number {
    const { size, spacing } = style;
    let width = 0;
    for (const stretch of text.match(STRETCH) ?? []) {
      const isChinese = stretch >= FIRST_CHINESE && stretch[0]! <= LAST_CHINESE;
      width += isChinese ? stretch.length * this.#measured(MEASURED, style) : this.#measured(stretch, style);
    }
    return (width * size) / LETTER_SIZE + (spacing && spacing * [...text].length);
  }

  /** The fonts have changed. */
  forget(): void {
    this.#widths.clear();
  }

  #measured(text: string, { font, bold }: FontStyle): number {
    const key = `${font}${bold}${text}`;
    let width = this.#widths.get(key);
    if (width === undefined) {
      setFont(this.#canvas, fonts[font], bold);
      width = this.#canvas.measureText(text).width;
      if (this.#widths.size >= MOST) this.#widths.clear();
      this.#widths.set(key, width);
    }
    return width;
  }
}
