import { instantiate, type Node, type Prefab, type Size, WHITE } from "#engine";
import { HandPoker } from "./hand-poker";

/** The cards of a row: copies of one prefab, which are kept when they leave and come back with another face. */
export class CardStock {
  /** Of one card. */
  readonly size: Size;
  #spare: HandPoker[];

  constructor(
    private readonly row: Node,
    private readonly template: Prefab,
  ) {
    const sample = this.#make();
    sample.node.active = false;
    this.size = sample.node.size;
    this.#spare = [sample];
  }

  take(code: number): HandPoker {
    const card = this.#spare.pop() ?? this.#make();
    card.data = code;
    card.node.active = true;
    return card;
  }

  putBack(card: HandPoker): void {
    card.stop();
    card.node.color = WHITE;
    card.node.active = false;
    this.#spare.push(card);
  }

  #make(): HandPoker {
    return this.row.addChild(instantiate(this.template)).need("", HandPoker);
  }
}
