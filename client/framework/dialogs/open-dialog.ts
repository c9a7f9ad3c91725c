import { bundles } from "#engine";
import type { Dialog, DialogClass } from "./dialog";
import { DialogHelper } from "./dialog-opener";
import { hideSpinner, NO_CONNECTION, showSpinner } from "./tell";

/** Opens a dialog for a player who waits for it, or gives the open one. They see when it takes longer. */
export async function openDialog<T extends Dialog>(type: DialogClass<T>): Promise<T | null> {
  const loads = !bundles.loaded(type.__bundle);
  if (loads) void showSpinner(NO_CONNECTION);
  const dialog = await DialogHelper.getDialogAsync(type);
  if (loads) hideSpinner();
  return dialog;
}
