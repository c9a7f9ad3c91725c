import type { Timer } from "../core/clock";
import type { Node } from "../core/node";
import { type Tween, tween } from "../core/tween";
import { onTouch, type Touch } from "../input/touch";
import { callHandler, type Handler } from "./handler";
import { Sprite } from "./sprite";
import { Widget } from "./widget";

type Resting = { scaleX: number; scaleY: number };

const PRESSED_SCALE = 0.94;
const PRESS_SECONDS = 0.08;

/** Makes its node a thing to press: it gives way under the finger and springs back. */
export class Button extends Widget {
  /** Called when a finger is lifted over the button, with the touch and `data`. */
  onClick: Handler = null;
  /** Handed to `onClick`, so that many buttons can share a method. */
  data = "";
  /** Whether a button that can't be used looks grey. */
  greyWhenDisabled = true;
  /** What presses: `none` for large invisible areas. */
  press: "scale" | "none" = "scale";

  #interactable = true;
  /** The node's own scale, while a press has changed it. */
  #resting: Resting | null = null;
  #moving: Tween<object> | null = null;
  #touches: Timer | null = null;

  /** A button that can't be used now still takes the finger: what lies behind it stays untouched. */
  get interactable(): boolean {
    return this.#interactable;
  }
  set interactable(value: boolean) {
    this.#interactable = value;
    if (!this.life.building) this.#colour();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "interactable"];
  }

  override onBuilt(): void {
    if (!this.#interactable) this.#colour();
  }

  override onEnable(): void {
    this.#touches = onTouch(this.node, {
      start: () => this.#push(),
      end: (touch) => {
        this.#release();
        this.click(touch);
      },
      cancel: () => this.#release(),
      clickable: () => this.interactable,
    });
  }

  override onDisable(): void {
    this.#touches?.stop();
    this.#moving?.stop();
    if (this.#resting) this.node.setScale(this.#resting.scaleX, this.#resting.scaleY);
    this.#resting = null;
  }

  /** Presses the button, as a finger would. */
  click(touch: Touch | null = null): void {
    if (this.interactable && this.enabled) callHandler(this.node, this.onClick, touch, this.data);
  }

  #colour(): void {
    const grey = !this.#interactable && this.greyWhenDisabled;
    for (const sprite of this.node.componentsBelow(Sprite))
      if (this.#carries(sprite.node)) sprite.grey = grey;
  }

  /** Whether the node is a part of this button, and not of another one that lies on it. */
  #carries(part: Node): boolean {
    let node = part;
    while (!node.getComponent(Button)) node = node.parent!;
    return node === this.node;
  }

  #push(): void {
    if (!this.interactable || this.press === "none") return;
    // A second press may come while the first one still springs back.
    this.#resting ??= { scaleX: this.node.scaleX, scaleY: this.node.scaleY };
    const { scaleX, scaleY } = this.#resting;
    this.#scaleTo({ scaleX: scaleX * PRESSED_SCALE, scaleY: scaleY * PRESSED_SCALE });
  }

  #release(): void {
    const resting = this.#resting;
    if (!resting) return;
    this.#scaleTo(resting).call(() => {
      this.#resting = null;
    });
  }

  #scaleTo(scale: Resting): Tween<object> {
    this.#moving?.stop();
    this.#moving = tween(this.node).to(PRESS_SECONDS, scale, "quadOut").start();
    return this.#moving;
  }
}
