import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import type { Award } from "#protocol/bodies/lobby";

/** Tells what the player has just got. More that comes meanwhile is shown in its place. */
export class GetAward extends LobbyDialog<readonly Award[]> {
  static override __path = "dialog/getAward/GetAward";
  static override __bundle = BundleInfo.PREFABS1;

  /** Above the shop and the messages. */
  override zOrder = 11;

  initData(awards: readonly Award[] | undefined): void {
    if (!awards?.length) {
      this.close();
      return;
    }
    GameSound.playEffect("res/sounds/huode", BundleInfo.HALL);
    this.show(awards);
  }
}
