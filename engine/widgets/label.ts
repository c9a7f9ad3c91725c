import type { Size } from "../core/geometry";
import { textWidth } from "../text/fonts";
import { layoutText, startThatFits, type TextLayout } from "../text/layout";
import { TextWidget } from "./text-widget";

/**
 * What happens to a text and its node's box: `free`, the node takes the size of the text; `wrap`, the width is fixed
 * and the height follows the lines; `shrink`, the text becomes smaller until it fits, and loses its end when it would be
 * too small to read; `clip`, lines that have no room are left out.
 */
export type Overflow = "free" | "wrap" | "shrink" | "clip";

/** Texts do not shrink below this share of their size: nobody could read them. */
const SMALLEST = 0.4;

/** A text in one look. */
export class Label extends TextWidget {
  #overflow: Overflow = "free";

  /** See {@link Overflow}. */
  get overflow(): Overflow {
    return this.#overflow;
  }
  set overflow(value: Overflow) {
    this.#overflow = value;
    this.refit();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "overflow"];
  }

  protected override get room(): Size {
    const { width, height } = this.node;
    const keepsHeight = this.#overflow === "shrink" || this.#overflow === "clip";
    return { width: this.#overflow === "free" ? 0 : width, height: keepsHeight ? height : 0 };
  }

  protected override arrange({ width, height }: Size): TextLayout {
    const shrinks = this.#overflow === "shrink";
    const layout = this.#layoutAt(this.string, 1, shrinks ? 0 : width);
    if (shrinks && width > 0) {
      const share = Math.min(1, width / layout.width, height > 0 ? height / layout.height : 1);
      if (share === 1) return layout;
      if (share >= SMALLEST) return this.#layoutAt(this.string, share);
      const lines = this.string.split("\n").map((line) => this.#shortened(line, width / SMALLEST));
      return this.#layoutAt(lines.join("\n"), SMALLEST);
    }
    if (this.#overflow === "clip" && height > 0) {
      const lineHeight = layout.height / layout.lines.length;
      const lines = layout.lines.slice(0, Math.max(1, Math.floor(height / lineHeight)));
      return { ...layout, lines, height: lines.length * lineHeight };
    }
    return layout;
  }

  #shortened(line: string, room: number): string {
    const fits = (text: string) => textWidth(text, this.look) <= room;
    return fits(line) ? line : `${startThatFits(line, (part) => fits(`${part}…`))}…`;
  }

  #layoutAt(text: string, scale: number, width = 0): TextLayout {
    const { look } = this;
    const scaled = { ...look, size: look.size * scale, spacing: look.spacing * scale };
    return layoutText([{ text, look: scaled }], this.leading, width);
  }

  protected override fit(): void {
    if (this.#overflow === "shrink" || this.#overflow === "clip") return;
    const { width, height } = this.layout();
    if (this.#overflow === "wrap") this.node.height = height;
    else this.node.setSize(width, height);
  }
}
