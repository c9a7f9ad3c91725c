/*
 * Looks up a player by the number typed in and passes the result on to GameRecord. `onBtnFind`
 * sends the question; RecordedGames hands the reply to `showFindResult` if this dialog is still
 * there, which fills the card and keeps the player in #found. `onBtnSure` then closes the dialog
 * and has that player's records listed.
 */
import { BundleInfo } from "#client/config/bundle-info";
import { Dialog } from "#client/framework/dialogs/dialog";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { GameSound } from "#client/framework/game-sound";
import { Head } from "#client/framework/head";
import { showTexts } from "#client/framework/show";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import type { EditBox, Node } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { ErrNo, NetId } from "#protocol/const";
import { GameRecord } from "./game-record";

/** Finds a player by number, whose records are then shown. */
export class RecordSearch extends Dialog {
  static override __path = "dialog/record/RecordSearch";
  static override __bundle = BundleInfo.PREFABS1;

  override zOrder = 1;
  input!: EditBox;
  /** The card of the player who was found, and what is seen when there is none. */
  player!: Node;
  tip!: Node;

  #found: { uid: number; name: string } | null = null;

  static open = (): void => {
    GameSound.playButtonClick();
    void openDialog(RecordSearch);
  };

  override close(): void {
    GameSound.playButtonClick();
    super.close();
  }

  onBtnFind(): void {
    GameSound.playButtonClick();
    // Hides the last card, so that it is not taken for the answer to the new search.
    this.player.active = false;
    const uid = this.input.string;
    this.tip.active = !uid;
    if (uid)
      this.node.need("", Question).ask(NetId.S2C_QUERY_USER_INFO, () => HallAPI.QueryUserInfo(Number(uid)));
  }

  showFindResult({ code, info }: BodyOf<typeof NetId.S2C_QUERY_USER_INFO>): void {
    // A reply that is OK but has no info counts as not found.
    const found = code === ErrNo.OK && !!info;
    this.tip.active = !found;
    this.player.active = found;
    if (!found) return;
    this.#found = info;
    showTexts(this.player, { name: info.name, uid: `ID:${info.uid}` });
    this.player.need("head", Head).headUrl = info.head;
  }

  /** Without a search the player sees the own records again. */
  async onBtnSure(): Promise<void> {
    const found = this.#found;
    // While #found is null the player's own number is used, and the name passed on is undefined,
    // which `seletCurRecord` turns into empty text.
    const uid = found?.uid ?? LoginInfo.userData?.uid;
    this.close();
    const records = await DialogHelper.getDialogAsync(GameRecord);
    records?.seletCurRecord(String(uid), found?.name);
  }
}
