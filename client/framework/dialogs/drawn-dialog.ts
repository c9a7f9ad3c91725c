import { instantiate, type Node, type Prefab } from "#engine";
import { KivraDialog } from "./kivra-dialog";

/** A dialog whose content is drawn from data. Its prefab names the function that does. */
export abstract class DrawnDialog<Facts> extends KivraDialog {
  draw!: (facts: Facts) => Prefab;

  protected content: Node | null = null;

  override onLoad(): void {
    this.setAnimationInfo(true);
  }

  /** Shows these facts, in place of those before. */
  show(facts: Facts): this {
    this.content?.destroy();
    this.content = this.node.addChild(instantiate(this.draw(facts)));
    return this;
  }
}
