import { director, type Node } from "#engine";
import { ResHelper } from "../res-helper";
import { Tools } from "../tools";
import type { DialogClass } from "./dialog";
import { DialogHelper } from "./dialog-opener";
import { Loading } from "./loading";

/** Fetches a dialog's bundle, so that `DialogHelper.getDialog` can open it at once. */
export const DialogLoader = {
  /**
   * Closes the waiting spinner in either outcome, then calls back, unless `node` (the scene by default) has gone
   * meanwhile: a lobby button's dialog does not open at a table.
   */
  async load(
    node: Node | null,
    type: DialogClass,
    onLoaded?: (() => void) | null,
    onFailed?: (() => void) | null,
  ): Promise<void> {
    const owner = node ?? director.scene;
    let next = onLoaded;
    try {
      await ResHelper.loadPrefab(type.__bundle, type.__path);
    } catch (error) {
      Tools.printError(error);
      next = onFailed;
    }
    DialogHelper.closeDialog(Loading);
    if (owner?.isValid) next?.();
  },
};
