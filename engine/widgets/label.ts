import { layoutText, type TextLayout } from "../text/layout";
import { TextWidget } from "./text-widget";

/**
 * What happens to a text and its node's box: `free`, the node takes the size of the text; `wrap`, the width is fixed
 * and the height follows the lines; `shrink`, the text becomes smaller until it fits; `clip`, lines that have no room
 * are left out.
 */
export type Overflow = "free" | "wrap" | "shrink" | "clip";

/** Texts do not shrink below this share of their size: they would not be readable. */
const SMALLEST = 0.4;

/** A text in one look. */
export class Label extends TextWidget {
  #overflow: Overflow = "free";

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

  override layout(): TextLayout {
    const { width, height } = this.node;
    const wraps = this.#overflow === "wrap" || this.#overflow === "clip";
    const layout = this.#layoutAt(1, wraps ? width : 0);
    if (this.#overflow === "shrink" && width > 0) {
      const share = Math.min(1, width / layout.width, height > 0 ? height / layout.height : 1);
      return this.#layoutAt(Math.max(share, SMALLEST));
    }
    if (this.#overflow === "clip" && height > 0) {
      const lineHeight = layout.height / layout.lines.length;
      const lines = layout.lines.slice(0, Math.max(1, Math.floor(height / lineHeight)));
      return { ...layout, lines, height: lines.length * lineHeight };
    }
    return layout;
  }

  #layoutAt(scale: number, width = 0): TextLayout {
    const { look, string: text } = this;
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
