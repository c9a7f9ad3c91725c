import { bundles, director, instantiateScene, type Prefab } from "#engine";
import type { Dialog } from "../framework/dialogs/dialog";
import { DialogOpener } from "../framework/dialogs/dialog-opener";
import { DrawnDialog } from "../framework/dialogs/drawn-dialog";
import { sceneIn } from "../framework/scene-controller";

/** One save may renew several bundles, one after the other. */
const TOGETHER_MS = 100;

/** How an open dialog came to be. */
interface Opening {
  opener: DialogOpener;
  prefab: Prefab;
  /** What it was given, and what it shows. */
  data: unknown[] | null;
  facts: { shown: unknown } | null;
}

const openings = new Map<Dialog, Opening>();
/** What was saved, by the prefabs that it replaces. */
const saved = new Map<Prefab, Prefab>();

/**
 * Shows a developer's work as soon as it is saved: open dialogs open again with their data, the running scene begins
 * anew. Everywhere else, a saved prefab counts from the next time on.
 */
export function showSavedPrefabs(): void {
  rememberOpenings();
  bundles.renewed.add((now, before) => {
    if (saved.size === 0) director.clock.after(TOGETHER_MS, show);
    for (const path of before.paths) {
      const [old, prefab] = [before.prefab(path), now.prefab(path)];
      if (old && prefab && old !== prefab) saved.set(old, prefab);
    }
  });
}

function show(): void {
  const openAgain = [...openings].flatMap(([dialog, { opener, prefab, data, facts }]) => {
    const next = saved.get(prefab);
    if (!next || !dialog.isValid) return [];
    // Whoever waits for the end of the dialog waits for that of the new one.
    const { beforeDestroy, afterDestroy, destroyCb } = dialog;
    Object.assign(dialog, { beforeDestroy: null, afterDestroy: null, destroyCb: null });
    dialog.node.destroy();
    return () => {
      const again = opener.createDialogWithPrefab(next);
      if (again) Object.assign(again, { beforeDestroy, afterDestroy, destroyCb });
      if (data) again?.setData(...data);
      else if (facts && again instanceof DrawnDialog) again.show(facts.shown);
    };
  });
  const finish = () => {
    for (const open of openAgain) open();
  };
  const prefabs = new Set(saved.values());
  const scenes = bundles.allLoaded.map((bundle) => sceneIn(bundle, director.scene?.name ?? ""));
  const scene = scenes.find((prefab) => prefab && prefabs.has(prefab));
  if (scene) director.runScene(instantiateScene(scene), finish);
  else finish();
  saved.clear();
}

function rememberOpenings(): void {
  const create = DialogOpener.prototype.createDialogWithPrefab;
  DialogOpener.prototype.createDialogWithPrefab = function (prefab) {
    const dialog = create.call(this, prefab);
    if (!dialog) return null;
    const opening: Opening = { opener: this, prefab, data: null, facts: null };
    openings.set(dialog, opening);
    dialog.node.on("destroyed", () => openings.delete(dialog));
    const { setData } = dialog;
    dialog.setData = (...data) => {
      opening.data = data;
      return setData.apply(dialog, data);
    };
    if (dialog instanceof DrawnDialog) {
      const { show } = dialog;
      dialog.show = (shown) => {
        opening.facts = { shown };
        return show.call(dialog, shown);
      };
    }
    return dialog;
  };
}
