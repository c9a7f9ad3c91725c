import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import { Head } from "#client/hall/players/head";
import { SMessageController } from "#client/messages/s-message-controller";
import { GameSceneController } from "#client/start/game-scene-controller";
import { Label, ProgressBar, Toggle } from "#engine";
import type { GamePlayerData } from "../game-player-data";

/** What the viewer can do with the replay. */
export interface ReplayControls {
  /** whose cards are seen from their own side, by number */
  viewer: number;
  /** From the deal; the first play comes after a pause in milliseconds, for reading the hands if not said. */
  restart(pause?: number): void;
}

/** Who can be looked at, and how the bar is built: in one line it is low. */
interface Facts {
  players: readonly GamePlayerData[];
  look: "high" | "low";
}

/** So many portraits have room on the bar. More of them are smaller. */
const VIEWS = 4.7;

/** The bar of a replay. It lies over the whole table, which can only be looked at. */
export class Replay extends DrawnDialog<Facts> {
  static override __path = "res/prefabs/dialog/Replay/Replay";
  static override __bundle: string = BundleInfo.GAME;

  override staysAtReset = true;

  #players: readonly GamePlayerData[] = [];
  #controls!: ReplayControls;
  #left = -1;

  override setData(controls: ReplayControls, players: Facts["players"], look: Facts["look"] = "high"): this {
    this.#controls = controls;
    return this.show({ players, look });
  }

  override show(facts: Facts): this {
    super.show(facts);
    const { players } = facts;
    this.#players = players;
    this.content!.need("views").scale = Math.min(1, VIEWS / players.length);
    for (const [i, { head, uid }] of players.entries()) {
      const view = this.content!.need(`views/view${i}`);
      view.need("", Toggle).isChecked = uid === this.#controls.viewer;
      view.need("head", Head).setHeadImg(head);
    }
    return this;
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
    content.need("steps/lbLocal", Label).string = String(steps - left);
    content.need("steps/lbCount", Label).string = String(steps);
    content.need("lbProgress", Label).string = `${(100 * share).toFixed(2)}%`;
    content.need("progress", ProgressBar).progress = share;
  }

  /** A tap beside the bar hides it, or shows it again. */
  onClick(): void {
    this.content!.active = !this.content!.active;
  }

  onReset(): void {
    GameSound.playButtonClick();
    this.#controls.restart();
  }

  onPause(): void {
    GameSound.playButtonClick();
    const controller = SMessageController.getInstance();
    controller.pauseDispatchRecordMessage = !controller.pauseDispatchRecordMessage;
  }

  onNext(): void {
    GameSound.playButtonClick();
    SMessageController.getInstance().playNextRecord();
  }

  override onBack(): void {
    GameSound.playButtonClick();
    void GameSceneController.toHall();
  }

  /** The round from another seat, from its beginning. */
  onView(_: unknown, view: string): void {
    GameSound.playButtonClick();
    const { uid } = this.#players[Number(view)]!;
    if (uid === this.#controls.viewer) return;
    this.#controls.viewer = uid;
    this.#controls.restart(0);
  }
}
