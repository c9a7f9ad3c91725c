import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showMessage } from "#client/framework/dialogs/tell";
import { Tools } from "#client/framework/tools";
import { SMessageController } from "#client/messages/s-message-controller";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { director, reportError, type Timer } from "#engine";
import type { Replay as Recorded } from "#protocol/bodies/records";
import { Seats } from "../seats";
import { TablePart } from "../table-part";
import { Replay, type ReplayControls } from "./replay";
import { seenFrom } from "./seen-from";

/** Before the first play, the viewer looks at the hands. */
const READING_MS = 2000;

/**
 * Plays a recorded round back: the table is built as it was at the deal, and the recorded messages go through the
 * handlers of live play. It needs no connection, and the server hears nothing of it.
 */
export class ReplayPart extends TablePart implements ReplayControls {
  viewer = 0;
  #beginning: Timer | null = null;

  override build(): void {
    const isReplay = this.table.isReplay();
    const shown = { right: !isReplay, "lefttop/ly/SystemTime": !isReplay, "lefttop/replay": isReplay };
    for (const [path, active] of Object.entries(shown)) this.table.node.need(path).active = active;
  }

  override end(): void {
    this.#beginning?.stop();
    SMessageController.getInstance().clearRecord();
  }

  play(record: Recorded): void {
    this.table.recordInfo = record;
    try {
      this.viewer = seenFrom(record, LoginInfo.userData?.uid ?? 0).selfInfo.uid;
      this.restart();
    } catch (error) {
      reportError("A recorded round can't be read", error);
      this.#leadBack();
      return;
    }
    const players = [...this.table.part(Seats).playerData.values()].sort((a, b) => a.chairID - b.chairID);
    DialogHelper.getDialog(Replay)?.setData(this, players);
  }

  /** Another version of the game may have recorded the round. */
  #leadBack(): void {
    const leave = () => void GameSceneController.toHall();
    void showMessage({
      text: "这局是旧版本录下的，已经不能回放了",
      leftBtnTitle: "返回大厅",
      leftBtnClick: leave,
      closeBtnClick: leave,
    });
  }

  restart(pause = READING_MS): void {
    const controller = SMessageController.getInstance();
    const { pauseDispatchRecordMessage: paused } = controller;
    const { oplogs, ...table } = this.table.recordInfo!;
    // The table changes what it is built from.
    this.table.build(Tools.clone(seenFrom(table, this.viewer)));
    controller.loadRecordMessage(oplogs);
    controller.pauseDispatchRecordMessage = paused;
    this.#beginning?.stop();
    this.#beginning = director.clock.after(pause, () => controller.executeRecord());
  }
}
