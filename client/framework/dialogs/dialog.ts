import { Component } from "#engine";
import { Tools } from "../tools";

/** A class of dialogs: opened by class, from the prefab at its own bundle and path. */
export type DialogClass<T extends Dialog = Dialog> = (abstract new () => T) & {
  __path: string;
  __bundle: string;
};

type Callback = ((dialog: Dialog) => void) | null;

/**
 * A surface that pops up above the scene: a component on the root of a prefab. Subclasses name the prefab in
 * `__path` and its bundle in `__bundle`, and take their data in `setData`.
 */
export class Dialog extends Component {
  static __path = "";
  static __bundle = "";

  /** How far in front of the other dialogs it lies. */
  zOrder = 0;
  /** Remains when a table begins anew, such as its menu. */
  staysAtReset = false;
  /** Hangs beside the button that opens it, such as a menu. All others may surprise a finger that is on its way. */
  hangs = false;
  beforeDestroy: Callback = null;
  afterDestroy: Callback = null;
  /** Whoever opened the dialog may learn here that it is gone, however it went. */
  destroyCb: Callback = null;

  /** Goes by itself and keeps the player from nothing. It outlives the scene in which it was opened. */
  get passes(): boolean {
    return false;
  }

  /** The Escape key, or the device's way back: what the dialog's own close button does. */
  onBack(): void {
    this.close();
  }

  setData(..._data: unknown[]): this {
    return this;
  }

  /** The node goes at the end of the frame. */
  close(): void {
    if (!this.isValid) return;
    this.#call(this.beforeDestroy, "Dialog call beforeClose fail");
    this.node.destroy();
    this.#call(this.afterDestroy, "Dialog call afterClose fail");
  }

  /** A last word for subclasses. */
  dialogDestroy(): void {}

  override onDestroy(): void {
    this.#call(this.destroyCb, "Dialog call destroyCb fail");
    this.dialogDestroy();
  }

  #call(callback: Callback, failure: string): void {
    try {
      callback?.(this);
    } catch (error) {
      Tools.printError(error, failure);
    }
  }
}
