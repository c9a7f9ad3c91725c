import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showMessage } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { GameSwitchID, ShopMType } from "#protocol/const";
import { openHallDialog } from "./hall-dialogs";
import { isOffered } from "./offered";

/** Where diamonds are not for sale, gold costs money. */
export const sellsForMoney = (): boolean => GameSwitchConfig.isGameSwitchByID(GameSwitchID.eCanBuyDiamond);

/** Opens the shop where it sells gold. */
export async function openShop(): Promise<void> {
  const tab = sellsForMoney() ? ShopMType.eGoldDir : ShopMType.eGoldGetDiamond;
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
