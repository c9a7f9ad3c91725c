import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { platform } from "#client/platform/platform";
import { EmojiBlocking } from "#client/session/emoji-blocking";
import { LoginInfo } from "#client/session/login-info";
import { openHelp, openPrivacyPolicy, openUserAgreement } from "#client/start/licences";
import { LoadingScene } from "#client/start/loading-scene";
import { getLocalVersion } from "#client/update/installation";
import type { Toggle } from "#engine";

/** What a build calls itself that has no installed files to ask. */
const VERSION = "3.2.1974";

export interface SettingFacts {
  channel: string;
  version: string;
  /** Whether emojis are blocked; null where that is not offered. */
  blocks: boolean | null;
}

/** Sound, rules, help, and the way out. */
export class HallSetting extends DrawnDialog<SettingFacts> {
  static override __path = "dialog/setting/HallSetting";
  static override __bundle = BundleInfo.PREFABS1;

  override onLoad(): void {
    super.onLoad();
    this.#tell(VERSION);
    const app = platform().update;
    if (app) void getLocalVersion(app).then((version) => this.isValid && this.#tell(version));
  }

  #tell(version: string): void {
    this.show({
      channel: `渠道号：${platform().isIOS ? 2 : 1}${HostConfig.spread_code}`,
      version: `版本： ${version}`,
      blocks: EmojiBlocking.isOn,
    });
  }

  pinBiMotions(toggle: Toggle): void {
    EmojiBlocking.change(toggle);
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
