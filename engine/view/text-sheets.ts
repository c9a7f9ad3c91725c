import { ImageSource, Sprite as PixiSprite, Rectangle, Texture } from "pixi.js";
import type { Size } from "../core/geometry";

/** Pixels of a texture's side. Not every device has larger ones. */
export const LARGEST_SHEET = 2048;
/** Pixels between texts, so that none bleeds into its neighbour. */
const GAP = 2;

/** Something that shows letters, with the texture that it needs. */
export interface Letters {
  readonly sprite: PixiSprite;
  destroy(): void;
}

/** Draws letters; the canvas is moved to where they belong. */
type Draw = (canvas: CanvasRenderingContext2D) => void;

/** A text's place on a sheet that it shares with others. The sheet goes with the last of them. */
class Cut implements Letters {
  // On whole pixels, letters are as sharp as they were drawn.
  readonly sprite = new PixiSprite({ texture: Texture.EMPTY, roundPixels: true });
  destroyed = false;
  release = () => {};

  constructor(
    readonly size: Size,
    readonly draw: Draw,
  ) {}

  destroy(): void {
    this.destroyed = true;
    this.sprite.destroy();
    this.release();
  }
}

/**
 * Texts that appear in the same frame (a scene, a dialog) are drawn on one canvas and go to the graphics card at once:
 * on a phone, dozens of small canvases would take longer than all their letters.
 */
export class TextSheets {
  #waiting: Cut[] = [];

  /** A picture of letters, `size` in pixels. It is there when the frame is drawn. */
  add(size: Size, draw: Draw): Letters {
    const cut = new Cut(size, draw);
    this.#waiting.push(cut);
    return cut;
  }

  /** Draws what has been added since the last call. `scale` is that of the screen. */
  upload(scale: number): void {
    if (this.#waiting.length === 0) return;
    // Tall ones first: rows waste less.
    const cuts = this.#waiting.filter((cut) => !cut.destroyed).sort((a, b) => b.size.height - a.size.height);
    this.#waiting = [];
    const area = cuts.reduce((sum, { size }) => sum + (size.width + GAP) * (size.height + GAP), 0);
    const widest = Math.max(...cuts.map(({ size }) => size.width));
    const width = Math.min(LARGEST_SHEET, Math.max(widest, Math.ceil(Math.sqrt(area) * 1.1)));
    while (cuts.length > 0) this.#drawSheet(width, cuts, scale);
  }

  /** Takes from the beginning of `cuts` what one sheet holds. */
  #drawSheet(width: number, cuts: Cut[], scale: number): void {
    const placed: { cut: Cut; x: number; y: number }[] = [];
    let [x, y, bottom] = [0, 0, 0];
    for (const cut of cuts) {
      if (x + cut.size.width > width) [x, y] = [0, bottom + GAP];
      if (y + cut.size.height > LARGEST_SHEET) break;
      placed.push({ cut, x, y });
      x += cut.size.width + GAP;
      bottom = Math.max(bottom, y + cut.size.height);
    }
    cuts.splice(0, placed.length);

    const element = Object.assign(document.createElement("canvas"), { width, height: bottom });
    // It is read once, right after it was drawn, so it is better off outside the graphics card.
    const canvas = element.getContext("2d", { willReadFrequently: true })!;
    for (const { cut, x, y } of placed) {
      canvas.save();
      canvas.beginPath();
      canvas.rect(x, y, cut.size.width, cut.size.height);
      canvas.clip();
      canvas.translate(x, y);
      cut.draw(canvas);
      canvas.restore();
    }
    const source = new ImageSource({ resource: element, resolution: scale });
    let users = placed.length;
    for (const { cut, x, y } of placed) {
      const frame = new Rectangle(x / scale, y / scale, cut.size.width / scale, cut.size.height / scale);
      const texture = new Texture({ source, frame });
      cut.sprite.texture = texture;
      cut.release = () => {
        texture.destroy();
        users -= 1;
        if (users === 0) source.destroy();
      };
    }
  }
}
