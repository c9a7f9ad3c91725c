import { Component, instantiate, type Prefab } from "#engine";

/** Shows what its function makes of some facts, anew whenever they have changed; nothing while there are none. */
export class Drawn<Facts> extends Component {
  draw!: (facts: Facts) => Prefab;

  #shown = "";
  #facts: Facts | null = null;

  show(facts: Facts | null): void {
    const text = facts === null ? "" : JSON.stringify(facts);
    if (text === this.#shown) return;
    this.#shown = text;
    this.#facts = facts;
    this.redraw();
  }

  /** The same facts may look different now. */
  redraw(): void {
    this.node.destroyChildren();
    if (this.#facts !== null) this.node.addChild(instantiate(this.draw(this.#facts)));
  }
}
