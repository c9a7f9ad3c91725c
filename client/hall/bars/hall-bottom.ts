/*
 * Hides the help button at load when the `eServer` switch is on, and otherwise leaves it there to
 * open the help.
 */
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { openHelp } from "#client/start/licences";
import { Component, type Node } from "#engine";
import { GameSwitchID } from "#protocol/const";

/** The row of buttons at the bottom. */
export class HallBottom extends Component {
  btnHelp!: Node;

  override onLoad(): void {
    this.btnHelp.active = !GameSwitchConfig.isGameSwitchByID(GameSwitchID.eServer);
  }

  onBtnCheckKeFu(): void {
    openHelp();
  }
}
