import { Button, Component, Label } from "#engine";
import { Tools } from "../tools";

type Click = (() => void) | null;

/** How far the parts of the frame stand from its edges. */
const RIBBON = -4;
const CLOSE = { x: -15, y: -14 };
const BUTTONS = 66;

/** The standard frame of a dialog: title, up to two buttons below, a close button. They stay at its edges at any size. */
export class DialogBaseUI extends Component {
  closeCb: Click = null;
  leftBtnClickCb: Click = null;
  rightBtnClickCb: Click = null;

  override onBuilt(): void {
    this.node.on("size", () => this.#place());
    this.#place();
  }

  get title(): Label {
    return this.node.need("ribbon/title", Label);
  }
  get leftBtnTitle(): Label {
    return this.node.need("ly/left/title", Label);
  }
  get rightBtnTitle(): Label {
    return this.node.need("ly/right/title", Label);
  }

  set showClose(show: boolean) {
    this.#button("close").node.active = show;
  }
  set showLeftBtn(show: boolean) {
    this.#button("ly/left").node.active = show;
  }
  set showRightBtn(show: boolean) {
    this.#button("ly/right").node.active = show;
  }

  onClose(): void {
    call(this.closeCb);
  }
  onLeftBtnClick(): void {
    call(this.leftBtnClickCb);
  }
  onRightBtnClick(): void {
    call(this.rightBtnClickCb);
  }

  #button(path: string): Button {
    return this.node.need(path, Button);
  }

  #place(): void {
    const { node } = this;
    const { right, top, y: bottom } = node.box;
    node.need("ribbon").y = top + RIBBON;
    node.need("close").setPosition(right + CLOSE.x, top + CLOSE.y);
    node.need("ly").y = bottom + BUTTONS;
  }
}

function call(click: Click): void {
  try {
    click?.();
  } catch (error) {
    Tools.printError(error);
  }
}
