import { settings } from "#client/config/settings";
import { webServer } from "#client/config/web-server";
import { Dialog } from "#client/framework/dialogs/dialog";
import { GameSound } from "#client/framework/game-sound";
import { HttpRequestHelper } from "#client/framework/http-request-helper";
import { platform } from "#client/platform/platform";
import { storage, type Touch } from "#engine";

/** While this file exists on the web server, testers may choose a game server. */
const PERMISSION = "/xcx-otsdh/enable_test_servers.txt";

/** Lets testers choose one of the game servers that the deployment names. The client starts anew with it. */
export class ServerSwitch extends Dialog {
  static override __path = "prefabs/dialog/ServerSwitch";
  static override __bundle = "resources";

  static async isAllowed(): Promise<boolean> {
    if (!Object.keys(settings.servers).length) return false;
    const url = webServer() + PERMISSION;
    return (await HttpRequestHelper.getInstance().getSync(ServerSwitch, { url })) !== null;
  }

  swtichToServer(_touch: Touch | null, name: string): void {
    console.log("点击按钮=", name);
    storage.set("chooseServer", name);
    restart();
  }

  swtichToDefaultServer(): void {
    storage.remove("chooseServer");
    restart();
  }
}

function restart(): void {
  GameSound.stopMusic();
  platform().restart();
}
