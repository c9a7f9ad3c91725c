import { ImageSource, Sprite as PixiSprite, Rectangle, Texture } from "pixi.js";
import type { Size } from "../core/geometry";
import { GAP, Rows } from "./rows";

/** Pixels of a texture's side. Not every device has larger ones. */
export const LARGEST_SHEET = 2048;
/** What lies so near to something that scrolls into view will follow; in design units. */
const NEIGHBOURHOOD = 400;

/** Something that shows letters, with the texture that it needs. */
export interface Letters {
  readonly sprite: PixiSprite;
  destroy(): void;
}

/** Draws letters; the canvas is moved to where they belong. */
export type DrawLetters = (canvas: CanvasRenderingContext2D) => void;
/** Whether letters can be seen, or could after scrolling by some distance in design units. */
type IsNear = (distance: number) => boolean;

/** A sheet of a text's own, for texts that change: new letters cost little, a new canvas much. */
export class OwnSheet implements Letters {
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

  draw(size: Size, scale: number, draw: DrawLetters): void {
    const canvas = this.#canvas;
    canvas.canvas.width = size.width;
    canvas.canvas.height = size.height;
    draw(canvas);
    this.#source.resolution = scale;
    this.#source.update();
    this.sprite.texture.update();
  }

  destroy(): void {
    this.sprite.destroy({ texture: true, textureSource: true });
  }
}

/** A text's place on a sheet that it shares with others. The sheet goes with the last of them. */
class Cut implements Letters {
  // On whole pixels, letters are as sharp as they were drawn.
  readonly sprite = new PixiSprite({ texture: Texture.EMPTY, roundPixels: true });
  destroyed = false;
  /** Was out of sight when it was added. */
  waits = false;
  release = () => {};

  constructor(
    readonly size: Size,
    readonly draw: DrawLetters,
    readonly isNear: IsNear,
  ) {}

  destroy(): void {
    this.destroyed = true;
    this.sprite.destroy();
    this.release();
  }
}

/**
 * Texts that appear in the same frame (a scene, a dialog) are drawn on one canvas and go to the graphics card at once:
 * on a phone, dozens of small canvases would take longer than all their letters. What a mask hides waits until it comes
 * into view.
 */
export class TextSheets {
  #waiting: Cut[] = [];

  /** A picture of letters, `size` in pixels. It is there when a frame is drawn in which it can be seen. */
  add(size: Size, draw: DrawLetters, isNear: IsNear): Letters {
    const cut = new Cut(size, draw, isNear);
    this.#waiting.push(cut);
    return cut;
  }

  /** Draws what has come into view since the last call; with `all`, what is hidden too. `scale` is that of the screen. */
  upload(scale: number, all = false): void {
    this.#waiting = this.#waiting.filter((cut) => !cut.destroyed);
    const near = (distance: number) => this.#waiting.filter((cut) => all || cut.isNear(distance));
    let cuts = near(0);
    // The player scrolls: what comes next is drawn along.
    if (cuts.some((cut) => cut.waits)) cuts = near(NEIGHBOURHOOD);
    this.#waiting = this.#waiting.filter((cut) => !cuts.includes(cut));
    for (const cut of this.#waiting) cut.waits = true;
    if (cuts.length === 0) return;
    // Tall ones first: rows waste less.
    cuts.sort((a, b) => b.size.height - a.size.height);
    const area = cuts.reduce((sum, { size }) => sum + (size.width + GAP) * (size.height + GAP), 0);
    const widest = Math.max(...cuts.map(({ size }) => size.width));
    const width = Math.min(LARGEST_SHEET, Math.max(widest, Math.ceil(Math.sqrt(area) * 1.1)));
    while (cuts.length > 0) this.#drawSheet(width, cuts, scale);
  }

  /** Takes from the beginning of `cuts` what one sheet holds. */
  #drawSheet(width: number, cuts: Cut[], scale: number): void {
    const rows = new Rows(width, Math.max(LARGEST_SHEET, cuts[0]!.size.height));
    const placed: { cut: Cut; x: number; y: number }[] = [];
    for (const cut of cuts) {
      const at = rows.place(cut.size.width, cut.size.height);
      if (!at) break;
      placed.push({ cut, ...at });
    }
    cuts.splice(0, placed.length);

    const element = Object.assign(document.createElement("canvas"), { width, height: rows.bottom });
    const canvas = element.getContext("2d")!;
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
