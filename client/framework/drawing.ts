import { Component, instantiate, type Node, type Prefab } from "#engine";

/** Shows what a function draws from data, anew whenever they change. The scene names the function. */
export class Drawing<Facts> extends Component {
  draw!: (facts: Facts) => Prefab;

  /** What is shown now. */
  protected content: Node | null = null;

  /** Null shows nothing. */
  show(facts: Facts | null): void {
    this.content?.destroy();
    this.content = facts && this.node.addChild(instantiate(this.draw(facts)));
  }
}
