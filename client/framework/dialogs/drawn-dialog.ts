import type { Node, Prefab } from "#engine";
import { redrawn } from "../drawing";
import { KivraDialog } from "./kivra-dialog";

/** A dialog whose content is drawn from data. Its prefab names the function that does. */
export abstract class DrawnDialog<Facts> extends KivraDialog {
  draw!: (facts: Facts) => Prefab;

  protected content: Node | null = null;

  /** Shows these facts, in place of those before. */
  show(facts: Facts): this {
    this.content = redrawn(this.node, this.content, this.draw, facts);
    return this;
  }
}
