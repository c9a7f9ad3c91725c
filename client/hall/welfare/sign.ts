import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { isOffered } from "#client/hall/offered";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { AdvertSlot } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import type { Toggle } from "#engine";
import type { SignInInfo } from "#protocol/bodies/economy";
import { NetId } from "#protocol/const";
import { hasAdverts, watchAdvert } from "./adverts";

/** The player's day, and whether they want to watch an advert for more; null where there is none. */
export type SignInFacts = SignInInfo & { withAdvert: boolean | null };

/** The daily sign-in. What it brings takes its place. */
export class Sign extends LobbyDialog<SignInFacts> {
  static override __path = "dialog/sign/Sign";
  static override __bundle = BundleInfo.PREFABS2;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_SIGN_IN_INFO]: (info: SignInInfo) =>
        this.show({ ...info, withAdvert: hasAdverts() && info.ad_count > 0 ? true : null }),
    };
  }

  #facts: SignInFacts | null = null;

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_SIGN_IN_INFO, HallAPI.signInInfo);
  }

  override show(facts: SignInFacts): this {
    this.#facts = facts;
    return super.show(facts);
  }

  /** Whoever closes it for the first time after coming to the lobby sees where else there is gold. */
  override onBtnClose(): void {
    const isFirst = LoginInfo.m_login;
    LoginInfo.m_login = false;
    if (isFirst && isOffered("freeGold")) popUpQueue.showNext("freeGold");
    super.onBtnClose();
  }

  onBtnChangeView({ isChecked }: Toggle): void {
    GameSound.playButtonClick();
    this.show({ ...this.#facts!, withAdvert: isChecked });
  }

  onBtnSignSel(): void {
    GameSound.playButtonClick();
    if (this.#facts!.withAdvert) watchAdvert(AdvertSlot.SIGN_IN, NetId.S2C_SIGN_IN, () => HallAPI.signIn(1));
    else this.claim(NetId.S2C_SIGN_IN, HallAPI.signIn);
  }
}
