import type { RichText } from "#engine";
import { GameSound } from "../game-sound";
import { DialogBase } from "./dialog-base";

type Click = (dialog: TextDialog) => void;

export interface TextDialogData {
  title?: string;
  /** May carry colour and size tags; escape what others wrote. */
  text: string;
  /** A button shows only when there is something for it to do. It does not close the dialog by itself. */
  leftBtnClick?: Click;
  rightBtnClick?: Click;
  leftBtnTitle?: string;
  rightBtnTitle?: string;
  /** Before the close button closes the dialog. */
  closeBtnClick?: Click;
  width?: number;
  height?: number;
}

/** A message with up to two buttons. */
export class TextDialog extends DialogBase {
  static override __path = "prefabs/dialog/textdialog/TextDialog";
  static override __bundle = "resources";

  override zOrder = 10;
  text: RichText | null = null;
  #data: TextDialogData = { text: "" };

  override setData(data: TextDialogData): this {
    this.#data = data;
    const frame = this.baseUI;
    const { leftBtnClick: left, rightBtnClick: right } = data;
    this.text!.string = data.text;
    if (data.title) this.title = data.title;
    frame.leftBtnClickCb = () => left?.(this);
    frame.rightBtnClickCb = () => right?.(this);
    frame.showLeftBtn = !!left;
    frame.showRightBtn = !!right;
    if (data.leftBtnTitle) frame.leftBtnTitle.string = data.leftBtnTitle;
    if (data.rightBtnTitle) frame.rightBtnTitle.string = data.rightBtnTitle;
    if (data.width) this.displayWidth = data.width;
    if (data.height) this.displayHeight = data.height;
    frame.showClose = true;
    return this;
  }

  override onClose(): void {
    GameSound.playButtonClick();
    this.#data.closeBtnClick?.(this);
    this.close();
  }
}
