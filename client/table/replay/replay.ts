import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import { Head } from "#client/framework/head";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { SMessageController } from "#client/messages/s-message-controller";
import { GameSceneController } from "#client/start/game-scene-controller";
import { Label, type Node, ProgressBar, Toggle, Tween, tween } from "#engine";
import type { GamePlayerData } from "../game-player-data";

/** What the viewer can do with the replay. */
export interface ReplayControls {
  /** whose cards are seen from their own side, by number */
  viewer: number;
  /** From the deal; the first play comes after a pause in milliseconds, for reading the hands if not said. */
  restart(pause?: number): void;
}

/** So long the bar stays open for who doesn't touch it. */
const OPEN_SECONDS = 4;
const FOLD_SECONDS = 0.15;

/**
 * The bar of a replay, in a corner that is free at every table. Whoever watches finds it folded to its two main buttons;
 * a tap anywhere opens it. It lies over the whole table, which can only be looked at.
 */
export class Replay extends DrawnDialog<{ players: readonly GamePlayerData[] }> {
  static override __path = "res/prefabs/dialog/Replay/Replay";
  static override __bundle: string = BundleInfo.GAME;

  override staysAtReset = true;

  #players: readonly GamePlayerData[] = [];
  #controls!: ReplayControls;
  #left = -1;
  #isOpen = true;

  override setData(controls: ReplayControls, players: readonly GamePlayerData[]): this {
    this.#controls = controls;
    this.#players = players;
    this.show({ players });
    for (const [i, { head, uid }] of players.entries()) {
      const view = this.#more.need(`views/view${i}`);
      view.need("", Toggle).isChecked = uid === this.#controls.viewer;
      view.need("head", Head).setHeadImg(head);
    }
    HallNotice.cover(this, true);
    this.#open();
    return this;
  }

  override onDestroy(): void {
    super.onDestroy();
    HallNotice.cover(this, false);
  }

  /** What goes when the bar is folded. */
  get #more(): Node {
    return this.content!.need("more");
  }

  #open(): void {
    this.#turn(true);
    this.unschedule(this.#fold);
    // Who has seen all wants to go on from here.
    if (this.#left !== 0) this.scheduleOnce(this.#fold, OPEN_SECONDS);
  }

  #fold = (): void => this.#turn(false);

  #turn(isOpen: boolean): void {
    if (isOpen === this.#isOpen) return;
    this.#isOpen = isOpen;
    HallNotice.cover(this, isOpen);
    const more = this.#more;
    Tween.stopAll(more);
    more.active = true;
    const opacity = isOpen ? 255 : 0;
    tween(more)
      .to(FOLD_SECONDS, { opacity })
      .call(() => (more.active = isOpen))
      .start();
  }

  /** The bar stays open as long as it is used. */
  #press(): void {
    GameSound.playButtonClick();
    if (this.#isOpen) this.#open();
  }

  /** Where the replay stands. */
  override update(): void {
    const controller = SMessageController.getInstance();
    const { pauseDispatchRecordMessage: paused, recordLength: steps } = controller;
    const left = controller.getRecordMessageQueneLength();
    const { content } = this;
    if (!content) return;
    content.need("pause/ndPause").active = paused;
    content.need("pause/ndPlay").active = !paused;
    if (left === this.#left) return;
    this.#left = left;
    const share = steps ? (steps - left) / steps : 1;
    const more = this.#more;
    more.need("steps/lbLocal", Label).string = String(steps - left);
    more.need("steps/lbCount", Label).string = String(steps);
    more.need("lbProgress", Label).string = `${(100 * share).toFixed(2)}%`;
    more.need("progress", ProgressBar).progress = share;
    if (left === 0) this.#open();
  }

  /** A tap beside the bar opens it, or folds it. */
  onClick(): void {
    if (this.#isOpen) this.#fold();
    else this.#open();
  }

  onReset(): void {
    this.#press();
    this.#controls.restart();
  }

  /**
   * Who stops may look for the way out: the folded bar opens, too. Of two players the other one's cards lie below it, and
   * who stops there wants to see them.
   */
  onPause(): void {
    GameSound.playButtonClick();
    const controller = SMessageController.getInstance();
    controller.pauseDispatchRecordMessage = !controller.pauseDispatchRecordMessage;
    if (this.#players.length > 2 || this.#left === 0) this.#open();
    else this.#fold();
  }

  onNext(): void {
    this.#press();
    SMessageController.getInstance().playNextRecord();
  }

  override onBack(): void {
    GameSound.playButtonClick();
    void GameSceneController.toHall();
  }

  /** The round from another seat, from its beginning. */
  onView(_: unknown, view: string): void {
    this.#press();
    const { uid } = this.#players[Number(view)]!;
    if (uid === this.#controls.viewer) return;
    this.#controls.viewer = uid;
    this.#controls.restart(0);
  }
}
