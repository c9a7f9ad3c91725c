/*
 * Shows a question from the server in a box with up to two buttons and sends the chosen option
 * back with the question's ids.
 */
import { showMessage } from "#client/framework/dialogs/tell";
import type { TextDialog } from "#client/framework/dialogs/text-dialog";
import { GameSound } from "#client/framework/game-sound";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { loadRemoteServerConfig } from "#client/online/remote-server-config";
import { Part } from "#client/online/scene-listener";
import type { ServerQuestion } from "#protocol/bodies/login";
import { NetId } from "#protocol/const";
import { backToLogin } from "./reconnection";

/** What the server itself wants to know from the player. */
export class ServerQuestions extends Part {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_SERVER_ASK]: (message) => this.netServerAsk(message),
    };
  }

  netServerAsk({ id, opt_id, opt = [], msg }: ServerQuestion): void {
    // Goes by the wording: if the server phrases it otherwise, this becomes an ordinary question.
    const closesDown = msg.includes("服务器即将维护");
    // False for a missing option, so that the spread below adds no button. Option 0 counts: `opt =
    // [0]` gives a left button that sends 0, and no right one.
    const answer = (chosen: number | undefined, then?: () => void) =>
      chosen !== undefined &&
      ((dialog: TextDialog) => {
        HallAPI.serverAsk({ id, opt: chosen, opt_id });
        GameSound.playButtonClick();
        dialog.close();
        then?.();
      });
    // The launch screen comes only after the server config has loaded.
    const leave = () => void loadRemoteServerConfig().then(backToLogin);
    const [left, right] = [answer(opt[0], closesDown ? leave : undefined), answer(opt[1])];
    void showMessage({
      title: "提示",
      text: closesDown ? "连接异常，请重新登录" : msg,
      ...(left && { leftBtnClick: left }),
      ...(right && { rightBtnClick: right }),
    });
  }
}
