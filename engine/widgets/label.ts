import type { Color } from "../core/color";
import { type FontName, type FontStyle, textWidth } from "../text/fonts";
import { Widget } from "./widget";

/**
 * What happens to a text and its node's box: `free`, the node takes the size of the text; `wrap`, the width is fixed
 * and the height follows the lines; `shrink`, the text becomes smaller until it fits; `clip`, what is too much is cut.
 */
export type Overflow = "free" | "wrap" | "shrink" | "clip";

/** Texts do not shrink below this share of their size: they would not be readable. */
const SMALLEST = 0.4;

/** A text in one look. Its colour is its own; the node's colour tints it further. */
export class Label extends Widget {
  color: Color = 0xfff6df;
  align: "left" | "center" | "right" = "center";
  /** Where the lines stand in a box that is higher than they are. */
  valign: "top" | "middle" | "bottom" = "middle";
  /** An outline in the hue of what lies behind, for light texts on pictures. */
  outline: Color | null = null;
  outlineWidth = 3;

  #string = "";
  #font: FontName = "text";
  #fontSize = 24;
  #lineHeight = 0;
  #spacing = 0;
  #bold = false;
  #overflow: Overflow = "free";

  /** The text. Line breaks count. */
  get string(): string {
    return this.#string;
  }
  set string(value: string | number) {
    this.#string = String(value);
    this.refit();
  }

  get font(): FontName {
    return this.#font;
  }
  set font(value: FontName) {
    this.#font = value;
    this.refit();
  }

  get fontSize(): number {
    return this.#fontSize;
  }
  set fontSize(value: number) {
    this.#fontSize = value;
    this.refit();
  }

  /** From line to line; 0 takes what suits the size. */
  get lineHeight(): number {
    return this.#lineHeight || this.#fontSize * 1.3;
  }
  set lineHeight(value: number) {
    this.#lineHeight = value;
    this.refit();
  }

  /** Extra space after each character. */
  get spacing(): number {
    return this.#spacing;
  }
  set spacing(value: number) {
    this.#spacing = value;
    this.refit();
  }

  get bold(): boolean {
    return this.#bold;
  }
  set bold(value: boolean) {
    this.#bold = value;
    this.refit();
  }

  get overflow(): Overflow {
    return this.#overflow;
  }
  set overflow(value: Overflow) {
    this.#overflow = value;
    this.refit();
  }

  override clonedFields(): readonly string[] {
    return [
      ...super.clonedFields(),
      "font",
      "fontSize",
      "lineHeight",
      "spacing",
      "bold",
      "overflow",
      "string",
    ];
  }

  override onBuilt(): void {
    this.refit();
  }

  /** The lines as they are drawn, and the size at which they are. */
  layout(): { lines: readonly string[]; fontSize: number; lineHeight: number } {
    const { width, height } = this.node;
    const { fontSize, lineHeight } = this;
    if (this.#overflow === "shrink" && width > 0) {
      const lines = this.#string.split("\n");
      const widest = Math.max(...lines.map((line) => this.#widthOf(line)));
      const share = Math.min(1, width / widest, height > 0 ? height / (lineHeight * lines.length) : 1);
      const scale = Math.max(share, SMALLEST);
      return { lines, fontSize: fontSize * scale, lineHeight: lineHeight * scale };
    }
    const wraps = this.#overflow === "wrap" || this.#overflow === "clip";
    return {
      lines: wraps && width > 0 ? this.#wrapped(width) : this.#string.split("\n"),
      fontSize,
      lineHeight,
    };
  }

  get #style(): FontStyle {
    return { font: this.#font, size: this.#fontSize, bold: this.#bold, spacing: this.#spacing };
  }

  #widthOf(text: string): number {
    return textWidth(text, this.#style);
  }

  /** Chinese breaks after any character; words and numbers stay whole while they fit. */
  #wrapped(width: number): string[] {
    return this.#string.split("\n").flatMap((paragraph) => {
      const lines: string[] = [];
      let line = "";
      for (const piece of paragraph.match(/[!-~]+|./gsu) ?? []) {
        if (line && this.#widthOf(line + piece) > width) {
          lines.push(line);
          line = piece === " " ? "" : piece;
        } else line += piece;
      }
      return [...lines, line];
    });
  }

  /** Lets the node follow the text where its box is not fixed. Needed by hand only when the fonts have changed. */
  refit(): void {
    if (this.life.building || this.#overflow === "shrink" || this.#overflow === "clip") return;
    const { lines, lineHeight } = this.layout();
    const height = lines.length * lineHeight;
    if (this.#overflow === "wrap") this.node.height = height;
    else this.node.setSize(Math.max(...lines.map((line) => this.#widthOf(line))), height);
  }
}
