import { platform } from "#client/platform/platform";
import { bundles } from "#engine";
import { DialogHelper } from "./dialog-opener";
import { Loading } from "./loading";
import { TextDialog, type TextDialogData } from "./text-dialog";
import { Toast } from "./toast";

/** Tells the player something in passing. */
export async function showToast(text: string): Promise<void> {
  (await DialogHelper.getDialogAsync(Toast))?.setData(text);
}

/** Tells the player something that they must answer, or close at least. One such box is open at a time. */
export async function showMessage(data: TextDialogData): Promise<TextDialog | null> {
  return (await DialogHelper.getDialogAsync(TextDialog))?.setData(data) ?? null;
}

/** The same when something could not be loaded. With another version online only a new start helps, so that is offered. */
export function showLoadFailure(text: string): Promise<TextDialog | null> {
  if (!bundles.updater.isOutdated) return showMessage({ title: "提示", text });
  return showMessage({
    title: "更新提示",
    text: "新版本已经准备好，是否重启应用？",
    leftBtnClick: () => platform().restart(),
    rightBtnClick: (dialog) => dialog.close(),
  });
}

/** What the player reads when the server can't be reached. */
export const NO_CONNECTION = "网络连接失败，请检查您的网络!";

/** Without the common dialogs there is nothing to tell it with. */
DialogHelper.missing = ({ __bundle }) => {
  if (__bundle === Toast.__bundle) return;
  void (bundles.updater.isOutdated ? showLoadFailure(NO_CONNECTION) : showToast(NO_CONNECTION));
};

/** What a message says is no longer so: nobody need answer it. */
export function withdrawMessage(text: string): void {
  const message = DialogHelper.find(TextDialog);
  if (message?.text?.string === text) message.close();
}

/** Somebody still waits: the spinner may have to load first. */
let spinning = false;

/** Opens the spinner; `begin` chooses what it shows. */
export async function openSpinner(begin: (spinner: Loading) => void): Promise<void> {
  spinning = true;
  const spinner = await DialogHelper.getDialogAsync(Loading);
  if (spinning) spinner && begin(spinner);
  else spinner?.close();
}

/** Holds off touches while something is on its way. After ten seconds it gives way to a message with `failure`. */
export function showSpinner(failure: string): Promise<void> {
  return openSpinner((spinner) =>
    spinner.setProgress(() => {
      hideSpinner();
      void showMessage({ title: "提示", text: failure });
    }),
  );
}

export function hideSpinner(): void {
  spinning = false;
  DialogHelper.closeDialog(Loading);
}
