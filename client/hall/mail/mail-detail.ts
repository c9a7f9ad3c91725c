/*
 * Draws the mail that its opener hands to show, and asks for nothing on opening. Its buttons send
 * claims for that mail, and the answers redraw or close it. It also hears the lists that MailMain
 * asks for, and catches up from them.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { type Mail, MailState } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";

/** One mail, and what is in it. The list behind it tells how taking and deleting have gone. */
export class MailDetail extends LobbyDialog<Mail> {
  static override __path = "dialog/mail/MailDetail";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_DRAW_MAIL]: ({ code }) => {
        // Shows a copy with the new status, so the mail object shared with the list is not
        // changed.
        if (code === ErrNo.OK && this.#mail) this.show({ ...this.#mail, status: MailState.ST_DRAWED });
      },
      [NetId.S2C_DEL_MAIL]: ({ code }) => {
        if (code === ErrNo.OK) this.close();
      },
      /** The answer to an earlier wish may have been lost. */
      [NetId.S2C_GET_MAIL_LIST]: ({ data = [] }) => {
        if (!this.#mail) return;
        const mail = data.find(({ id }) => id === this.#mail!.id);
        // A mail missing from the list is gone, so the dialog closes. A change from unread to read
        // causes no new drawing.
        if (!mail) this.close();
        else if (mail.status === MailState.ST_DRAWED) this.show(mail);
      },
    };
  }

  #mail: Mail | null = null;

  /**
   * Remembers the mail first, as the buttons and handlers work from #mail.
   */
  override show(mail: Mail): this {
    this.#mail = mail;
    return super.show(mail);
  }

  onBtnGet(): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_DRAW_MAIL, () => HallAPI.drawMail(this.#mail!.id));
  }

  onBtnDelete(): void {
    GameSound.playButtonClick();
    this.claim(NetId.S2C_DEL_MAIL, () => HallAPI.delMail([this.#mail!.id]));
  }
}
