import { DialogBaseUI } from "./dialog-base-ui";
import { KivraDialog } from "./kivra-dialog";

/** A dialog in the standard frame. */
export class DialogBase extends KivraDialog {
  /** The frame, which sits on the child "content". */
  get baseUI(): DialogBaseUI {
    return this.node.need("content", DialogBaseUI);
  }

  set title(text: string) {
    this.baseUI.title.string = text;
  }

  set displayWidth(width: number) {
    this.baseUI.node.width = width;
  }

  set displayHeight(height: number) {
    this.baseUI.node.height = height;
  }

  override start(): void {
    super.start();
    this.baseUI.closeCb = () => this.onClose();
  }

  /** The close button. */
  onClose(): void {
    this.close();
  }

  override onBack(): void {
    this.onClose();
  }
}
