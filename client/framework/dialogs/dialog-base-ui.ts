import { Button, Component, Label, type Node } from "#engine";
import { Tools } from "../tools";

type Click = (() => void) | null;

/** The standard frame of a dialog: title, up to two buttons below, a close button. */
export class DialogBaseUI extends Component {
  closeCb: Click = null;
  leftBtnClickCb: Click = null;
  rightBtnClickCb: Click = null;

  get title(): Label {
    return this.node.need("title", Label);
  }
  get leftBtn(): Button {
    return this.node.need("ly/left", Button);
  }
  get leftBtnTitle(): Label {
    return this.node.need("ly/left/title", Label);
  }
  get rightBtn(): Button {
    return this.node.need("ly/right", Button);
  }
  get rightBtnTitle(): Label {
    return this.node.need("ly/right/title", Label);
  }
  get closeBtn(): Button {
    return this.node.need("close", Button);
  }
  get background(): Node {
    return this.node.need("bg");
  }

  set showClose(show: boolean) {
    this.closeBtn.node.active = show;
  }
  set showLeftBtn(show: boolean) {
    this.leftBtn.node.active = show;
  }
  set showRightBtn(show: boolean) {
    this.rightBtn.node.active = show;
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
}

function call(click: Click): void {
  try {
    click?.();
  } catch (error) {
    Tools.printError(error);
  }
}
