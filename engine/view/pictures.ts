import { ImageSource, Rectangle, Texture } from "pixi.js";
import { guarded } from "../core/log";
import type { Picture } from "../pictures/picture";
import { imageAt } from "./images";
import { CanvasPen } from "./pen";

/** Pixels of a page's side. Every device has textures of this size. */
const PAGE = 2048;
/**
 * Pixels between pictures, so that none bleeds into its neighbour. Each may paint into the half that is nearer: one
 * that does so (a gradient drawn small) has clean edges when it is stretched.
 */
const GAP = 2;
/** Beyond this, more pixels only cost memory. */
const LARGEST_SCALE = 3;
/** A new scene begins with empty pages when those before it have left more than this. */
const PAGES_KEPT = 4;

/** A sheet on which pictures lie in rows. */
class Page {
  readonly source: ImageSource;
  readonly canvas: CanvasRenderingContext2D;
  #x = 0;
  #y = 0;
  #rowHeight = 0;

  constructor(
    readonly scale: number,
    readonly width = PAGE,
    readonly height = PAGE,
  ) {
    const element = document.createElement("canvas");
    element.width = width;
    element.height = height;
    this.canvas = element.getContext("2d")!;
    this.source = new ImageSource({ resource: element, resolution: scale, scaleMode: "linear" });
  }

  /** Where a picture of that many pixels goes, or null when the page is full. */
  place(width: number, height: number): { x: number; y: number } | null {
    if (this.#x + width > this.width) {
      this.#x = 0;
      this.#y += this.#rowHeight + GAP;
      this.#rowHeight = 0;
    }
    if (this.#x + width > this.width || this.#y + height > this.height) return null;
    const at = { x: this.#x, y: this.#y };
    this.#x += width + GAP;
    this.#rowHeight = Math.max(this.#rowHeight, height);
    return at;
  }

  destroy(): void {
    this.source.destroy();
    // Some browsers are slow to take back the memory of a canvas that nobody uses.
    this.canvas.canvas.width = 0;
  }
}

/**
 * The drawn pictures. Each is drawn when it is first asked for, together with its family, at the resolution of the
 * screen; a page goes to the graphics card once per frame in which something was added.
 */
export class PictureStore {
  /** Changes when all pictures were drawn anew: who holds a texture asks for it again. */
  version = 0;

  /** At which the pictures are drawn, and at which they would be if they were drawn now. */
  #scale = 0;
  #wantedScale = 1;
  #pages: Page[] = [];
  #textures = new Map<string, Texture>();
  #changed = new Set<Page>();
  /** Pictures that lacked an image or the letters of a text when they were drawn. */
  #unfinished = new Set<string>();

  /** Device pixels for one design unit. A clearly different screen has everything drawn anew. */
  set scale(scale: number) {
    this.#wantedScale = Math.min(scale, LARGEST_SCALE);
    if (this.#wantedScale > this.#scale * 1.15 || this.#wantedScale < this.#scale / 2) this.redraw();
  }

  /** Another scene begins: the pictures of those before it are forgotten when they take much room. */
  beginScene(): void {
    if (this.#pages.length > PAGES_KEPT) this.redraw();
  }

  /** More images or letters have come: the pictures that lacked them are drawn again. */
  finish(): void {
    if (this.#unfinished.size === 0) return;
    this.version += 1;
    for (const key of this.#unfinished) this.#textures.delete(key);
    this.#unfinished.clear();
  }

  /** Forgets all textures; they are drawn again when they are asked for. */
  redraw(): void {
    this.version += 1;
    this.#scale = this.#wantedScale;
    for (const page of this.#pages) page.destroy();
    this.#pages = [];
    this.#textures.clear();
    this.#changed.clear();
    this.#unfinished.clear();
  }

  /** The texture of a picture, its margin included; `grey` without colours. */
  texture(picture: Picture, grey = false): Texture {
    const known = this.#textures.get(keyOf(picture, grey));
    if (known) return known;
    const family = grey ? [picture] : picture.family;
    // Tall ones first: rows waste less.
    for (const member of [...family].sort((a, b) => b.height - a.height)) {
      const key = keyOf(member, grey);
      if (!this.#textures.has(key)) this.#textures.set(key, this.#draw(member, grey));
    }
    return this.#textures.get(keyOf(picture, grey))!;
  }

  /** Brings what was drawn since the last call to the graphics card. */
  upload(): void {
    for (const page of this.#changed) page.source.update();
    this.#changed.clear();
  }

  #draw(picture: Picture, grey: boolean): Texture {
    const { width, height, margin, file } = picture;
    // A picture file is never drawn larger than it is: a player's photo may have any size.
    const most = (file && imageAt(file)?.naturalWidth) || Number.POSITIVE_INFINITY;
    const scale = Math.min(this.#scale, most / width);
    const pixelsWide = Math.ceil((width + 2 * margin) * scale);
    const pixelsHigh = Math.ceil((height + 2 * margin) * scale);
    const { page, x, y } = this.#space(pixelsWide, pixelsHigh);
    const { canvas } = page;
    canvas.save();
    canvas.beginPath();
    canvas.rect(x - GAP / 2, y - GAP / 2, pixelsWide + GAP, pixelsHigh + GAP);
    canvas.clip();
    // Colours are taken out on a small canvas beside the page: reading from the page itself would stall the frame.
    const ground = grey ? smallCanvas(pixelsWide, pixelsHigh) : canvas;
    if (!grey) ground.translate(x, y);
    ground.transform(scale, 0, 0, scale, margin * scale, margin * scale);
    const pen = new CanvasPen(ground);
    guarded(`The picture "${picture.path}" can't be drawn`, () => {
      if (file) pen.image(file, 0, 0, width, height);
      else picture.recipe.draw(pen);
    });
    if (!pen.complete) this.#unfinished.add(keyOf(picture, grey));
    if (grey) {
      takeColours(ground);
      canvas.drawImage(ground.canvas, x, y);
    }
    canvas.restore();
    this.#changed.add(page);
    const [wide, high] = [width + 2 * margin, height + 2 * margin];
    const onPage = (pixels: number) => pixels / page.scale;
    return new Texture({
      source: page.source,
      frame: new Rectangle(onPage(x), onPage(y), onPage(wide * scale), onPage(high * scale)),
      orig: new Rectangle(0, 0, wide, high),
    });
  }

  #space(width: number, height: number): { page: Page; x: number; y: number } {
    if (width > PAGE || height > PAGE) {
      const page = new Page(this.#scale, width, height);
      this.#pages.push(page);
      return { page, x: 0, y: 0 };
    }
    for (const page of this.#pages) {
      const at = page.place(width, height);
      if (at) return { page, ...at };
    }
    const page = new Page(this.#scale);
    this.#pages.push(page);
    return { page, ...page.place(width, height)! };
  }
}

const ids = new WeakMap<Picture, number>();
let lastId = 0;

function keyOf(picture: Picture, grey: boolean): string {
  let id = ids.get(picture);
  if (id === undefined) ids.set(picture, (id = ++lastId));
  return grey ? `${id} grey` : String(id);
}

function smallCanvas(width: number, height: number): CanvasRenderingContext2D {
  const element = Object.assign(document.createElement("canvas"), { width, height });
  return element.getContext("2d", { willReadFrequently: true })!;
}

function takeColours(canvas: CanvasRenderingContext2D): void {
  const image = canvas.getImageData(0, 0, canvas.canvas.width, canvas.canvas.height);
  const { data } = image;
  for (let i = 0; i < data.length; i += 4) {
    data[i] = data[i + 1] = data[i + 2] = data[i]! * 0.3 + data[i + 1]! * 0.59 + data[i + 2]! * 0.11;
  }
  canvas.putImageData(image, 0, 0);
}
