import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers, HandlersOf } from "#client/online/handlers";
import type { SignInInfo } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";

/** The daily sign-in. What it brings takes its place. */
export class Sign extends LobbyDialog<SignInInfo> {
  static override __path = "dialog/sign/Sign";
  static override __bundle = BundleInfo.PREFABS2;
  static override readonly handlers: Handlers = {
    [NetId.S2C_SIGN_IN_INFO]: "show",
  } satisfies HandlersOf<Sign>;

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_SIGN_IN_INFO, HallAPI.signInInfo);
  }

  onBtnSignSel(): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_SIGN_IN, HallAPI.signIn);
  }
}
