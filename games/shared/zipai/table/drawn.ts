import { Drawing } from "#client/framework/drawing";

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
