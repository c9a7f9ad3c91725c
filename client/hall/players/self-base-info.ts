/*
 * Keeps the player's name, number, picture and head frame in step with the session. Loading
 * subscribes to later changes and also draws what is already known, so it doesn't matter which
 * comes first. Account data goes through `refreshData`, a changed skin through `#wear`. A press
 * leads to the details, but a guest whose host has a profile is first asked whether to take it
 * over.
 */
import { showMessage, withdrawMessage } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Head } from "#client/framework/head";
import { GamePropCfg } from "#client/hall/goods/game-prop-cfg";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { isOffered } from "#client/hall/offered";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { Button, Component, type Label, type Picture, Sprite } from "#engine";
import type { UserData } from "#protocol/bodies/login";
import { PropNo } from "#protocol/const";
import { hasHostProfile, takeHostProfile } from "./host-profile";

const GUEST = "游客";
const QUESTION = "您现在是游客身份，授权可以同步微信头像和昵称。";

/** Nobody has chosen such a name, or such a picture. */
const isNobodys = ({ name = "", head = "" }: UserData): boolean =>
  name.includes(GUEST) || /wx_/i.test(name) || head.length < 10;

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
    // Kept from before a chosen frame is first put on. Later runs leave it as it is, so that the
    // usual ring can come back when the frame is taken off.
    this.#ring ??= frame.picture;
    const worn = PropInfo.propSkin?.headk ?? PropNo.ePropHead0;
    const look = worn === PropNo.ePropHead0 ? null : GamePropCfg.getPropUICfgByID(worn);
    if (look) void GamePropCfg.showIcon(frame, look);
    else frame.picture = this.#ring;
  }

  /** A dot shines while the host knows the player better. */
  refreshData(data: UserData): void {
    const { name = "", uid, head = "" } = data;
    this.lbNick.string = name;
    this.lbID.string = `ID ${uid}`;
    this.head.headUrl = head;
    // A missing picture counts as well: its length 0 is below 10, so the dot shows even beside a
    // chosen name.
    this.head.node.need("dot").active = hasHostProfile() && isNobodys(data);
    // A new name answers the question, so it must not stay open.
    if (!name.includes(GUEST)) withdrawMessage(QUESTION);
  }

  onBtnCheckInfo(): void {
    GameSound.playButtonClick();
    const tell = () => void openHallDialog("DetailInfo");
    // Narrower than the dot: a player with a chosen name but no picture goes straight to the
    // details.
    if (hasHostProfile() && LoginInfo.userData?.name?.includes(GUEST))
      void showMessage({
        title: "提示",
        text: QUESTION,
        leftBtnClick: (dialog) => {
          dialog.close();
          void takeHostProfile();
        },
        closeBtnClick: tell,
      });
    else tell();
  }
}
