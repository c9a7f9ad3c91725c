import { ExtensionType, extensions, type GLTextureUploader, ImageSource, Rectangle } from "pixi.js";
import type { Vec2 } from "../core/geometry";
import { GAP, Rows } from "./rows";

/**
 * A sheet on which pictures lie in rows. Only what has changed goes to the graphics card: for the whole sheet, that takes
 * longer than to draw a dialog.
 */
export class Page extends ImageSource {
  override readonly uploadMethodId = "page";
  readonly canvas: CanvasRenderingContext2D;
  readonly #rows: Rows;
  /** What was drawn since the last upload, in pixels. */
  #changes: Rectangle[] = [];

  /** `scale`: pixels for a design unit. */
  constructor(scale: number, width: number, height: number) {
    const resource = Object.assign(document.createElement("canvas"), { width, height });
    super({ resource, resolution: scale, scaleMode: "linear" });
    this.canvas = resource.getContext("2d")!;
    this.#rows = new Rows(width, height);
  }

  /** Where something of that many pixels is to be drawn, or null when the page has no room for it. */
  place(width: number, height: number): Vec2 | null {
    const at = this.#rows.place(width, height);
    if (!at) return null;
    const changed = new Rectangle(at.x, at.y, width, height).pad(GAP / 2).fit(this.#whole);
    const last = this.#changes.at(-1);
    // Neighbours in a row go together.
    if (last?.y === changed.y) last.enlarge(changed);
    else this.#changes.push(changed);
    return at;
  }

  /** Has the graphics card take what is new. */
  upload(): void {
    if (this.#changes.length > 0) this.update();
  }

  /** What the graphics card lacks; all that is drawn when it `knowsNothing`. */
  takeChanges(knowsNothing: boolean): Rectangle[] {
    const changes = this.#changes;
    this.#changes = [];
    return knowsNothing
      ? [new Rectangle(0, 0, this.pixelWidth, this.#rows.bottom).fit(this.#whole)]
      : changes;
  }

  override destroy(): void {
    super.destroy();
    // Some browsers are slow to take back the memory of a canvas that nobody uses.
    this.canvas.canvas.width = 0;
  }

  get #whole(): Rectangle {
    return new Rectangle(0, 0, this.pixelWidth, this.pixelHeight);
  }
}

const uploader: GLTextureUploader = {
  id: "page",
  upload(source, texture, gl, webGL) {
    const page = source as Page;
    const image = page.canvas.canvas;
    const { width, height } = image;
    const { target, internalFormat, format, type } = texture;
    const isNew = texture.width !== width || texture.height !== height;
    Object.assign(texture, { width, height });
    const changes = page.takeChanges(isNew);
    if (webGL === 1) {
      // Old devices can't take parts.
      gl.texImage2D(target, 0, internalFormat, format, type, image);
      return;
    }
    if (isNew) gl.texImage2D(target, 0, internalFormat, width, height, 0, format, type, null);
    for (const { x, y, width, height } of changes) {
      gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, x);
      gl.pixelStorei(gl.UNPACK_SKIP_ROWS, y);
      gl.texSubImage2D(target, 0, x, y, width, height, format, type, image);
    }
    gl.pixelStorei(gl.UNPACK_SKIP_PIXELS, 0);
    gl.pixelStorei(gl.UNPACK_SKIP_ROWS, 0);
  },
};
extensions.add({ type: ExtensionType.TextureUploaderWebGL, name: uploader.id, ref: uploader });
