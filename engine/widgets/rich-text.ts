import type { Size } from "../core/geometry";
import type { Atlas, Picture } from "../pictures/picture";
import { layoutText, type TextLayout } from "../text/layout";
import { parseRich } from "../text/rich";
import { TextWidget } from "./text-widget";

/**
 * A text in several looks, by tags: see `parseRich`. The fields say how it looks where no tag changes it. The node
 * takes the size of the text. What players typed goes in through `escapeRich`.
 */
export class RichText extends TextWidget {
  #maxWidth = 0;
  #atlas: Atlas | null = null;

  /** Lines break where they would become wider; 0 leaves them as long as they are. */
  get maxWidth(): number {
    return this.#maxWidth;
  }
  set maxWidth(value: number) {
    this.#maxWidth = value;
    this.refit();
  }

  /** The pictures that `<img src='name'/>` shows. */
  get atlas(): Atlas | null {
    return this.#atlas;
  }
  set atlas(value: Atlas | null) {
    this.#atlas = value;
    this.refit();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "maxWidth", "atlas"];
  }

  protected override get room(): Size {
    return { width: this.#maxWidth, height: 0 };
  }

  protected override arrange({ width }: Size): TextLayout {
    const runs = parseRich(this.string, this.look, (name) => this.#pictureNamed(name));
    return layoutText(runs, this.leading, width);
  }

  #pictureNamed(name: string): Picture | null {
    const atlas = this.#atlas ?? {};
    return Object.hasOwn(atlas, name) ? atlas[name]! : null;
  }

  protected override fit(): void {
    const { width, height } = this.layout();
    this.node.setSize(width, height);
  }
}
