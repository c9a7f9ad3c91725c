import type { Node } from "../core/node";
import type { Touch } from "../input/touch";
import { Button } from "./button";
import { callHandler, type Handler } from "./handler";
import { Widget } from "./widget";

/**
 * A button with a mark that a click sets or takes away. In a {@link ToggleGroup} at most one has it.
 * `onClick` hears of every click, `onChange` of those that changed something.
 */
export class Toggle extends Button {
  /** Shown while the toggle is checked. */
  mark: Node | null = null;
  /** Hears of changes by the player, not of those by code. Gets the toggle, and `data`. */
  onChange: Handler<Toggle> = null;

  #isChecked = false;

  /** Set by code, it tells nobody; the others of the group lose their mark. */
  get isChecked(): boolean {
    return this.#isChecked;
  }
  set isChecked(value: boolean) {
    this.#isChecked = value;
    if (!this.life.building) this.#settle();
  }

  /** The nearest group above, if any. */
  get group(): ToggleGroup | null {
    for (let node = this.node.parent; node; node = node.parent) {
      const group = node.getComponent(ToggleGroup);
      if (group) return group;
    }
    return null;
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "isChecked"];
  }

  override onBuilt(): void {
    super.onBuilt();
    this.#settle();
  }

  /** One that joins a group later has the last word in it. */
  override onLoad(): void {
    this.#settle();
  }

  override click(touch: Touch | null = null): void {
    if (!this.interactable || !this.enabled) return;
    const changes = !this.#isChecked || !this.group || this.group.allowNone;
    if (changes) this.isChecked = !this.#isChecked;
    super.click(touch);
    if (changes) callHandler(this.node, this.onChange, this, this.data);
  }

  #settle(): void {
    if (this.mark) this.mark.active = this.#isChecked;
    if (!this.#isChecked) return;
    for (const other of this.group?.toggles ?? []) if (other !== this) other.isChecked = false;
  }
}

/** Of the toggles below its node, at most one is checked. */
export class ToggleGroup extends Widget {
  /** Whether a click on the checked toggle takes its mark away. */
  allowNone = false;

  /** Its toggles; those of a group inside it are not among them. */
  get toggles(): Toggle[] {
    return this.node.componentsBelow(Toggle).filter((toggle) => toggle.group === this);
  }

  /** The toggle that has the mark. */
  get checked(): Toggle | null {
    return this.toggles.find((toggle) => toggle.isChecked) ?? null;
  }
}
