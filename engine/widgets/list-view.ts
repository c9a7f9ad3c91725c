import type { Size } from "../core/geometry";
import { guarded } from "../core/log";
import { Node } from "../core/node";
import { instantiate, type Prefab } from "../prefab/instantiate";
import { ScrollView } from "./scroll-view";

/**
 * A scroll view over rows that are all made alike. However many there are, nodes exist only for those that can be
 * seen: a row that leaves at one end comes back at the other and is filled anew.
 *
 * The content node belongs to the list; without one, the list makes its own.
 */
export class ListView extends ScrollView {
  /** What each row is a copy of. A node is hidden, its copies are shown. */
  template: Node | Prefab | null = null;
  /** Units between rows. */
  spacing = 0;
  /** Units before the first row, and behind the last one. */
  padding = 0;
  /** Rows side by side, for a grid. */
  columns = 1;
  /** The height of each row (in a horizontal list, the width), where they differ. */
  lengthOf: ((index: number) => number) | null = null;

  #fill: ((row: Node, index: number) => void) | null = null;
  #count = 0;
  /** Where each line of rows begins; the last one is the end of the list. */
  #starts: number[] = [0];
  /** The rows that are shown, by index, and those that wait for work. */
  #rows = new Map<number, Node>();
  #spare: Node[] = [];
  /** What the present rows were made from, and their size. */
  #madeFrom: Node | Prefab | null = null;
  #rowSize: Size = { width: 0, height: 0 };
  #first = 0;
  #last = 0;
  #refreshing = false;

  /** Shows in `row` what belongs at `index`. It gets rows that showed something else before. */
  get fill(): ((row: Node, index: number) => void) | null {
    return this.#fill;
  }
  set fill(fill: ((row: Node, index: number) => void) | null) {
    this.#fill = fill;
    this.refresh();
  }

  /** How many rows the list has. */
  get count(): number {
    return this.#count;
  }
  set count(count: number) {
    this.#count = count;
    this.refresh();
  }

  override clonedFields(): readonly string[] {
    return [...super.clonedFields(), "fill", "count"];
  }

  override onBuilt(): void {
    // In a copy of a list, the rows of the old one are nobody's.
    for (const child of this.content?.children ?? []) if (child !== this.template) child.destroy();
    super.onBuilt();
    this.refresh();
  }

  /** Shows the data as it is now: counts, measures and fills the rows again. */
  refresh(): void {
    const { template, fill } = this;
    if (this.life.building || !template) return;
    if (template instanceof Node) template.active = false;
    if (!fill) return;
    this.#refreshing = true;
    this.content ??= this.node.addChild(new Node("content"));
    if (template !== this.#madeFrom) this.#makeAnew(template);
    this.#measure();
    this.#refreshing = false;
    this.#show(true);
  }

  /** Brings a row to the start of what is seen, as far as the end of the list allows. */
  scrollToRow(index: number, seconds = 0): void {
    const start = this.#starts[Math.floor(index / this.columns)] ?? this.#starts.at(-1)!;
    const place = start - this.padding;
    this.scrollTo(this.#isHorizontal ? { x: place } : { y: place }, seconds);
  }

  protected override moved(): void {
    if (this.#refreshing || !this.#madeFrom) return;
    const { content, viewport } = this;
    const breadth = this.#isHorizontal ? "height" : "width";
    if (content![breadth] === viewport[breadth]) this.#show(false);
    else this.refresh();
  }

  get #isHorizontal(): boolean {
    return this.direction === "horizontal";
  }

  #makeAnew(template: Node | Prefab): void {
    for (const row of [...this.#rows.values(), ...this.#spare]) row.destroy();
    this.#rows.clear();
    this.#madeFrom = template;
    const sample = instantiate(template);
    this.#rowSize = sample.size;
    this.#spare = [this.content!.addChild(sample)];
  }

  /** Finds out where each row belongs, and how long the list is. */
  #measure(): void {
    const { columns, spacing, padding, lengthOf, content, viewport } = this;
    const length = this.#isHorizontal ? this.#rowSize.width : this.#rowSize.height;
    this.#starts = [padding];
    for (let index = 0; index < this.#count; index += columns) {
      this.#starts.push(this.#starts.at(-1)! + (lengthOf?.(index) ?? length) + spacing);
    }
    const total = Math.max(0, this.#starts.at(-1)! - spacing + padding);
    if (this.#isHorizontal) content!.setSize(total, viewport.height);
    else content!.setSize(viewport.width, total);
  }

  /** Gives the rows that can be seen a node, and fills those that are new; with `all`, each of them. */
  #show(all: boolean): void {
    const { offset, viewport } = this;
    const [from, length] = this.#isHorizontal ? [offset.x, viewport.width] : [offset.y, viewport.height];
    const first = Math.max(0, this.#lineAt(from)) * this.columns;
    const last = Math.min(this.#count, (this.#lineAt(from + length) + 1) * this.columns);
    if (!all && first === this.#first && last === this.#last) return;
    this.#first = first;
    this.#last = last;
    for (const [index, row] of this.#rows) {
      if (index >= first && index < last) continue;
      this.#rows.delete(index);
      this.#spare.push(row);
    }
    for (let index = first; index < last; index++) {
      const known = this.#rows.get(index);
      if (known && !all) continue;
      const row = known ?? this.#spare.pop() ?? this.content!.addChild(instantiate(this.#madeFrom!));
      this.#rows.set(index, row);
      this.#place(row, index);
      row.active = true;
      guarded(`Row ${index} of "${this.node.path}" can't be filled`, () => this.#fill!(row, index));
    }
    for (const row of this.#spare) row.active = false;
  }

  /** The line of rows that lies `distance` from the start; -1 before the first one. */
  #lineAt(distance: number): number {
    let [low, high] = [0, this.#starts.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (this.#starts[middle]! <= distance) low = middle + 1;
      else high = middle;
    }
    return low - 1;
  }

  #place(row: Node, index: number): void {
    const { columns, lengthOf } = this;
    const { x: left, top, width, height } = this.content!.box;
    const start = this.#starts[Math.floor(index / columns)]!;
    const middle = ((index % columns) + 0.5) / columns;
    if (this.#isHorizontal) {
      if (lengthOf) row.width = lengthOf(index);
      row.setPosition(
        left + start + row.anchorX * row.width,
        top - middle * height + (row.anchorY - 0.5) * row.height,
      );
    } else {
      if (lengthOf) row.height = lengthOf(index);
      row.setPosition(
        left + middle * width + (row.anchorX - 0.5) * row.width,
        top - start - (1 - row.anchorY) * row.height,
      );
    }
  }
}
