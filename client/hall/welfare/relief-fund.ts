import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { HallInfo } from "#client/hall/hall-info";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import { AdvertSlot } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import type { Toggle } from "#engine";
import type { ReliefInfo } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";
import { hasAdverts, watchAdvert } from "./adverts";

/** What there is, and whether the player wants to watch an advert for more; null where there is none. */
export type ReliefFacts = ReliefInfo & { withAdvert: boolean | null };

/** Gold for who has none left, a few times a day. */
export class ReliefFund extends LobbyDialog<ReliefFacts> {
  static override __path = "dialog/relief/ReliefFund";
  static override __bundle = BundleInfo.PREFABS1;

  #facts: ReliefFacts | null = null;

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_DAILY, () => HallAPI.daily(3));
  }

  netDaily(info: ReliefInfo): void {
    HallInfo.reliefCount = info.relief_count;
    const withAdvert = hasAdverts() && info.relief_double_switch === 1 ? true : null;
    this.show({ ...info, withAdvert });
  }

  override show(facts: ReliefFacts): this {
    this.#facts = facts;
    return super.show(facts);
  }

  onBtnChangeView({ isChecked }: Toggle): void {
    GameSound.playButtonClick();
    this.show({ ...this.#facts!, withAdvert: isChecked });
  }

  onBtnGetAward(): void {
    GameSound.playButtonClick();
    if (HallInfo.reliefCount <= 0 || (LoginInfo.userData?.gold ?? 0) >= HostConfig.pochanGold)
      void showToast("金币充足，不能领取救济");
    else if (this.#facts?.withAdvert)
      watchAdvert(AdvertSlot.RELIEF, NetId.S2C_DAILY, () => HallAPI.daily(2, 1));
    else this.claim(NetId.S2C_DAILY, () => HallAPI.daily(2));
  }
}
