import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { hideSpinner, openSpinner, showMessage, withdrawMessage } from "#client/framework/dialogs/tell";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { SMessageController } from "#client/messages/s-message-controller";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { platform } from "#client/platform/platform";
import { GameSceneController } from "#client/start/game-scene-controller";
import { backToLogin, connectAnew, Reconnection } from "#client/start/reconnection";
import { director, type Timer } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { NetId } from "#protocol/const";
import { DismissVote } from "./dismiss-vote";
import type { GameTable } from "./game-table";
import { Readiness } from "./readiness";
import { Results } from "./results/results";

/** How long a table waits for the connection before it asks the player. */
const PATIENCE_MS = 10_000;

const NO_WAY = "网络异常，多次重连失败！";

/**
 * At a table the others wait: the player learns of a drop at once, and chooses when it lasts. A replay needs no
 * connection, and nobody is told.
 */
export class TableConnection extends Reconnection {
  #patience: Timer | null = null;
  #stopListening: (() => void) | undefined;

  get #table(): GameTable {
    return this.listener as GameTable;
  }

  override start(): void {
    this.#stopListening = platform().whenOnline?.(this.#tryAgain);
    director.shown.add(this.#tryAgain);
  }

  override end(): void {
    this.#stopListening?.();
    director.shown.remove(this.#tryAgain);
    this.#patience?.stop();
  }

  /** With a network again, or back at the phone, nobody waits for the next attempt. */
  #tryAgain = (): void => {
    const isOut = this.#patience || this.#question;
    if (isOut && !SMessageController.getInstance().isConn()) connectAnew();
  };

  /** Whether to wait on. A connection answers it, too. */
  get #question(): TextDialog | null {
    const message = DialogHelper.find(TextDialog);
    return message?.text.string === NO_WAY ? message : null;
  }

  override socketOpen(): void {
    this.#patience?.stop();
    this.#patience = null;
    withdrawMessage(NO_WAY);
    super.socketOpen();
  }

  override socketClose(_reason: string): void {
    if (this.#table.isReplay() || this.#question) return;
    this.startCheckReconnTimeOut();
    const controller = SMessageController.getInstance();
    if (controller.response) return;
    controller.response = true;
    showReconnecting();
  }

  /** The player has no room any more: it ended while they were away, or while they read how it went. */
  override netJoinRoomEnd(message: BodyOf<typeof NetId.S2C_JOIN_ROOM_NEED>): void {
    super.netJoinRoomEnd(message);
    const table = this.#table;
    if (message.room_id || table.isReplay()) return;
    const results = table.part(Results);
    if (results.isLastWord) {
      results.isRoomGone = true;
      return;
    }
    if (!table.part(DismissVote).isDismissed) table.part(Readiness).tellEnd();
    void GameSceneController.toHall();
  }

  /** Lets the player choose when the connection doesn't come back. The attempts go on behind the question. */
  startCheckReconnTimeOut(): void {
    this.#patience ??= director.clock.after(PATIENCE_MS, () => {
      this.#patience = null;
      if (SMessageController.getInstance().isConn()) return;
      SMessageControllerDelegate.getInstance().leaveSpinner();
      hideSpinner();
      void showMessage({
        title: "提示",
        text: NO_WAY,
        leftBtnTitle: "继续等待",
        leftBtnClick: (dialog) => this.#waitOn(dialog),
        rightBtnTitle: "返回登陆",
        rightBtnClick: backToLogin,
        closeBtnClick: backToLogin,
      });
    });
  }

  #waitOn(message: TextDialog): void {
    message.close();
    showReconnecting();
    connectAnew();
    this.startCheckReconnTimeOut();
  }
}

const showReconnecting = () => void openSpinner((spinner) => spinner.setProgressNet());
