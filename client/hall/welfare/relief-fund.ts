import { BundleInfo } from "#client/config/bundle-info";
import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { HallInfo } from "#client/hall/hall-info";
import { shareWithGroup } from "#client/hall/invite/group-link";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import { AdvertSlot, platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import type { Toggle } from "#engine";
import type { ReliefInfo } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";
import { hasAdverts, watchAdvert } from "./adverts";

/** What there is, and what the player can do for more; null where that is nothing. */
export type ReliefFacts = ReliefInfo & { by: "advert" | "share" | null; isDoubled: boolean };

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
    const canShare = !!platform().groupOf;
    const by = info.relief_double_switch === 1 ? hasAdverts() && "advert" : canShare && "share";
    // Without a host that tells groups apart, nobody gets anything for them.
    const relief_share_ticket = canShare ? info.relief_share_ticket : 0;
    this.show({ ...info, relief_share_ticket, by: by || null, isDoubled: !!by });
  }

  override show(facts: ReliefFacts): this {
    this.#facts = facts;
    return super.show(facts);
  }

  onBtnChangeView({ isChecked }: Toggle): void {
    GameSound.playButtonClick();
    this.show({ ...this.#facts!, isDoubled: isChecked });
  }

  onBtnGetAward(): void {
    GameSound.playButtonClick();
    const { by, isDoubled } = this.#facts!;
    if (HallInfo.reliefCount <= 0 || !isPoor()) tellRich();
    else if (!isDoubled) this.claim(NetId.S2C_DAILY, () => HallAPI.daily(2));
    else if (by === "share") void shareWithGroup("relief");
    else watchAdvert(AdvertSlot.RELIEF, NetId.S2C_DAILY, () => HallAPI.daily(2, 1));
  }

  /** Once more, when there is none left today. */
  onBtnToShare(): void {
    GameSound.playButtonClick();
    if (isPoor()) void shareWithGroup("relief");
    else tellRich();
  }
}

/** Whoever has enough gets no relief. */
export const isPoor = (): boolean => (LoginInfo.userData?.gold ?? 0) < HostConfig.pochanGold;
const tellRich = (): void => void showToast("金币充足，不能领取救济");
