import { Rectangle, Texture } from "pixi.js";
import { guarded } from "../core/log";
import type { Picture } from "../pictures/picture";
import { imageAt } from "./images";
import { Page } from "./page";
import { CanvasPen } from "./pen";
import { GAP } from "./rows";

/** Pixels of a page's side. Every device has textures of this size. */
const PAGE = 2048;
/** Beyond this, more pixels only cost memory. */
const LARGEST_SCALE = 3;
/** A new scene begins with empty pages when those before it have left more than this. */
const PAGES_KEPT = 4;
/** How much a frame draws of what is expected, in square units: a poster, or some buttons. */
const AREA_AHEAD = 40_000;

/**
 * The drawn pictures, at the resolution of the screen. Each is drawn when it is first asked for, together with its
 * family, or ahead of that when it is expected. What is new goes to the graphics card once a frame.
 */
export class PictureStore {
  /** Changes when all pictures were drawn anew: who holds a texture asks for it again. */
  version = 0;

  /** At which the pictures are drawn, and at which they would be if they were drawn now. */
  #scale = 0;
  #wantedScale = 1;
  #pages: Page[] = [];
  /** What is still seen until everything has its new picture. */
  #oldPages: Page[] = [];
  #textures = new Map<string, Texture>();
  #expected: Picture[] = [];
  /** How many of the expected pictures have had their turn. */
  #drawnAhead = 0;
  /** Pictures that lacked an image or the letters of a text when they were drawn. */
  #unfinished = new Set<string>();

  /** Device pixels for one design unit. A clearly different screen has everything drawn anew. */
  set scale(scale: number) {
    this.#wantedScale = Math.min(scale, LARGEST_SCALE);
    if (this.#wantedScale > this.#scale * 1.15 || this.#wantedScale < this.#scale / 2) {
      this.redraw();
      this.#drawnAhead = 0;
    }
  }

  /** Another scene begins: the pictures of those before it are forgotten when they take much room. */
  beginScene(): void {
    if (this.#pages.length <= PAGES_KEPT) return;
    this.redraw();
    this.renewed();
  }

  /** More images or letters have come: the pictures that lacked them are drawn again. */
  finish(): void {
    this.#drawnAhead = 0;
    if (this.#unfinished.size === 0) return;
    this.version += 1;
    for (const key of this.#unfinished) this.#textures.delete(key);
    this.#unfinished.clear();
  }

  /** Forgets all textures; they are drawn again when they are asked for. Those that are seen stay until {@link renewed}. */
  redraw(): void {
    this.version += 1;
    this.#scale = this.#wantedScale;
    this.#oldPages.push(...this.#pages);
    this.#pages = [];
    this.#textures.clear();
    this.#unfinished.clear();
  }

  /** Everything that is seen has its present texture. */
  renewed(): void {
    for (const page of this.#oldPages) page.destroy();
    this.#oldPages.length = 0;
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

  /** These pictures will probably be needed: each frame draws a few of them, until they take too much room. */
  expect(pictures: Iterable<Picture>): void {
    this.#expected.push(...pictures);
  }

  /** Draws the next of the expected pictures, as much as a frame has time for. */
  drawAhead(): void {
    let area = 0;
    while (area < AREA_AHEAD && this.#pages.length < PAGES_KEPT) {
      const picture = this.#expected[this.#drawnAhead];
      if (!picture) break;
      this.#drawnAhead += 1;
      const key = keyOf(picture, false);
      if (this.#textures.has(key)) continue;
      const texture = this.#draw(picture, false, true);
      // What lacks something has another turn when more has come.
      if (this.#unfinished.delete(key)) texture.destroy();
      else this.#textures.set(key, texture);
      area += picture.width * picture.height;
    }
    if (area > 0) this.upload();
  }

  /** Brings what was drawn since the last call to the graphics card. */
  upload(): void {
    for (const page of this.#pages) page.upload();
  }

  #draw(picture: Picture, grey: boolean, isAhead = false): Texture {
    const { width, height, margin, file } = picture;
    // A picture file is never drawn larger than it is: a player's photo may have any size.
    const most = (file && imageAt(file)?.naturalWidth) || Number.POSITIVE_INFINITY;
    const scale = Math.min(this.#scale, most / width);
    const pixelsWide = Math.ceil((width + 2 * margin) * scale);
    const pixelsHigh = Math.ceil((height + 2 * margin) * scale);
    const { page, x, y } = this.#space(pixelsWide, pixelsHigh);
    const { canvas } = page;
    const paint = (on: CanvasRenderingContext2D, left: number, top: number) => {
      on.setTransform(scale, 0, 0, scale, left + margin * scale, top + margin * scale);
      if (!paintPicture(picture, new CanvasPen(on, isAhead))) this.#unfinished.add(keyOf(picture, grey));
    };
    // Each picture may paint into the nearer half of the gap: one that does (a gradient drawn small) has clean edges when
    // it is stretched.
    const [left, top, across, down] = [x - GAP / 2, y - GAP / 2, pixelsWide + GAP, pixelsHigh + GAP];
    canvas.save();
    canvas.beginPath();
    canvas.rect(left, top, across, down);
    canvas.clip();
    // Some browsers leave traces of another page where nothing was drawn yet.
    canvas.clearRect(left, top, across, down);
    if (grey)
      canvas.drawImage(
        withoutColours(across, down, (on) => paint(on, GAP / 2, GAP / 2)),
        left,
        top,
      );
    else paint(canvas, x, y);
    canvas.restore();
    const [wide, high] = [width + 2 * margin, height + 2 * margin];
    const onPage = (pixels: number) => pixels / page.resolution;
    return new Texture({
      source: page,
      frame: new Rectangle(onPage(x), onPage(y), onPage(wide * scale), onPage(high * scale)),
      orig: new Rectangle(0, 0, wide, high),
    });
  }

  #space(width: number, height: number): { page: Page; x: number; y: number } {
    for (const page of this.#pages) {
      const at = page.place(width, height);
      if (at) return { page, ...at };
    }
    const isLarge = width > PAGE || height > PAGE;
    const page = isLarge ? new Page(this.#scale, width, height) : new Page(this.#scale, PAGE, PAGE);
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

/** Draws a picture in its own units; false when letters or an image were missing. */
function paintPicture({ width, height, file, path, recipe }: Picture, pen: CanvasPen): boolean {
  guarded(`The picture "${path}" can't be drawn`, () => {
    if (file) pen.image(file, 0, 0, width, height);
    else recipe.draw(pen);
  });
  return pen.complete;
}

/** What `paint` draws, in greys: on a canvas of its own, since reading from the graphics card takes long. */
function withoutColours(
  width: number,
  height: number,
  paint: (canvas: CanvasRenderingContext2D) => void,
): HTMLCanvasElement {
  const element = Object.assign(document.createElement("canvas"), { width, height });
  const canvas = element.getContext("2d", { willReadFrequently: true })!;
  paint(canvas);
  const image = canvas.getImageData(0, 0, width, height);
  const { data } = image;
  for (let i = 0; i < data.length; i += 4) {
    data[i] = data[i + 1] = data[i + 2] = data[i]! * 0.3 + data[i + 1]! * 0.59 + data[i + 2]! * 0.11;
  }
  canvas.putImageData(image, 0, 0);
  return element;
}
