import { Component, instantiate, type Prefab } from "#engine";

/** Shows what its function makes of some facts, anew whenever they have changed; nothing while there are none. */
export class Drawn<Facts> extends Component {
  draw: ((facts: Facts) => Prefab) | null = null;

  #shown = "";

  show(facts: Facts | null): void {
    const text = facts === null ? "" : JSON.stringify(facts);
    if (text === this.#shown) return;
    this.#shown = text;
    this.node.destroyChildren();
    if (facts !== null) this.node.addChild(instantiate(this.draw!(facts)));
  }
}
