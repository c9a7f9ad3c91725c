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

/** A message with up to two buttons. One that comes while it is open takes its place, and nothing of the last one stays. */
export class TextDialog extends DialogBase {
  static override __path = "prefabs/dialog/textdialog/TextDialog";
  static override __bundle = "resources";

  override zOrder = 10;
  text: RichText | null = null;
  #data: TextDialogData = { text: "" };
  /** How the prefab has it, for what a message leaves open. */
  #standard: { title: string; left: string; right: string; width: number; height: number } | null = null;

  override setData(data: TextDialogData): this {
    this.#data = data;
    const frame = this.baseUI;
    const { leftBtnClick: left, rightBtnClick: right } = data;
    this.#standard ??= {
      title: frame.title.string,
      left: frame.leftBtnTitle.string,
      right: frame.rightBtnTitle.string,
      ...frame.node.size,
    };
    const standard = this.#standard;
    this.text!.string = data.text;
    this.title = data.title || standard.title;
    frame.leftBtnClickCb = () => left?.(this);
    frame.rightBtnClickCb = () => right?.(this);
    frame.showLeftBtn = !!left;
    frame.showRightBtn = !!right;
    frame.leftBtnTitle.string = data.leftBtnTitle || standard.left;
    frame.rightBtnTitle.string = data.rightBtnTitle || standard.right;
    this.displayWidth = data.width || standard.width;
    this.text!.maxWidth = frame.node.width - MARGIN.x;
    // A text that needs more room than the frame has gets it.
    this.displayHeight = Math.max(data.height || standard.height, this.text!.node.height + MARGIN.y);
    frame.showClose = true;
    return this;
  }

  override onClose(): void {
    GameSound.playButtonClick();
    this.#data.closeBtnClick?.(this);
    this.close();
  }
}
