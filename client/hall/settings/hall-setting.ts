import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { openHelp, openPrivacyPolicy, openUserAgreement } from "#client/start/licences";
import { LoadingScene } from "#client/start/loading-scene";
import type { Label } from "#engine";

/** What a build calls itself that has no installed files to ask. */
const VERSION = "3.2.1974";

/** Sound, rules, help, and the way out. */
export class HallSetting extends KivraDialog {
  static override __path = "dialog/setting/HallSetting";
  static override __bundle = BundleInfo.PREFABS1;

  txt_chanel: Label | null = null;
  txt_version: Label | null = null;

  override onLoad(): void {
    this.setAnimationInfo(true);
    this.txt_chanel!.string = `渠道号：${platform().isIOS ? 2 : 1}${HostConfig.spread_code}`;
    this.txt_version!.string = `版本： ${VERSION}`;
  }

  onBtnRuleClick(): void {
    GameSound.playButtonClick();
    void openHallDialog("GameRule");
  }
  onBtnHelp(): void {
    openHelp();
  }
  onBtnAgreement(): void {
    openUserAgreement();
  }
  onBtnPrivacy(): void {
    openPrivacyPolicy();
  }

  /** Whoever logs in next is welcomed anew. */
  onBtnRightClick(): void {
    Object.assign(LoginInfo, {
      guideState: false,
      novice_pack: null,
      wx_roomid: null,
      tangchung_login: true,
    });
    void LoadingScene.backToLogin();
  }

  onBtnClose(): void {
    GameSound.playButtonClick();
    this.close();
  }
}
