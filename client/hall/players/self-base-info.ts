import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { isOffered } from "#client/hall/offered";
import { LoginInfo } from "#client/session/login-info";
import { Button, Component, type Label } from "#engine";
import type { UserData } from "#protocol/bodies/login";
import type { Head } from "./head";

/** The player's own name, number and picture. A press tells more about them. */
export class SelfBaseInfo extends Component {
  head: Head | null = null;
  lbNick: Label | null = null;
  lbID: Label | null = null;

  override onLoad(): void {
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, (data) => this.refreshData(data));
    if (LoginInfo.userData) this.refreshData(LoginInfo.userData);
    this.node.need("", Button).enabled = isOffered("DetailInfo");
  }

  refreshData({ name = "", uid, head = "" }: UserData): void {
    this.lbNick!.string = name;
    this.lbID!.string = `ID ${uid}`;
    this.head!.headUrl = head;
  }

  onBtnCheckInfo(): void {
    GameSound.playButtonClick();
    void openHallDialog("DetailInfo");
  }
}
