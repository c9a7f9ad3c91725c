import { GameSound } from "#client/framework/game-sound";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { isOffered } from "#client/hall/offered";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { Button, Component, type Label, type Picture, Sprite } from "#engine";
import type { UserData } from "#protocol/bodies/login";
import { PropNo } from "#protocol/const";
import type { Head } from "./head";

/** The player's own name, number and picture. A press tells more about them. */
export class SelfBaseInfo extends Component {
  head!: Head;
  lbNick!: Label;
  lbID!: Label;

  #ring: Picture | null = null;

  override onLoad(): void {
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, (data) => this.refreshData(data));
    if (LoginInfo.userData) this.refreshData(LoginInfo.userData);
    this.node.need("", Button).enabled = isOffered("DetailInfo");
    PropInfo.dispatch.on(this, PropInfo.Event.REFRSH_SKIN, () => this.#wear());
    this.#wear();
  }

  /** The frame that the player has chosen, in place of the usual ring. */
  #wear(): void {
    const frame = this.head.node.need("frame", Sprite);
    this.#ring ??= frame.picture;
    const worn = PropInfo.propSkin?.headk ?? PropNo.ePropHead0;
    const look = worn === PropNo.ePropHead0 ? null : GamePropCfg.getPropUICfgByID(worn);
    if (look) void GamePropCfg.showIcon(frame, look);
    else frame.picture = this.#ring;
  }

  refreshData({ name = "", uid, head = "" }: UserData): void {
    this.lbNick.string = name;
    this.lbID.string = `ID ${uid}`;
    this.head.headUrl = head;
  }

  onBtnCheckInfo(): void {
    GameSound.playButtonClick();
    void openHallDialog("DetailInfo");
  }
}
