import { cssColor } from "../core/color";
import type { Director } from "../core/director";
import { clamp, type Size, type Vec2, vec } from "../core/geometry";
import { fonts } from "../text/fonts";
import { BASE_LINE } from "../text/layout";
import { EditBox } from "../widgets/edit-box";
import { fontStack, needGlyphs } from "./fonts";
import { LETTER_SIZE, setFont } from "./pen";

/** Phones zoom into fields with smaller letters than this. */
const SMALLEST_FONT = 16;
/** Space between the field and the keyboard. */
const ABOVE_KEYBOARD = 12;

const keyboards = {
  any: { type: "text", mode: "text", fills: "off" },
  number: { type: "text", mode: "numeric", fills: "off" },
  decimal: { type: "text", mode: "decimal", fills: "off" },
  phone: { type: "tel", mode: "tel", fills: "tel" },
  password: { type: "password", mode: "text", fills: "current-password" },
} as const;

/**
 * The page's own input field over the edit box that has the focus. It follows the box, takes its look, and moves the
 * whole game up when a keyboard would cover it.
 */
export class TextField {
  #box: EditBox | null = null;
  #element: HTMLInputElement | HTMLTextAreaElement | null = null;
  /** A Chinese keyboard is putting characters together: the text is not yet what is meant. */
  #composing = false;
  /** How far the game is moved up the page. */
  #lift = 0;
  /** How large the page was without a keyboard. */
  #page: Size = { width: 0, height: 0 };

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly director: Director,
  ) {
    // Into the page's own sheet: its content policy allows no other one.
    const [sheet] = document.styleSheets;
    sheet?.insertRule(".edit-box::placeholder { color: var(--placeholder); opacity: 1 }");
    EditBox.focusChanged.add((box) => this.#follow(box));
    director.drawn.add(() => this.#place());

    // A tap elsewhere ends the typing, but only when the game has dealt with it: until then nothing may move.
    let tapped: EditBox | null = null;
    canvas.addEventListener("pointerdown", () => {
      tapped = this.#box;
      this.#take();
    });
    addEventListener("pointerup", () => {
      if (tapped === this.#box) tapped?.blur();
      tapped = null;
    });
    canvas.addEventListener("mousedown", (event) => event.preventDefault());
  }

  /** Whether the page has become lower only because a keyboard covers the rest. */
  coveredByKeyboard(page: Size): boolean {
    const before = this.#page;
    if (this.#box && matchMedia("(pointer: coarse)").matches) {
      if (page.width === before.width && page.height < before.height) return true;
      // The phone was turned. How high the page is now shows only when the keyboard has gone.
      if (page.width !== before.width) this.#box.blur();
    }
    this.#page = page;
    return false;
  }

  #follow(box: EditBox | null): void {
    this.#take();
    const old = this.#element;
    this.#box = box;
    this.#element = box && this.#open(box);
    old?.remove();
    // Phones may have scrolled the page to show the field, and leave it there.
    if (!box) scrollTo(0, 0);
    this.#place();
    // Phones show their keyboard only for a field that gets the focus while the finger's event is dealt with.
    this.#element?.focus({ preventScroll: true });
    // Nobody sees what there is to change: who types begins anew.
    if (box?.kind === "password") this.#element?.select();
  }

  #open(box: EditBox): HTMLInputElement | HTMLTextAreaElement {
    const element = document.createElement(box.multiline ? "textarea" : "input");
    const { type, mode, fills } = keyboards[box.kind];
    if (element instanceof HTMLInputElement) element.type = type;
    element.className = "edit-box";
    element.name = box.node.name;
    element.value = box.string;
    element.placeholder = box.placeholder;
    element.inputMode = mode;
    element.enterKeyHint = box.multiline ? "enter" : "done";
    element.autocomplete = (box.autocomplete || fills) as AutoFill;
    element.autocapitalize = "off";
    element.spellcheck = false;
    element.setAttribute("autocorrect", "off");
    this.#composing = false;

    element.addEventListener("compositionstart", () => {
      this.#composing = true;
    });
    element.addEventListener("compositionend", () => {
      this.#composing = false;
      this.#take();
    });
    element.addEventListener("input", () => !this.#composing && this.#take());
    element.addEventListener("keydown", (event) => this.#pressed(event as KeyboardEvent));
    // Another window in front leaves the field its focus; a keyboard that is put away takes it.
    element.addEventListener("blur", () => document.activeElement !== element && this.#close(element));
    this.canvas.parentElement!.append(element);
    return element;
  }

  #close(element: HTMLElement): void {
    if (element !== this.#element) return;
    this.#take();
    this.#box?.blur();
  }

  /** Hands what stands in the field to the box, and shows what the box has made of it. */
  #take(): void {
    const [box, element] = [this.#box, this.#element];
    if (!box || !element) return;
    box.type(element.value);
    needGlyphs(fonts[box.font], box.string);
    this.#show(box.string);
  }

  #show(text: string): void {
    const element = this.#element;
    if (!element || element.value === text) return;
    const fromEnd = element.value.length - (element.selectionStart ?? element.value.length);
    element.value = text;
    const caret = Math.max(0, text.length - fromEnd);
    element.setSelectionRange(caret, caret);
  }

  #pressed(event: KeyboardEvent): void {
    // While characters are put together, the keys belong to the keyboard's own window.
    if (event.isComposing || event.keyCode === 229 || !this.#box) return;
    if (event.key === "Escape") this.#box.blur();
    else if (event.key === "Enter" && !this.#box.multiline) {
      this.#take();
      this.#box.submit();
    } else if (event.key === "Tab") {
      event.preventDefault();
      neighbour(this.#box, event.shiftKey ? -1 : 1).focus();
    }
  }

  /** Lays the field over the box, wherever that is now. */
  #place(): void {
    const [box, element] = [this.#box, this.#element];
    if (!box || !element) {
      this.#liftBy(0);
      return;
    }
    if (!this.#composing) this.#show(box.string);
    const { node, fontSize, padding, multiline } = box;
    const { x, y, right, top, width, height } = node.box;
    const [corner, end, bottom] = [vec(x, top), vec(right, top), vec(x, y)].map((point) =>
      this.director.toScreen(node.toWorld(point)),
    ) as [Vec2, Vec2, Vec2];

    // The field has its own, larger units where the letters would be too small, and is made smaller as a whole.
    const unit = Math.max(Math.hypot(end.x - corner.x, end.y - corner.y) / width, SMALLEST_FONT / fontSize);
    const [a, b] = [(end.x - corner.x) / (width * unit), (end.y - corner.y) / (width * unit)];
    const [c, d] = [(bottom.x - corner.x) / (height * unit), (bottom.y - corner.y) / (height * unit)];
    const drop = baseLineOf(box) * unit;
    const matrix = [a, b, c, d, corner.x + c * drop, corner.y + d * drop];
    Object.assign(element.style, {
      position: "absolute",
      left: "0",
      top: "0",
      width: `${width * unit}px`,
      height: `${height * unit}px`,
      transform: `matrix(${matrix.join()})`,
      transformOrigin: "0 0",
      boxSizing: "border-box",
      margin: "0",
      padding: `${multiline ? padding * unit : 0}px ${padding * unit}px`,
      border: "0",
      outline: "0",
      resize: "none",
      background: "transparent",
      font: `${box.bold ? 700 : 500} ${fontSize * unit}px ${fontStack(fonts[box.font])}`,
      lineHeight: `${(multiline ? box.lineStep : height) * unit}px`,
      letterSpacing: `${box.spacing * unit}px`,
      textAlign: box.align,
      color: cssColor(box.color),
    });
    element.style.setProperty("--placeholder", cssColor(box.placeholderColor));
    this.#liftBy(this.#neededLift(element.getBoundingClientRect()));
  }

  /** How far up the game has to go for a field that is now there to be seen above the keyboard. */
  #neededLift(field: DOMRect): number {
    const seen = window.visualViewport;
    if (!seen || seen.scale > 1.01) return 0;
    const [top, bottom] = [field.top + this.#lift, field.bottom + this.#lift];
    return clamp(
      bottom + ABOVE_KEYBOARD - seen.offsetTop - seen.height,
      0,
      Math.max(0, top - seen.offsetTop),
    );
  }

  #liftBy(lift: number): void {
    if (lift === this.#lift) return;
    this.#lift = lift;
    this.canvas.parentElement!.style.top = lift ? `${-lift}px` : "";
  }
}

/** How much lower the game writes its letters than the page would, in design units. */
function baseLineOf({ font, fontSize, bold }: EditBox): number {
  measuring ??= document.createElement("canvas").getContext("2d")!;
  setFont(measuring, fonts[font], bold);
  const { fontBoundingBoxAscent, fontBoundingBoxDescent } = measuring.measureText("国");
  return (BASE_LINE - (fontBoundingBoxAscent - fontBoundingBoxDescent) / 2 / LETTER_SIZE) * fontSize;
}

let measuring: CanvasRenderingContext2D | null = null;

/** The next box of the same dialog, or the one before it; after the last comes the first. */
function neighbour(box: EditBox, step: 1 | -1): EditBox {
  let dialog = box.node;
  while (dialog.parent?.parent) dialog = dialog.parent;
  const boxes = dialog
    .componentsBelow(EditBox)
    .filter(({ node, interactable, enabled }) => node.activeInHierarchy && interactable && enabled);
  return boxes.at((boxes.indexOf(box) + step) % boxes.length)!;
}
