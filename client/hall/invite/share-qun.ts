/*
 * Asks for today's state of group sharing on opening, draws each answer to that, and on a press
 * sends a link marked as bringing gold.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import { shareWithGroup } from "./group-link";

/** Sends a link to groups. Whoever follows their own link there gets gold, for a few groups a day. */
export class ShareQun extends LobbyDialog<BodyOf<typeof NetId.S2C_GET_WX_SHARE_TICKET_INFO>> {
  static override __path = "dialog/share/ShareQun";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_GET_WX_SHARE_TICKET_INFO]: (today) => this.show(today),
    };
  }

  override onLoad(): void {
    super.onLoad();
    // Comes after super.onLoad, which registers the handler that draws the answer.
    this.ask(NetId.S2C_GET_WX_SHARE_TICKET_INFO, HallAPI.shareTicketInfo);
  }

  onBtnShare(): void {
    GameSound.playButtonClick();
    // The result is not waited for: nothing is claimed here, since the reward hangs on the link
    // being followed, which Arrivals reports.
    void shareWithGroup("gold");
  }
}
