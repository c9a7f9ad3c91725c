import { BundleInfo } from "#client/config/bundle-info";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { type Component, findHandler, type Node, Sprite } from "#engine";

const PALE = 120;

/** The table's menu, which hangs below its button. */
export class MoreMenu extends KivraDialog {
  static override __path = "res/prefabs/dialog/MoreMenu/MoreMenu";
  static override __bundle = BundleInfo.GAME;

  override staysAtReset = true;
  override hangs = true;
  /** Keeps the menu beside its target. */
  pointer!: Component & { target: Node | null };
  entries: readonly Node[] = [];

  /** Offers the entries of these names, beside the button that was pressed. Those that would be refused now are grey. */
  override setData(
    names: readonly string[],
    button: Node | null = null,
    refused: readonly string[] = [],
  ): this {
    this.pointer.target = button;
    for (const entry of this.entries) {
      entry.active = names.includes(entry.name);
      const isRefused = refused.includes(entry.name);
      entry.opacity = isRefused ? PALE : 255;
      entry.need("icon", Sprite).grey = isRefused;
    }
    return this;
  }

  /** An entry that leads away from the menu. The others name the table's `onOperate`, and the menu stays. */
  onEntry(touch: unknown, operation: string): void {
    const operate = findHandler(this.node, "onOperate")!;
    this.close();
    operate(touch, operation);
  }
}
