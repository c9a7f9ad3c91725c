/*
 * Keeps the list of mails, sorted, and draws it whenever the server sends one. Opening the dialog
 * asks for the list, and so does each answer about reading, taking or deleting, even when
 * MailDetail sent the wish. A press on a mail looks it up in the kept list, reports it as read if
 * it is new, and opens MailDetail on it.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { LobbyDialog } from "#client/hall/lobby-dialog";
import { popUpQueue } from "#client/hall/pop-ups/pop-up-queue";
import { HallAPI } from "#client/online/hall-api";
import type { Handlers } from "#client/online/handlers";
import { LoginInfo } from "#client/session/login-info";
import type { BodyOf } from "#protocol/bodies";
import { type Mail, MailState } from "#protocol/bodies/economy";
import { ErrNo, NetId } from "#protocol/const";
import { MailDetail } from "./mail-detail";

const isNew = ({ status }: Mail): boolean => status === MailState.ST_UNREAD;
/** Something in it waits to be taken. */
export const isFull = ({ status, award_info }: Mail): boolean =>
  status !== MailState.ST_DRAWED && award_info.length > 0;

/** What is new or still full stays. */
export const canGo = (mail: Mail): boolean => !isNew(mail) && !isFull(mail);

/** The player's mail. The server keeps it: after every wish, granted or not, the list is asked for again. */
export class MailMain extends LobbyDialog<readonly Mail[]> {
  static override __path = "dialog/mail/MailMain";
  static override __bundle = BundleInfo.PREFABS1;

  override get handlers(): Handlers {
    return {
      [NetId.S2C_GET_MAIL_LIST]: (message) => this.netMailList(message),
      [NetId.S2C_READ_MAIL]: () => this.askForList(),
      [NetId.S2C_DRAW_MAIL]: (message) => this.netDrawMail(message),
      [NetId.S2C_DEL_MAIL]: ({ msg }) => {
        if (msg) void showToast(msg);
        this.askForList();
      },
    };
  }

  #mails: readonly Mail[] = [];

  override onLoad(): void {
    super.onLoad();
    this.askForList();
  }

  askForList(): void {
    this.ask(NetId.S2C_GET_MAIL_LIST, HallAPI.getMailList);
  }

  /** What is new comes first. */
  netMailList({ data = [] }: BodyOf<typeof NetId.S2C_GET_MAIL_LIST>): void {
    // Unread mails go before the others, and within each group the later create_time goes first:
    // an unread mail of 100 stands before a read one of 200.
    this.#mails = [...data].sort(
      (a, b) => Number(isNew(b)) - Number(isNew(a)) || b.create_time - a.create_time,
    );
    // Untaken awards don't keep the dot, only unread mails do. An empty list leaves it as it is.
    if (data.length && !data.some(isNew)) LoginInfo.redDotValue("mail", 0);
    this.show(this.#mails);
  }

  async netDrawMail({ code, msg, award_infos = [] }: BodyOf<typeof NetId.S2C_DRAW_MAIL>): Promise<void> {
    if (msg) void showToast(msg);
    // Asked for before the award is awaited, so the new list does not wait for the pop-up.
    this.askForList();
    if (code === ErrNo.OK) await popUpQueue.showAward(award_infos.flat());
  }

  onBtnCheck(_: unknown, id: string): void {
    GameSound.playButtonClick();
    // The button gives the id as text, so both sides are compared as text. The id must be in
    // #mails, which holds what was last drawn.
    const mail = this.#mails.find((one) => String(one.id) === id)!;
    if (isNew(mail)) HallAPI.readMail(mail.id);
    // The dialog gets the mail as it was at the press, so its status may still be unread.
    void openDialog(MailDetail).then((dialog) => dialog?.show(mail));
  }

  onBtnGetAll(): void {
    GameSound.playButtonClick();
    // No id is passed here, whereas MailDetail names its one mail. With nothing to take, no
    // request goes out.
    if (this.#mails.some(isFull)) this.claim(NetId.S2C_DRAW_MAIL, () => HallAPI.drawMail());
    else void showToast("没有可领取的奖励");
  }

  onBtnDelete(): void {
    GameSound.playButtonClick();
    // Unread mails and those with something untaken are left out. If none remains, the toast
    // depends on whether there are mails at all.
    const done = this.#mails.filter(canGo).map(({ id }) => id);
    if (done.length) this.claim(NetId.S2C_DEL_MAIL, () => HallAPI.delMail(done));
    else void showToast(this.#mails.length ? "邮件中有奖励未领取,请领取后再删除" : "没有邮件");
  }
}
