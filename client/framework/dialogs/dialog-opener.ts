import { bundles, director, instantiate, type Prefab } from "#engine";
import { ResHelper } from "../res-helper";
import { Tools } from "../tools";
import { Dialog, type DialogClass } from "./dialog";
import { SceneDialogs } from "./scene-dialogs";

/**
 * Opens dialogs by class, one instance of each, and knows those that it opened. The client has two openers with a
 * list each: what one of them closes or counts does not concern the other's dialogs.
 */
export class DialogOpener {
  #dialogs: Dialog[] = [];
  #opening = new Map<DialogClass, Promise<Dialog | null>>();

  /** The open dialog of the class, or of a subclass; one that is closing counts no more. */
  find<T extends Dialog>(type: DialogClass<T>): T | null {
    return (this.#open.findLast((dialog) => dialog instanceof type) as T | undefined) ?? null;
  }

  /**
   * The open dialog of the class, or a new one as soon as its bundle is there. Gives null when none is open and none
   * may be created, and when the prefab can't be had (which is reported).
   */
  async getDialogAsync<T extends Dialog>(type: DialogClass<T>, create = true): Promise<T | null> {
    const open = this.find(type);
    if (open || !create) return open;
    // Requests that come while the prefab loads get the same dialog.
    let opening = this.#opening.get(type);
    if (!opening) {
      opening = this.#load(type).finally(() => this.#opening.delete(type));
      this.#opening.set(type, opening);
    }
    return (await opening) as T | null;
  }

  /** As `getDialogAsync`, but at once: the dialog's bundle must be loaded. */
  getDialog<T extends Dialog>(type: DialogClass<T>, create = true): T | null {
    const open = this.find(type);
    if (open || !create) return open;
    const prefab = SceneDialogs.find(type) ?? bundles.loaded(type.__bundle)?.prefab(type.__path);
    if (prefab) return this.createDialogWithPrefab(prefab) as T | null;
    console.warn("DiaogHelper未找到对应的预制体:", type.name);
    return null;
  }

  /** Opens a dialog from a prefab at hand, whether one of its class is open or not. */
  createDialogWithPrefab(prefab: Prefab): Dialog | null {
    const { scene } = director;
    if (!scene) {
      console.warn("当前没有运行的场景,无法创建弹框");
      return null;
    }
    const dialog = instantiate(prefab).need("", Dialog);
    dialog.node.zIndex = dialog.zOrder;
    dialog.node.on("destroyed", () => this.#forget(dialog));
    this.#dialogs.push(dialog);
    scene.addChild(dialog.node);
    return dialog;
  }

  /** Closes the dialogs of exactly this class; those of subclasses stay. */
  closeDialog(type: DialogClass): void {
    for (const dialog of this.#open) if (dialog.constructor === type) dialog.close();
  }

  /** Closes all dialogs but the given ones, which are left to whoever keeps them. */
  closeAllDialog(keep: ReadonlySet<Dialog> = new Set()): void {
    for (const dialog of this.#open) if (!keep.has(dialog)) dialog.close();
    this.#dialogs = [];
  }

  getDialogCount(): number {
    return this.#open.length;
  }

  get #open(): Dialog[] {
    return this.#dialogs.filter((dialog) => dialog.isValid);
  }

  async #load(type: DialogClass): Promise<Dialog | null> {
    try {
      return this.createDialogWithPrefab(
        SceneDialogs.find(type) ?? (await ResHelper.loadPrefab(type.__bundle, type.__path)),
      );
    } catch (error) {
      Tools.printError(
        error,
        `未找到弹框${type.name}的路径配置信息path:${type.__path},bundle${type.__bundle}`,
      );
      return null;
    }
  }

  #forget(dialog: Dialog): void {
    this.#dialogs = this.#dialogs.filter((other) => other !== dialog);
  }
}

/** For nearly all dialogs. A table's reset closes them. */
export const DialogAsyncHelper = new DialogOpener();

/** For dialogs that must be there at once, and for those that the Escape key looks after. */
export const DialogHelper = new DialogOpener();
