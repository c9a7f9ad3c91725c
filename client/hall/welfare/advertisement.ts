/*
 * Asks the server on load whether an advert brings gold, then shows the amount or closes. The
 * button starts the same advert flow that other dialogs use through watchForGold, and the gold is
 * requested only once the advert has been seen to its end or the server has spared the player.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { AdvertSlot } from "#client/platform/platform";
import { NetId } from "#protocol/const";
import { watchAdvert } from "./adverts";

/** Gold for an advert: what every dialog with such an offer does. */
export const watchForGold = (): void =>
  watchAdvert(AdvertSlot.POP_UP, NetId.S2C_ADD_GOLD_REQUEST, () => LoginAPI.addGoldRequest("coin", "ad"));

/** Offers gold for an advert of itself. What it brings takes its place. */
export class Advertisement extends LobbyDialog<{ gold: number }> {
  static override __path = "dialog/advertisement/Advertisement";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_GET_POPUP_STATUS]: ({ icons = [] }) => {
        // A reply without icons, without this key or with an award of 0 closes the dialog.
        const gold = icons.find(({ key }) => key === "ad_give")?.award_num;
        if (gold) this.show({ gold });
        else this.close();
      },
    };
  }

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_GET_POPUP_STATUS, HallAPI.getPopupStatus);
  }

  onBtnGoViewAdvert(): void {
    GameSound.playButtonClick();
    // Pressing again while an advert is busy starts no second one.
    watchForGold();
  }
}
