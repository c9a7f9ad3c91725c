import type { Timer } from "../core/clock";
import type { Color } from "../core/color";
import type { Size } from "../core/geometry";
import { Signal } from "../core/signal";
import { onTouch } from "../input/touch";
import { textWidth } from "../text/fonts";
import { layoutText, startThatFits, type TextLayout } from "../text/layout";
import { callHandler, type Handler } from "./handler";
import { TextWidget } from "./text-widget";

/** `number` takes digits, `decimal` a point among them; `password` shows dots. */
export type InputKind = "any" | "number" | "decimal" | "phone" | "password";

/** What the kinds leave of a text. */
const cleaners: Partial<Record<InputKind, (text: string) => string>> = {
  number: (text) => text.replace(/\D/g, ""),
  decimal: (text) => {
    const [whole, ...rest] = text.replace(/[^\d.]/g, "").split(".");
    return rest.length > 0 ? `${whole}.${rest.join("")}` : whole!;
  },
  phone: (text) => text.replace(/[^\d+]/g, ""),
};

/**
 * A text that the player types into the box of its node. While the box has the focus, the screen lays the device's own
 * input field over it, so that every keyboard works; otherwise it is drawn like a label.
 */
export class EditBox extends TextWidget {
  /** Another box has the focus now, or none. */
  static readonly focusChanged = new Signal<[EditBox | null]>();
  static #focused: EditBox | null = null;

  placeholderColor: Color = 0x9a7a52;
  /** Space between the text and the edge of the node. */
  padding = 16;
  /** In characters. */
  maxLength = Number.POSITIVE_INFINITY;
  /** Several lines, broken where they are full. */
  multiline = false;
  /**
   * What the device may offer to fill in, as the `autocomplete` of a web page names it ("username", "new-password").
   * Empty: what suits the kind.
   */
  autocomplete = "";
  /** Whether the player can type here now. */
  interactable = true;
  /** With every change by the player; not of those by code. All handlers get the box, and `data`. */
  onChange: Handler<EditBox> = null;
  /** When the box has lost the focus. */
  onEnd: Handler<EditBox> = null;
  /** When the player presses the return key, before the box loses the focus. */
  onReturn: Handler<EditBox> = null;
  /** Handed to the handlers, so that many boxes can share a method. */
  data = "";

  #placeholder = "";
  #kind: InputKind = "any";
  #touches: Timer | null = null;

  constructor() {
    super();
    this.align = "left";
  }

  /** The box that the player types into now. */
  static get focused(): EditBox | null {
    return EditBox.#focused;
  }

  /** Stands in the box while it is empty. */
  get placeholder(): string {
    return this.#placeholder;
  }
  set placeholder(value: string) {
    this.#placeholder = value;
    this.refit();
  }

  /** What can be typed, and which keyboard a phone shows. */
  get kind(): InputKind {
    return this.#kind;
  }
  set kind(value: InputKind) {
    this.#kind = value;
    this.refit();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "placeholder", "kind"];
  }

  /** The distance from line to line. */
  get lineStep(): number {
    return this.leading * this.fontSize;
  }

  /** Lets the player type here, as a tap on the box does. */
  focus(): void {
    if (!this.interactable || !this.node.activeInHierarchy || EditBox.#focused === this) return;
    EditBox.#focused?.blur();
    this.#setFocused(this);
  }

  /** Ends the typing. */
  blur(): void {
    if (EditBox.#focused !== this) return;
    this.#setFocused(null);
    callHandler(this.node, this.onEnd, this, this.data);
  }

  /**
   * Takes what the player has made of the text. What does not belong in the box is left out, and Chinese keyboards may
   * write wide digits.
   */
  type(text: string): void {
    const { kind, maxLength } = this;
    let kept = this.multiline ? text : text.replace(/[\r\n]/g, "");
    const clean = cleaners[kind];
    if (clean) kept = clean(kept.normalize("NFKC").replaceAll("。", "."));
    kept = [...kept].slice(0, maxLength).join("");
    if (kept === this.string) return;
    this.string = kept;
    callHandler(this.node, this.onChange, this, this.data);
  }

  /** Presses the return key. A handler may give the focus to another box. */
  submit(): void {
    callHandler(this.node, this.onReturn, this, this.data);
    this.blur();
  }

  override onBuilt(): void {
    if (this.multiline) this.valign = "top";
    super.onBuilt();
  }

  override onEnable(): void {
    this.#touches = onTouch(this.node, {
      end: () => this.focus(),
      clickable: () => this.interactable,
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
    this.blur();
  }

  /** What is drawn: nothing while the device's field lies over it. */
  protected override arrange({ width, height }: Size): TextLayout {
    const { string, padding, multiline } = this;
    const shown = string
      ? this.#kind === "password"
        ? "•".repeat([...string].length)
        : string
      : this.#placeholder;
    const text = EditBox.#focused === this ? "" : shown;
    const look = { ...this.look, color: string ? this.color : this.placeholderColor };
    const room = width - 2 * padding;
    const fits = multiline ? text : startThatFits(text, (part) => textWidth(part, look) <= room);
    const layout = layoutText([{ text: fits, look }], this.leading, multiline ? room : 0);
    const top = multiline ? padding : 0;
    const most = Math.max(1, Math.floor((height - 2 * top) / this.lineStep));
    const lines = layout.lines.slice(0, most).map(({ width, spans }) => ({
      width: width + 2 * padding,
      spans: spans.map((span) => ({ ...span, x: span.x + padding, y: span.y + top })),
    }));
    return { lines, width: layout.width + 2 * padding, height: lines.length * this.lineStep + 2 * top };
  }

  /** The box of the node stays as it is. */
  protected override fit(): void {}

  #setFocused(box: EditBox | null): void {
    EditBox.#focused = box;
    this.refit();
    EditBox.focusChanged.emit(box);
  }
}
