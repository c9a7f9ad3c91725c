import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { TextDialog } from "#client/framework/dialogs/text-dialog";
import { GameSound } from "#client/framework/game-sound";
import { Errand } from "#client/hall/errand";
import { isOffered } from "#client/hall/offered";
import { LoginAPI } from "#client/online/login-api";
import { PropInfo } from "#client/session/prop-info";
import { type Operations, TablePart } from "#client/table/table-part";
import type { OwnProp } from "#protocol/bodies/login";
import { EffectiveMode, NetId, PropNo } from "#protocol/const";
import type { SdhPeek } from "../messages";
import { SDH_Global } from "../rules/sdh-global";
import type { SDHGameTable } from "./sdh-game-table";

const { PROP_MSG_NO_DIAMOND_NOT_ENOUGH, PROP_MSG_NO_EXCHANGEABLE } = SDH_Global;

/** 看牌器: at gold tables a player may look at the bottom while they bid. It is a thing that players own. */
export class BottomPeek extends TablePart<SDHGameTable> {
  override get operations(): Operations {
    return { peek: () => this.#press() };
  }

  /** What the player is being asked. */
  #question = "";

  get #button() {
    return this.table.node.need("peek");
  }

  /** Whether there is something to see now. Questions about it go with it. */
  offer(isOpen: boolean): void {
    this.#button.active = isOpen && (ownViewer() !== null || isOffered("Shop"));
    const box = DialogHelper.find(TextDialog);
    if (!isOpen && this.#question && box?.text.string === this.#question) box.close();
    if (!isOpen) this.#question = "";
  }

  /** The server shows nothing. Too late, it has taken nothing either. */
  refused({ msg_no, product_id = 0, price, prop_num }: SdhPeek): void {
    if (msg_no === PROP_MSG_NO_DIAMOND_NOT_ENOUGH) void showToast("道具不足,请在商城购买道具");
    if (msg_no !== PROP_MSG_NO_EXCHANGEABLE || !this.#button.active) return;
    this.#ask("提 示", `看牌器不足,是否用\n【${price}钻石】购买【${prop_num}看牌器】`, "确定", () =>
      Errand.buy(product_id, () => {
        if (this.table.isValid && this.#button.active) this.#use();
      }),
    );
  }

  /** Whoever has a few decides about each. */
  #press(): void {
    const own = ownViewer();
    if (own?.effective_mode !== EffectiveMode.eCount) this.#use();
    else this.#ask("看牌器", `叫分前可查看底牌\n看牌器:${own.prop_count}个`, "使 用", () => this.#use());
  }

  #ask(title: string, text: string, leftBtnTitle: string, act: () => void): void {
    this.#question = text;
    void showMessage({
      title,
      text,
      leftBtnTitle,
      leftBtnClick: (dialog) => {
        GameSound.playButtonClick();
        dialog.close();
        act();
      },
    });
  }

  #use(): void {
    LoginAPI.sendMsg(NetId.C2S_SDH_USE_PERSPECTIVE);
  }
}

const ownViewer = (): OwnProp | null => PropInfo.getUsePropInfo(PropNo.ePropKPQ);
