import {
  Arrival,
  type Color,
  clamp,
  type Label,
  type Picture,
  type RichText,
  type ScrollView,
  Sprite,
} from "#engine";
import { GameSound } from "../game-sound";
import { DialogBase } from "./dialog-base";

/** What the frame needs beside the text, both sides together, above it and below it. */
const BESIDE = 120;
const ABOVE = 84;
const BELOW = { buttons: 130, nothing: 56 };
/** Wide enough for two buttons between the fretwork of the lower corners. */
const NARROWEST = 560;
/** The lowest text, and the highest that leaves the buttons on every screen. */
const TEXT = { least: 70, most: 400 };

type Click = (dialog: TextDialog) => void;

interface ButtonLook {
  picture: Picture;
  outline: Color;
}

export interface TextDialogData {
  title?: string;
  /** May carry colour and size tags; escape what others wrote. */
  text: string;
  /** A button shows only when there is something for it to do. It does not close the dialog by itself. */
  leftBtnClick?: Click;
  rightBtnClick?: Click;
  leftBtnTitle?: string;
  rightBtnTitle?: string;
  /** What can't be taken back is red. The bright button is the other one. */
  destroys?: "left" | "right";
  /** Before the close button closes the dialog. */
  closeBtnClick?: Click;
  /** The frame is as large as the text needs, and no wider than this. */
  width?: number;
}

/** A message with up to two buttons. One that comes while it is open takes its place, and nothing of the last one stays. */
export class TextDialog extends DialogBase {
  static override __path = "prefabs/dialog/textdialog/TextDialog";
  static override __bundle = "resources";

  override zOrder = 10;
  text!: RichText;
  looks!: Record<"bright" | "quiet" | "grave", ButtonLook>;
  /** Holds the text, of which there may be more than a screen has room for. */
  view!: ScrollView;
  #data: TextDialogData = { text: "" };
  /** How the prefab has it, for what a message leaves open. */
  #standard: { title: string; left: string; right: string; width: number } | null = null;

  override setData(data: TextDialogData): this {
    this.#data = data;
    Arrival.of(this.node);
    const frame = this.baseUI;
    const { leftBtnClick: left, rightBtnClick: right } = data;
    this.#standard ??= {
      title: frame.title.string,
      left: frame.leftBtnTitle.string,
      right: frame.rightBtnTitle.string,
      width: frame.node.width,
    };
    const standard = this.#standard;
    this.text.string = data.text;
    this.title = data.title || standard.title;
    frame.leftBtnClickCb = () => left?.(this);
    frame.rightBtnClickCb = () => right?.(this);
    frame.showLeftBtn = !!left;
    frame.showRightBtn = !!right;
    frame.leftBtnTitle.string = data.leftBtnTitle || standard.left;
    frame.rightBtnTitle.string = data.rightBtnTitle || standard.right;
    const { bright, quiet, grave } = this.looks;
    const { destroys } = data;
    this.#paint(frame.leftBtnTitle, destroys === "left" ? grave : bright);
    this.#paint(frame.rightBtnTitle, destroys === "right" ? grave : destroys ? bright : quiet);
    this.#fit(data.width || standard.width, left || right ? BELOW.buttons : BELOW.nothing);
    frame.showClose = true;
    return this;
  }

  #paint(title: Label, { picture, outline }: ButtonLook): void {
    title.outline = outline;
    title.node.parent!.need("", Sprite).picture = picture;
  }

  #fit(widest: number, below: number): void {
    const [text, view] = [this.text, this.view];
    text.maxWidth = widest - BESIDE;
    const { width, height } = text.node;
    const room = clamp(height, TEXT.least, TEXT.most);
    this.displayWidth = clamp(width + BESIDE, NARROWEST, widest);
    this.displayHeight = ABOVE + room + below;
    view.node.setSize(width, Math.min(height, room));
    view.node.y = (below - ABOVE) / 2;
    view.scrollTo("top");
  }

  override onClose(): void {
    GameSound.playButtonClick();
    this.#data.closeBtnClick?.(this);
    this.close();
  }
}
