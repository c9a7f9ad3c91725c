/*
 * Shows how a finished match went and offers the ways on from there: the hall, another match, a
 * shared picture, or the result as text on the clipboard. `show` has to come first, because
 * sharing and copying read the view it keeps.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { platform } from "#client/platform/platform";
import { GameSceneController } from "#client/start/game-scene-controller";
import { GameAPI } from "../game-api";
import type { MatchView } from "./result";
import { resultText } from "./result-text";
import { shareScreen } from "./share-screen";

/** How a match among friends has ended. */
export class TotalSummary extends DrawnDialog<MatchView> {
  static override __path = "res/prefabs/dialog/summary/TotalSummary";
  static override __bundle: string = BundleInfo.GAME;

  #view: MatchView | null = null;

  override show(view: MatchView): this {
    this.#view = view;
    return super.show(view);
  }

  override onBack(): void {
    GameSound.playButtonClick();
    void GameSceneController.toHall();
  }

  /** With the same company. The new room takes the place of this one. */
  onAgain(): void {
    GameSound.playButtonClick();
    GameAPI.nextGame();
  }

  onShare(): void {
    void shareScreen(this.#view!.game);
  }

  async onCopy(): Promise<void> {
    GameSound.playButtonClick();
    // The toast waits for the clipboard's answer, so the player is told of success only when the
    // platform reports it; otherwise the toast says that copying failed.
    const copied = await platform().setClipboardText(resultText(this.#view!));
    void showToast(copied ? "战绩已复制" : "复制失败");
  }
}
