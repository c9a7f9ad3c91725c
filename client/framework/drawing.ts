import { Component, instantiate, type Node, type Prefab } from "#engine";

type Draw<Facts> = (facts: Facts) => Prefab;

/** Puts on a node what a function draws from some facts, in place of what it has drawn before. Null shows nothing. */
export function redrawn<Facts>(
  node: Node,
  before: Node | null,
  draw: Draw<Facts>,
  facts: Facts | null,
): Node | null {
  before?.destroy();
  return facts === null ? null : node.addChild(instantiate(draw(facts)));
}

/** Shows what a function draws from data, anew whenever they change. The scene names the function. */
export class Drawing<Facts> extends Component {
  draw!: Draw<Facts>;

  /** What is shown now. */
  protected content: Node | null = null;

  show(facts: Facts | null): void {
    this.content = redrawn(this.node, this.content, this.draw, facts);
  }
}

/** A drawing that is told the same facts again and again: it changes only with them. */
export class Drawn<Facts> extends Drawing<Facts> {
  #shown = "";
  #facts: Facts | null = null;

  override show(facts: Facts | null): void {
    const text = facts === null ? "" : JSON.stringify(facts);
    if (text === this.#shown) return;
    this.#shown = text;
    this.#facts = facts;
    this.redraw();
  }

  /** The same facts may look different now. */
  redraw(): void {
    super.show(this.#facts);
  }
}
