/*
 * Welcomes a new player and names the game to start with. setGuideType has to come first: it
 * stores the number of packs and shows the dialog, and both buttons decide by that number.
 * LoginInfo.packWaits keeps, beyond this dialog, whether a pack was left unclaimed.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { GoldGames } from "#client/hall/gold-room/gold-games";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { MainIDGame, NetId, NoviceGuideType, SDHSubGame } from "#protocol/const";

/** The game for which most players come here. */
export const FIRST_GAME = { mainID: MainIDGame.GT_SAN_DA_HA, sub_type: SDHSubGame.SDH };

/** Welcomes a new player: here is a pack, and there one can play. */
export class NoviceGuide extends LobbyDialog<{ count: number }> {
  static override __path = "res/prefabs/dialog/noviceGuide/NoviceGuide";
  static override __bundle = BundleInfo.HALL;

  #packs = 0;

  setGuideType(type: NoviceGuideType, count: number): void {
    if (type !== NoviceGuideType.eHallTip) return;
    this.#packs = count;
    this.show({ count });
  }

  onBtnAward(): void {
    GameSound.playButtonClick();
    LoginInfo.packWaits = false;
    // With 0 packs there is nothing to claim, so the button only closes. The answer to a claim is
    // handled in Offers.
    if (this.#packs > 0) this.claim(NetId.S2C_GIFT_PACK_NOVICE, HallAPI.giftPackNovice);
    else this.close();
  }

  onBtnGoGame(): void {
    GameSound.playButtonClick();
    // Going to play with 1 pack unclaimed leaves true, with 0 packs false.
    LoginInfo.packWaits = this.#packs > 0;
    GoldGames.askLevels(this.node.need("", Question), FIRST_GAME);
  }
}
