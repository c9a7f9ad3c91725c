import { Component, type Prefab } from "#engine";
import { GameSound } from "../game-sound";
import { DialogHelper } from "./dialog-opener";

/** Opens a dialog of its own at each press. Sits beside a button whose `onClick` is "onClick". */
export class ButtonPopUp extends Component {
  prefab: Prefab | null = null;

  onClick(): void {
    GameSound.playButtonClick();
    if (this.prefab) DialogHelper.createDialogWithPrefab(this.prefab);
  }
}
