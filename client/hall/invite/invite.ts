import { BundleInfo } from "#client/config/bundle-info";
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import { SDK } from "#client/platform/sdk";
import { LoginInfo } from "#client/session/login-info";
import { EditBox } from "#engine";
import { gameCurrencyNo, NetId } from "#protocol/const";
import { getShareData } from "./invitation";

/** Shorter codes have a field of their own. */
const PLAYER_DIGITS = 9;

export interface InviteFacts {
  /** who brought the player; 0 when nobody did */
  host: number;
  /** what a friend brings, and is given */
  award: string;
}

export const inviteAward = (): string =>
  `${LoginInfo.inviteAward}${gameCurrencyNo[LoginInfo.currency_id] ?? ""}`;

/** Tells who has brought the player, and brings others. */
export class Invite extends LobbyDialog<InviteFacts> {
  static override __path = "dialog/invite/Invite";
  static override __bundle = BundleInfo.PREFABS1;

  #host = -1;

  override onLoad(): void {
    super.onLoad();
    LoginInfo.dispatch.on(this, LoginInfo.Event.USER_DATA, () => this.#refresh());
    this.#refresh();
  }

  /** Only another host is news: who writes a code is not disturbed by gold. */
  #refresh(): void {
    const host = LoginInfo.userData?.invite_id ?? 0;
    if (host === this.#host) return;
    this.#host = host;
    this.show({ host, award: inviteAward() });
  }

  confirmInviteData(): void {
    GameSound.playButtonClick();
    const code = this.content!.need("bind/code", EditBox).string;
    if (!code) {
      void showToast("请输入邀请码");
      return;
    }
    void showMessage({
      text: `确认绑定邀请码：${code}`,
      leftBtnClick: (dialog) => {
        GameSound.playButtonClick();
        dialog.close();
        const [player, short] = code.length < PLAYER_DIGITS ? [0, code] : [code, 0];
        this.claim(NetId.S2C_BIND_INVITE, () => HallAPI.bindInviter(player, short));
      },
    });
  }

  inviteFriend(): void {
    GameSound.playButtonClick();
    void SDK.sdkShare(getShareData());
  }
}
