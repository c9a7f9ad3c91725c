import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { HallInfo } from "#client/hall/hall-info";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import type { ReliefInfo } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";

/** Gold for who has none left, a few times a day. */
export class ReliefFund extends LobbyDialog<ReliefInfo> {
  static override __path = "dialog/relief/ReliefFund";
  static override __bundle = BundleInfo.PREFABS1;

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_DAILY, () => HallAPI.daily(3));
  }

  netDaily(info: ReliefInfo): void {
    HallInfo.reliefCount = info.relief_count;
    this.show(info);
  }

  onBtnGetAward(): void {
    GameSound.playButtonClick();
    if (HallInfo.reliefCount > 0 && (LoginInfo.userData?.gold ?? 0) < HostConfig.pochanGold)
      this.claim(NetId.S2C_DAILY, () => HallAPI.daily(2));
    else void showToast("金币充足，不能领取救济");
  }
}
