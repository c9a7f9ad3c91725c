/*
 * Asks for today's award on opening, keeps its amount and draws it, and claims it once a share has
 * gone out.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { SDK } from "#client/platform/sdk";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import { getShareData } from "./invitation";

/** Tells friends of the game. The first time on a day brings gold. */
export class Share extends LobbyDialog<BodyOf<typeof NetId.S2C_SHARE_AWARD>> {
  static override __path = "dialog/share/Share";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_SHARE_AWARD]: (today) => {
        this.#award = today.share_award_num;
        this.show(today);
      },
    };
  }

  /**
   * Stays 0 until the server answers, so a share that ends before then claims nothing.
   */
  #award = 0;

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_SHARE_AWARD, HallAPI.shareAward);
  }

  async onBtnShare(): Promise<void> {
    GameSound.playButtonClick();
    const isOut = await SDK.sdkShare(getShareData());
    // The dialog may have been closed while the player was sharing, so isValid comes before the
    // claim, which needs the dialog's node. An amount of 0 sends no claim.
    if (isOut && this.isValid && this.#award) this.claim(NetId.S2C_SHARE_TO_OTHERS, HallAPI.shareToOthers);
  }
}
