/*
 * Shows the beginners' pack as soon as the dialog loads, sends the claim when its button is
 * pressed and closes when the answer comes.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { NetId } from "#protocol/const";

/** The pack for beginners where nobody is shown around. What is in it takes its place. */
export class NewNovicePack extends LobbyDialog<object> {
  static override __path = "res/prefabs/dialog/noviceGuide/NewNovicePack";
  static override __bundle = BundleInfo.HALL;

  override get handlers(): Handlers {
    return {
      // Closes on a refusal too, since the answer's code isn't looked at here. Offers tells the
      // result, but names NoviceGuide as the dialog to replace.
      [NetId.S2C_GIFT_PACK_NOVICE]: () => this.close(),
    };
  }

  override onLoad(): void {
    super.onLoad();
    this.show({});
  }

  onBtnAward(): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_GIFT_PACK_NOVICE, HallAPI.giftPackNovice);
  }
}
