import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showMessage } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { GameSwitchID, ShopMType } from "#protocol/const";
import { openHallDialog } from "./hall-dialogs";
import { isOffered } from "./offered";

/** Where diamonds are not for sale, gold costs money. */
export const sellsForMoney = (): boolean => GameSwitchConfig.isGameSwitchByID(GameSwitchID.eCanBuyDiamond);

/** The shelf with gold. */
export const goldShelf = (): ShopMType => (sellsForMoney() ? ShopMType.eGoldDir : ShopMType.eGoldGetDiamond);

/** Opens the shop where it sells gold. */
export async function openShop(): Promise<void> {
  (await openHallDialog("Shop"))?.onToggleBack(null, goldShelf());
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
