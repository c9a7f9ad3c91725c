import { Arrival, bundles, director, instantiate, type Prefab } from "#engine";
import { ResHelper } from "../res-helper";
import { Tools } from "../tools";
import { Dialog, type DialogClass } from "./dialog";
import { SceneDialogs } from "./scene-dialogs";

/** Opens dialogs by class, one instance of each, and knows those that are open. */
export class DialogOpener {
  #dialogs: Dialog[] = [];
  #opening = new Map<DialogClass, Promise<Dialog | null>>();
  /** Hears of a dialog whose bundle can't be had; `tell.ts` tells the player. */
  missing: (type: DialogClass) => void = () => {};

  /** The open dialog of the class, or of a subclass; one that is closing counts no more. */
  find<T extends Dialog>(type: DialogClass<T>): T | null {
    return (this.#open.findLast((dialog) => dialog instanceof type) as T | undefined) ?? null;
  }

  /** The dialog that the player looks at; null when nothing lies above the scene but what passes by itself. */
  get front(): Dialog | null {
    const covering = this.#open.filter(({ passes }) => !passes);
    return covering.reduce<Dialog | null>(
      (front, one) => (front && front.node.zIndex > one.node.zIndex ? front : one),
      null,
    );
  }

  /**
   * The open dialog of the class, or a new one as soon as its bundle is there. Gives null when none is open and none
   * may be created, when the player has gone to another scene meanwhile, and when the prefab can't be had (which the
   * player is told). Who waits for it wants `openDialog`.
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
    dialog.node.keepsTime = true;
    dialog.node.on("destroyed", () => {
      this.#dialogs = this.#dialogs.filter((other) => other !== dialog);
    });
    this.#dialogs.push(dialog);
    scene.addChild(dialog.node);
    if (dialog.passes) director.persist(dialog.node);
    // The second tap on a menu's button falls beside the menu, and would close it again.
    else Arrival.of(dialog.hangs ? dialog.node.need("mask") : dialog.node);
    return dialog;
  }

  /** Closes the dialogs of exactly this class; those of subclasses stay. */
  closeDialog(type: DialogClass): void {
    for (const dialog of this.#open) if (dialog.constructor === type) dialog.close();
  }

  /** What belonged to the last room or round goes. When a table begins anew, some dialogs say themselves that they stay. */
  closeAllDialog(stays = (dialog: Dialog): boolean => dialog.staysAtReset): void {
    for (const dialog of this.#open) if (!dialog.passes && !stays(dialog)) dialog.close();
  }

  get #open(): Dialog[] {
    return this.#dialogs.filter((dialog) => dialog.isValid);
  }

  async #load(type: DialogClass): Promise<Dialog | null> {
    const { scene } = director;
    try {
      const prefab = SceneDialogs.find(type) ?? (await ResHelper.loadPrefab(type.__bundle, type.__path));
      // What the player wanted of the last scene is not wanted any more; what they are to learn still is.
      const isWanted = scene === director.scene || type.prototype.passes;
      return isWanted ? this.createDialogWithPrefab(prefab) : null;
    } catch (error) {
      Tools.printError(
        error,
        `未找到弹框${type.name}的路径配置信息path:${type.__path},bundle${type.__bundle}`,
      );
      if (!bundles.loaded(type.__bundle)) this.missing(type);
      return null;
    }
  }
}

export const DialogHelper = new DialogOpener();
