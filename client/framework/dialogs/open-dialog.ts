import { bundles } from "#engine";
import type { Dialog, DialogClass } from "./dialog";
import { DialogHelper } from "./dialog-opener";
import { hideSpinner, showSpinner, showToast } from "./tell";

const FAILURE = "网络连接失败，请检查您的网络!";

/** Opens a dialog for a player who waits for it, or gives the open one. They see when it takes longer, and when it fails. */
export async function openDialog<T extends Dialog>(type: DialogClass<T>): Promise<T | null> {
  const loads = !bundles.loaded(type.__bundle);
  if (loads) void showSpinner(FAILURE);
  const dialog = await DialogHelper.getDialogAsync(type);
  if (loads) hideSpinner();
  if (!dialog && !bundles.loaded(type.__bundle)) void showToast(FAILURE);
  return dialog;
}
