import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import type { EditBox } from "#engine";
import { NetId } from "#protocol/const";

export interface Opinion {
  /** 0 until the player has chosen */
  star: number;
  content: string;
}

/** What the player thinks of the game. */
export class PingFen extends LobbyDialog<Opinion> {
  static override __path = "res/prefabs/dialog/activity/PingFen";
  static override __bundle = BundleInfo.HALL;

  override get handlers(): Handlers {
    return { [NetId.S2C_PROMOTION]: () => this.#thank() };
  }

  #isSent = false;
  #opinion: Opinion = { star: 0, content: "" };

  override onLoad(): void {
    super.onLoad();
    this.show(this.#opinion);
  }

  onClickStar(_: unknown, star: string): void {
    GameSound.playButtonClick();
    this.#opinion = { ...this.#opinion, star: Number(star) };
    this.show(this.#opinion);
  }

  onWrite({ string }: EditBox): void {
    this.#opinion = { ...this.#opinion, content: string };
  }

  onTiJiao(): void {
    if (!this.#opinion.star) {
      void showToast("请先选择一个星级评分");
      return;
    }
    GameSound.playButtonClick();
    this.#isSent = true;
    // Whoever has spoken is not asked again: the board answers without the question.
    this.claim(NetId.S2C_PROMOTION, () => {
      HallAPI.feedback(this.#opinion);
      HallAPI.promotion();
    });
  }

  /** What the player has written stays until the server has it. */
  #thank(): void {
    if (!this.#isSent) return;
    this.close();
    void showToast("感谢您的评价！");
  }
}
