import { GameSound } from "#client/framework/game-sound";
import { type HallDialogName, openHallDialog } from "#client/hall/hall-dialogs";
import { isOffered } from "#client/hall/offered";
import { openShop } from "#client/hall/shop-door";
import { Component } from "#engine";

/** A button of the lobby that opens a dialog. It's only there when the player can have the dialog. */
export class HallDoor extends Component {
  dialog: HallDialogName = "GameRecord";

  override onLoad(): void {
    this.node.active = isOffered(this.dialog);
  }

  openDialog(): void {
    GameSound.playButtonClick();
    if (this.dialog === "Shop") void openShop();
    else void openHallDialog(this.dialog);
  }
}
