/*
 * Follows the beginner's task from the first request to the prize. Changes in the user data lead
 * to a request, its answer is stored and drawn, and a press on the drawing tells the goal or, once
 * it is reached in the lobby, offers the claim. A granted claim clears the drawing, shows the
 * award and then offers a match.
 */
import { SceneName } from "#client/config/bundle-info";
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { Drawing } from "#client/framework/drawing";
import { GameSound } from "#client/framework/game-sound";
import { SceneController } from "#client/framework/scene-controller";
import { findHallDialog } from "#client/hall/hall-dialogs";
import { askNextMatch } from "#client/hall/next-match";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { askForScene } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import type { BodyOf } from "#protocol/bodies";
import type { NoviceTaskInfo } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";
import { FIRST_GAME } from "./novice-guide";

export const isDone = ({ goldwincount, constnovicegold }: NoviceTaskInfo): boolean =>
  goldwincount >= constnovicegold;

/** How far a new player has come with their first goal: gold won at the first tables. The lobby hands out the prize. */
export class NoviceTask extends Drawing<NoviceTaskInfo> {
  /**
   * Set by netGetTask before any task is drawn, so the button can count on it.
   */
  #task: NoviceTaskInfo | null = null;
  /** What the player had when it was asked last: only gold that comes or goes changes the task. */
  #gold = -1;

  override onLoad(): void {
    const delegate = SMessageControllerDelegate.getInstance();
    delegate.on(this, NetId.S2C_GET_NOVICE_TASK, (task: NoviceTaskInfo) => this.netGetTask(task));
    delegate.on(this, NetId.S2C_AWARD_NOVICE_TASK, (gift) => this.netAwardTask(gift));
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, () => this.#ask());
    // The user data may have come before this component listened, so it asks once without waiting
    // for the event.
    this.#ask();
  }

  #ask(): void {
    const { novice = 0, gold = 0 } = LoginInfo.userData ?? {};
    if (novice !== 1) this.show(null);
    // The first request passes even with 0 gold, because #gold starts at -1. A second event with 0
    // gold stops here; one with 500 asks again.
    if (novice !== 1 || gold === this.#gold) return;
    this.#gold = gold;
    HallAPI.noviceTask();
  }

  netGetTask(task: NoviceTaskInfo): void {
    this.#task = task;
    // A count of 0 draws nothing, though the task is still stored.
    this.show(task.novice_task_count > 0 ? task : null);
  }

  /** The prize, and then the way on. */
  async netAwardTask({ code, msg, award_info }: BodyOf<typeof NetId.S2C_AWARD_NOVICE_TASK>): Promise<void> {
    if (code !== ErrNo.OK) {
      if (msg) void showToast(msg);
      return;
    }
    this.show(null);
    await popUpQueue.showAward(award_info);
    // Looked up only after the wait, when the award has been put up. The next message waits until
    // that dialog is gone; if none is found, it doesn't come.
    findHallDialog("GetAward")?.node.on("destroyed", tellWayOn);
  }

  onBtnSelPack(): void {
    GameSound.playButtonClick();
    const task = this.#task!;
    // Away from the lobby even a finished task only gets the text with the goal.
    if (isDone(task) && isInLobby())
      void showMessage({
        text: "恭喜您已完成新手任务，快来领取您的奖励吧。",
        leftBtnTitle: "领 取",
        leftBtnClick: (dialog) => {
          askForScene(NetId.S2C_AWARD_NOVICE_TASK, HallAPI.awardNoviceTask);
          dialog.close();
        },
      });
    else
      void showMessage({
        title: "新手任务",
        text: `新手场累计赢得${task.constnovicegold}金币，可以获得新手奖励`,
      });
  }
}

const isInLobby = (): boolean => SceneController.getInstance().localScene === SceneName.HALL;

const tellWayOn = () =>
  void showMessage({
    text: "我已经是老司机了，现在就去其他场次大展身手。",
    leftBtnClick: (dialog) => {
      // Names the game itself, because askNextMatch does nothing in the lobby when there is no
      // last game.
      if (isInLobby()) HallAPI.roomMatch(RoomMatch.QUICK, FIRST_GAME.mainID, FIRST_GAME.sub_type);
      else askNextMatch();
      dialog.close();
    },
  });
