import { settings } from "#client/config/settings";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { Tools } from "#client/framework/tools";
import { platform } from "#client/platform/platform";
import type { UpdateList } from "#client/update/list";
import { director } from "#engine";
import { UpdateGame } from "./update-game";

/**
 * An app brings its own files up to date before the player does anything. True when the game can go on: with the newest
 * files, or with those that are here when the network fails.
 */
export async function updateApp(): Promise<boolean> {
  const app = platform().update;
  if (!app) return true;
  const [{ Updater }, { fetchBytes }] = await Promise.all([
    import("#client/update/updater"),
    import("#client/update/fetch-bytes"),
  ]);
  const { clock } = director;
  const panel = await DialogHelper.getDialogAsync(UpdateGame);
  try {
    const updater = new Updater(app, {
      server: settings.updateServer,
      publicKey: settings.updateKey,
      clock,
      fetch: fetchBytes(clock),
      tell: ({ what, share, failures }) => panel?.show(what, share, failures),
    });
    const outcome = await updater.run();
    if (outcome.done === "package") tellOfPackage(outcome.package);
    return outcome.done === "current";
  } catch (error) {
    Tools.printError(error, "更新失败");
    void showToast("更新失败，先用当前版本进入游戏");
    return true;
  } finally {
    panel?.close();
  }
}

const TOO_OLD = "当前版本过低，需要下载最新安装包";

/** Nobody can play with a package that is too old: there is no way around the box. */
function tellOfPackage(offer: UpdateList["package"]): void {
  const again = () => void director.clock.after(100, () => tellOfPackage(offer));
  const size = offer?.size ? `，大小约为${(offer.size / 1_048_576).toFixed(1)}MB` : "!";
  void showMessage({
    title: "更新提示",
    text: offer ? TOO_OLD + size : `${TOO_OLD}，请前往应用商店更新`,
    ...(offer && { leftBtnClick: () => platform().openUrl(offer.address) }),
    rightBtnTitle: "退出游戏",
    rightBtnClick: () => {
      GameSound.stopMusic();
      platform().update!.end();
    },
    closeBtnClick: again,
  });
}
