import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showMessage } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { GameSwitchID, ShopMType } from "#protocol/const";
import { openHallDialog } from "./hall-dialogs";
import { isOffered } from "./offered";

/** Opens the shop where it sells gold: for diamonds, or for money where diamonds are not for sale. */
export async function openShop(): Promise<void> {
  const forMoney = GameSwitchConfig.isGameSwitchByID(GameSwitchID.eCanBuyDiamond);
  const tab = forMoney ? ShopMType.eGoldDir : ShopMType.eGoldGetDiamond;
  (await openHallDialog("Shop"))?.onToggleBack(null, tab);
}

/** Tells a player that they lack something, with the way to the shop where there is one. */
export function tellLack(text: string): void {
  void showMessage({
    text,
    ...(isOffered("Shop") && {
      leftBtnClick: (dialog) => {
        GameSound.playButtonClick();
        void openShop();
        dialog.close();
      },
    }),
  });
}
