import type { Color } from "../core/color";
import type { Size } from "../core/geometry";
import type { FontName } from "../text/fonts";
import type { TextLayout, TextLook } from "../text/layout";
import { Widget } from "./widget";

/** From line to line, as a multiple of the font's size, where nothing else is asked for. */
const LEADING = 1.3;

const defaults = {
  string: "",
  font: "text" as FontName,
  fontSize: 24,
  lineHeight: 0,
  spacing: 0,
  bold: false,
  color: 0xfff6df as Color,
  shade: null as Color | null,
  align: "center" as "left" | "center" | "right",
  valign: "middle" as "top" | "middle" | "bottom",
  outline: null as Color | null,
  outlineWidth: 3,
};

/** What labels and rich texts have in common: a text, its look, and a node whose box follows it. */
export abstract class TextWidget extends Widget {
  #fields = { ...defaults };
  #revision = 0;
  /** The lines, as long as neither the text nor their room changes. */
  #layout: { lines: TextLayout; room: Size } | null = null;

  /** Counts the changes of the text and its look: the renderer draws anew when it has grown. */
  get revision(): number {
    return this.#revision;
  }

  /** The text. Line breaks count. */
  get string(): string {
    return this.#fields.string;
  }
  set string(value: string | number) {
    this.#set("string", String(value));
  }

  /** One of the three hands of the game. */
  get font(): FontName {
    return this.#fields.font;
  }
  set font(value: FontName) {
    this.#set("font", value);
  }

  /** In design units; a Chinese character is as wide. */
  get fontSize(): number {
    return this.#fields.fontSize;
  }
  set fontSize(value: number) {
    this.#set("fontSize", value);
  }

  /** From line to line; 0 takes what suits the size. */
  get lineHeight(): number {
    return this.#fields.lineHeight;
  }
  set lineHeight(value: number) {
    this.#set("lineHeight", value);
  }

  /** Extra space after each character. */
  get spacing(): number {
    return this.#fields.spacing;
  }
  set spacing(value: number) {
    this.#set("spacing", value);
  }

  get bold(): boolean {
    return this.#fields.bold;
  }
  set bold(value: boolean) {
    this.#set("bold", value);
  }

  /** The colour of the letters; the node's colour tints it further. */
  get color(): Color {
    return this.#fields.color;
  }
  set color(value: Color) {
    this.#set("color", value);
  }

  /** The colour at the foot of the letters, for metal and fire; null is `color` from top to bottom. */
  get shade(): Color | null {
    return this.#fields.shade;
  }
  set shade(value: Color | null) {
    this.#set("shade", value);
  }

  /** Where a line stands that is shorter than the box. */
  get align(): "left" | "center" | "right" {
    return this.#fields.align;
  }
  set align(value: "left" | "center" | "right") {
    this.#set("align", value);
  }

  /** Where the lines stand in a box that is higher than they are. */
  get valign(): "top" | "middle" | "bottom" {
    return this.#fields.valign;
  }
  set valign(value: "top" | "middle" | "bottom") {
    this.#set("valign", value);
  }

  /** An outline in the hue of what lies behind, for light texts on pictures. */
  get outline(): Color | null {
    return this.#fields.outline;
  }
  set outline(value: Color | null) {
    this.#set("outline", value);
  }

  /** How far the outline reaches beyond the letters. */
  get outlineWidth(): number {
    return this.#fields.outlineWidth;
  }
  set outlineWidth(value: number) {
    this.#set("outlineWidth", value);
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), ...Object.keys(defaults)];
  }

  override onBuilt(): void {
    this.refit();
  }

  /** The lines as they are drawn. */
  layout(): TextLayout {
    const { room } = this;
    const known = this.#layout;
    if (known && known.room.width === room.width && known.room.height === room.height) return known.lines;
    this.#layout = { lines: this.arrange(room), room };
    return this.#layout.lines;
  }

  /** What the lines must keep to; 0 where nothing limits them. */
  protected get room(): Size {
    return this.node.size;
  }

  /** Puts the text into lines. */
  protected abstract arrange(room: Size): TextLayout;

  /**
   * Lets the node follow the text where its box is not fixed. Needed by hand only when the fonts have changed, or the
   * width of a text that wraps.
   */
  refit(): void {
    this.#revision += 1;
    this.#layout = null;
    if (this.life.building) return;
    this.redraw();
    this.fit();
  }

  protected abstract fit(): void;

  /** The look of the whole text, before any tag changes it. */
  protected get look(): TextLook {
    const { font, fontSize: size, bold, spacing, color, shade, outline, outlineWidth } = this;
    return { font, size, bold, spacing, color, shade, outline, outlineWidth, underline: false };
  }

  /** The distance from line to line as a multiple of the size. */
  protected get leading(): number {
    return this.lineHeight ? this.lineHeight / this.fontSize : LEADING;
  }

  #set<Name extends keyof typeof defaults>(name: Name, value: (typeof defaults)[Name]): void {
    if (value === this.#fields[name]) return;
    this.#fields[name] = value;
    this.refit();
  }
}
