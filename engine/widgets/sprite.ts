import type { Picture } from "../pictures/picture";
import { Widget } from "./widget";

/** Shows a picture in the box of its node. A stretchable picture keeps its corners at any size. */
export class Sprite extends Widget {
  #fill: "none" | "horizontal" | "radial" = "none";
  #fillRange = 1;
  #grey = false;
  #picture: Picture | null = null;
  #sizeMode: "picture" | "custom" = "custom";

  /** What is shown; null is nothing. */
  get picture(): Picture | null {
    return this.#picture;
  }
  set picture(picture: Picture | null) {
    this.#picture = picture;
    this.redraw();
    this.#fit();
  }

  /** `picture`: the node takes the size of each picture. `custom`: pictures fill the node, whatever its size. */
  get sizeMode(): "picture" | "custom" {
    return this.#sizeMode;
  }
  set sizeMode(mode: "picture" | "custom") {
    this.#sizeMode = mode;
    this.#fit();
  }

  /** Shows only a part: from the left, or as a sector that opens clockwise from the top. */
  get fill(): "none" | "horizontal" | "radial" {
    return this.#fill;
  }
  set fill(fill: "none" | "horizontal" | "radial") {
    this.#fill = fill;
    this.redraw();
  }

  /** The part that `fill` shows, 0 to 1; a negative one is taken from the other end. */
  get fillRange(): number {
    return this.#fillRange;
  }
  set fillRange(range: number) {
    this.#fillRange = range;
    this.redraw();
  }

  /** The colourless look of things that can't be used now. */
  get grey(): boolean {
    return this.#grey;
  }
  set grey(grey: boolean) {
    this.#grey = grey;
    this.redraw();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "sizeMode", "picture", "fill", "fillRange", "grey"];
  }

  override onBuilt(): void {
    this.#fit();
  }

  /** A node that has no size at all takes the picture's in either mode. */
  #fit(): void {
    const { node } = this;
    if (
      this.life.building ||
      !this.#picture ||
      (this.#sizeMode === "custom" && (node.width > 0 || node.height > 0))
    )
      return;
    node.setSize(this.#picture.width, this.#picture.height);
  }
}
