import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { isOffered } from "#client/hall/offered";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { LoginInfo } from "#client/session/login-info";
import type { SignInInfo } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";

/** The daily sign-in. What it brings takes its place. */
export class Sign extends LobbyDialog<SignInInfo> {
  static override __path = "dialog/sign/Sign";
  static override __bundle = BundleInfo.PREFABS2;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_SIGN_IN_INFO]: (message) => this.show(message),
    };
  }

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_SIGN_IN_INFO, HallAPI.signInInfo);
  }

  /** Whoever closes it for the first time after coming to the lobby sees where else there is gold. */
  override onBtnClose(): void {
    super.onBtnClose();
    const isFirst = LoginInfo.m_login;
    LoginInfo.m_login = false;
    if (isFirst && isOffered("freeGold")) void openHallDialog("freeGold");
  }

  onBtnSignSel(): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_SIGN_IN, HallAPI.signIn);
  }
}
