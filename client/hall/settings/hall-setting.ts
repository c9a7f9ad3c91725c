import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { openHallDialog } from "#client/hall/hall-dialogs";
import { client } from "#client/online/client-version";
import { platform } from "#client/platform/platform";
import { EmojiBlocking } from "#client/session/emoji-blocking";
import { LoginInfo } from "#client/session/login-info";
import { openHelp, openPrivacyPolicy, openUserAgreement } from "#client/start/licences";
import { LoadingScene } from "#client/start/loading-scene";
import type { Toggle } from "#engine";

export interface SettingFacts {
  channel: string;
  version: string;
  /** The game and its server, for whoever helps; empty until the player taps on the title. */
  edition: string;
  /** Whether emojis are blocked; null where that is not offered. */
  blocks: boolean | null;
  /** The host can tell the player what is new. */
  hasNews: boolean;
}

/** Sound, rules, help, and the way out. */
export class HallSetting extends DrawnDialog<SettingFacts> {
  static override __path = "dialog/setting/HallSetting";
  static override __bundle = BundleInfo.PREFABS1;

  override onLoad(): void {
    super.onLoad();
    this.#tell("");
  }

  #tell(edition: string): void {
    this.show({
      channel: `渠道号：${platform().isIOS ? 2 : 1}${HostConfig.spread_code}`,
      version: `版本： ${client.version}`,
      edition,
      blocks: EmojiBlocking.isOn,
      hasNews: !!platform().subscribe,
    });
  }

  onShowUrl(): void {
    const { config, s_gameName, s_gameNameMap } = HostConfig;
    this.#tell(`${s_gameNameMap[s_gameName]} ${config.socketAddr}`);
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

  async onClickTxt(): Promise<void> {
    GameSound.playButtonClick();
    const isWanted = await platform().subscribe!();
    void showToast(isWanted ? "已订阅新功能通知" : "没有订阅新功能通知");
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
