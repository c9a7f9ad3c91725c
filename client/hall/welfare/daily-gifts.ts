import { GameSwitchConfig } from "#client/config/game-switch-config";
import { GameSound } from "#client/framework/game-sound";
import { desktopAward } from "#client/hall/guides/enter-game-guide";
import type { HallDialogName } from "#client/hall/hall-dialogs";
import { inviteAward } from "#client/hall/invite/invite";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { isOffered } from "#client/hall/offered";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { LoginInfo } from "#client/session/login-info";
import type { BodyOf } from "#protocol/bodies";
import { GameSwitchID, NetId } from "#protocol/const";
import { watchForGold } from "./advertisement";

/** Where there is something to get without paying, and what the server calls it. */
export const GIFTS = [
  { key: "ad_give", dialog: "Advertisement", title: "看广告领金币", text: "看完一段视频，金币马上到账" },
  { key: "sign_in", dialog: "Sign", title: "签到有礼", text: "每天签一次，第七天礼更重" },
  { key: "relief", dialog: "ReliefFund", title: "领取救济", text: "金币不够时来领，接着玩" },
  { key: "invite", dialog: "Invite", title: "邀请好友", text: "好友来了，您也有礼" },
  { key: "group", dialog: "ShareQun", title: "群分享", text: "分享到群，点开链接就有金币" },
  { key: "desktop", dialog: "EnterGameGuide", title: "添加到桌面", text: "从桌面打开游戏，送您金币" },
] as const satisfies readonly { key: string; dialog: HallDialogName; title: string; text: string }[];

export type DailyGift = (typeof GIFTS)[number] & {
  isOpen: boolean;
  /** the gold that it brings; 0 when it's something else */
  gold: number;
  /** the same, or whatever else it brings, in words; empty when that is not known */
  award: string;
};

/** The server's word for a player whose game is on the desktop already. */
const ON_DESKTOP = 4;

const isShown = ({ key, dialog }: (typeof GIFTS)[number]): boolean =>
  isOffered(dialog) &&
  (key !== "desktop" ||
    !(
      GameSwitchConfig.isGameSwitchByID(GameSwitchID.eEnterGameGuideNew) ||
      LoginInfo.notifyGameFlag?.flags.includes(ON_DESKTOP)
    ));

/** Base of the dialogs that tell what there is to get today, and lead there. */
export abstract class DailyGifts extends LobbyDialog<readonly DailyGift[]> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_GET_POPUP_STATUS]: (message) => this.netGetPopUpIcons(message),
      [NetId.S2C_SIGN_IN_INFO]: ({ id, cnf }) => {
        this.#signIn = cnf[id - 1]?.title ?? "";
      },
      // One of today's adverts is gone.
      [NetId.S2C_ADD_GOLD_REQUEST]: () => HallAPI.getPopupStatus(),
    };
  }

  protected abstract readonly gifts: readonly DailyGift["key"][];

  /** What today's sign-in brings. */
  #signIn = "";

  override onLoad(): void {
    super.onLoad();
    this.ask(NetId.S2C_GET_POPUP_STATUS, () => {
      HallAPI.signInInfo();
      HallAPI.getPopupStatus();
    });
  }

  netGetPopUpIcons({ icons = [] }: BodyOf<typeof NetId.S2C_GET_POPUP_STATUS>): void {
    this.show(
      GIFTS.filter((gift) => this.gifts.includes(gift.key) && isShown(gift)).map((gift) => {
        const open = icons.find(({ key }) => key === gift.key);
        // Friends can be invited any day, and what is not offered is not here.
        const isOpen = !!open || gift.key === "invite" || gift.key === "desktop";
        const gold = open?.award_num ?? 0;
        return { ...gift, isOpen, gold, award: gold ? `${gold}金币` : this.#awardOf(gift.key) };
      }),
    );
  }

  #awardOf(gift: DailyGift["key"]): string {
    if (gift === "sign_in") return this.#signIn;
    if (gift === "invite") return inviteAward();
    return gift === "desktop" ? desktopAward() : "";
  }

  /** An advert is watched at once; the dialog of another gift takes the place of this one, before any other comes. */
  onBtnGo(_: unknown, dialog: string): void {
    GameSound.playButtonClick();
    if (dialog === "Advertisement") watchForGold();
    else {
      popUpQueue.showNext(dialog as HallDialogName);
      this.close();
    }
  }
}
