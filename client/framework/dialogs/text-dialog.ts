import type { RichText } from "#engine";
import { GameSound } from "../game-sound";
import { DialogBase } from "./dialog-base";

/** What the frame needs around the text, both sides together. */
const MARGIN = { x: 120, y: 230 };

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
    this.text!.maxWidth = frame.node.width - MARGIN.x;
    // A text that needs more room than the frame has gets it.
    this.displayHeight = Math.max(data.height || frame.node.height, this.text!.node.height + MARGIN.y);
    frame.showClose = true;
    return this;
  }

  override onClose(): void {
    GameSound.playButtonClick();
    this.#data.closeBtnClick?.(this);
    this.close();
  }
}
