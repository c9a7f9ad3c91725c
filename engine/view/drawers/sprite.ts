/*
 * Shows a picture in a node's box as a plain or a nine-slice sprite, whichever its insets call
 * for. An update first settles the texture and the kind of sprite, then its place and size, and
 * last the fill. Changing the kind or starting a fill replaces the public view, so a caller must
 * read it again after an update.
 */
import { Container, NineSliceSprite, Sprite as PixiSprite, Texture } from "pixi.js";
import type { Picture } from "../../pictures/picture";
import type { Sprite } from "../../widgets/sprite";
import type { Drawer } from "../mirror";
import type { PictureStore } from "../pictures";
import { FillMask } from "./fill";

/** Draws a picture into the box of its node. The picture's margin lies outside the box. */
export class SpriteDrawer implements Drawer {
  /** The picture itself, or what holds it together with its {@link FillMask}. */
  view: Container = new PixiSprite(Texture.EMPTY);

  /**
   * The sprite that carries the texture. It is the view itself until a fill begins, and from then
   * on a child of the view.
   */
  #shown: PixiSprite | NineSliceSprite = this.view as PixiSprite;
  #fill: FillMask | null = null;
  #picture: Picture | null = null;
  #version = -1;
  #grey = false;
  #width = 0;
  #height = 0;
  #anchorX = 0;
  #anchorY = 0;

  constructor(
    private readonly sprite: Sprite,
    private readonly store: PictureStore,
  ) {}

  update(): boolean {
    const { sprite, store } = this;
    const { node, picture, grey } = sprite;
    let changed = false;
    // A new store version fetches the texture again even for the same picture.
    if (picture !== this.#picture || grey !== this.#grey || store.version !== this.#version) {
      this.#picture = picture;
      this.#grey = grey;
      this.#version = store.version;
      this.#show();
      changed = true;
    }
    const { width, height, anchorX, anchorY } = node;
    // A changed picture needs placing even in an unchanged box: its own size and margin count, and
    // a new sprite starts out unplaced.
    if (
      changed ||
      width !== this.#width ||
      height !== this.#height ||
      anchorX !== this.#anchorX ||
      anchorY !== this.#anchorY
    ) {
      this.#width = width;
      this.#height = height;
      this.#anchorX = anchorX;
      this.#anchorY = anchorY;
      this.#place();
      changed = true;
    }
    // Once made, the fill mask is kept and still updated when the fill goes back to "none", so
    // that it hears of that too.
    if (sprite.fill !== "none" || this.#fill) {
      this.#fill ??= this.#hold();
      if (this.#fill.update(sprite)) changed = true;
    }
    return changed;
  }

  destroy(): void {
    this.view.destroy({ children: true });
  }

  /** From the first fill on, the picture shares a container with its mask. */
  #hold(): FillMask {
    const holder = new Container();
    this.view = holder;
    holder.addChild(this.#shown);
    return new FillMask(holder);
  }

  #show(): void {
    const picture = this.#picture;
    if (!picture) {
      this.#shown.texture = Texture.EMPTY;
      return;
    }
    const texture = this.store.texture(picture, this.#grey);
    const { insets, margin } = picture;
    // The sprite is kept as long as its kind fits, and only its texture changes.
    if (this.#shown instanceof NineSliceSprite === !!insets) this.#shown.texture = texture;
    else {
      const old = this.#shown;
      this.#shown = insets ? new NineSliceSprite({ texture }) : new PixiSprite(texture);
      if (this.#fill) this.view.addChildAt(this.#shown, 0);
      else this.view = this.#shown;
      old.destroy();
    }
    if (insets && this.#shown instanceof NineSliceSprite) {
      // The texture includes the margin around the picture, so each fixed border is wider by it.
      this.#shown.leftWidth = insets.left + margin;
      this.#shown.rightWidth = insets.right + margin;
      this.#shown.topHeight = insets.top + margin;
      this.#shown.bottomHeight = insets.bottom + margin;
    }
  }

  #place(): void {
    const [shown, picture] = [this.#shown, this.#picture];
    if (!picture) return;
    const [left, top] = [-this.#anchorX * this.#width, -(1 - this.#anchorY) * this.#height];
    if (shown instanceof NineSliceSprite) {
      shown.position.set(left - picture.margin, top - picture.margin);
      shown.setSize(this.#width + 2 * picture.margin, this.#height + 2 * picture.margin);
      return;
    }
    // The margin is stretched with the picture: one 100 wide with a margin of 2, in a box 200
    // wide, has scale 2 and begins 4 left of the box.
    const [scaleX, scaleY] = [this.#width / picture.width, this.#height / picture.height];
    shown.position.set(left - picture.margin * scaleX, top - picture.margin * scaleY);
    shown.scale.set(scaleX, scaleY);
  }
}
