import { director } from "../core/director";
import type { Node } from "../core/node";
import { allInsets, type Insets } from "../pictures/picture";
import { Widget } from "./widget";

/** Left or top, middle, right or bottom. */
export type Alignment = "start" | "center" | "end";

const SHARE = { start: 0, center: 0.5, end: 1 } as const;

/** A layout inside another changes its size and so the other: this many steps deep they settle within one frame. */
const DEEPEST = 8;

/** A child and the room that it takes along and across its line. */
interface Item {
  node: Node;
  length: number;
  breadth: number;
}

/**
 * Puts the visible children of its node in a row, a column or a grid, in their order. When one is added, removed,
 * shown, hidden or resized, the others make room before the next frame is drawn; `layOut` does it at once.
 */
export class Layout extends Widget {
  /** `grid`: lines from left to right, one below the other. */
  type: "row" | "column" | "grid" = "row";
  /** Between children; a negative one lets them overlap. */
  spacing = 0;
  /** Between the lines of a grid. */
  lineSpacing = 0;
  /** Room that stays free at the edges. */
  padding: number | Partial<Insets> = 0;
  /** Where the children stand when there is more room than they need; `spread` shares it out among them. */
  align: Alignment | "spread" = "start";
  /** Where they stand across the row or column; `free` leaves that to each child. In a grid, the place in the line. */
  across: Alignment | "free" = "free";
  /** Children in a line of the grid; 0 puts as many as the width allows. */
  columns = 0;
  /** `content`: the node becomes as long as its children need, a grid as high. */
  fit: "content" | "none" = "none";
  /** The child of a row or column that fills the room which the others leave, from side to side. */
  grow: Node | null = null;
  /** Whether a child that is scaled takes as much room as it shows. */
  countScale = false;
  /** Children that keep a place of their own, such as a mark in a corner. */
  besides: readonly Node[] = [];

  #stirs = new Memory();
  #causes = new Memory();

  override onEnable(): void {
    enabled.push(this);
    director.settling.add(settle);
  }

  override onDisable(): void {
    enabled = enabled.filter((layout) => layout !== this);
  }

  /** Places the children now, for code that goes on with their positions. */
  layOut(): void {
    const { node, type, align, lineSpacing } = this;
    const [column, grid] = [type === "column", type === "grid"];
    const { left, right, top, bottom } = allInsets(this.padding);
    // All lines run along one side of the box and lie one after another across it.
    const [before, after, above, below] = column ? [top, bottom, left, right] : [left, right, top, bottom];
    const items = this.#items(column);
    const own = column ? [node.height, node.width] : [node.width, node.height];
    if (this.grow) this.#grow(items, own[0]! - before - after, own[1]! - above - below);
    const lines = grid ? this.#lines(items, node.width - before - after) : [items];
    const lengths = lines.map((line) => sum(line.map((item) => item.length)) + gaps(line, this.spacing));
    const breadths = grid
      ? lines.map((line) => Math.max(...line.map((item) => item.breadth)))
      : [(column ? node.width : node.height) - above - below];
    if (this.fit === "content") {
      const length = Math.max(0, ...lengths) + before + after;
      if (column) node.height = length;
      else node.width = !grid || this.columns > 0 ? length : node.width;
      if (grid) node.height = sum(breadths) + gaps(breadths, lineSpacing) + above + below;
    }
    const room = (column ? node.height : node.width) - before - after;
    let side = above;
    for (const [i, line] of lines.entries()) {
      const free = room - lengths[i]!;
      const more = align === "spread" ? free / line.length : 0;
      let at = before + (align === "spread" ? more / 2 : free * SHARE[align]);
      for (const item of line) {
        const share = this.across === "free" ? SHARE.center : SHARE[this.across];
        this.#place(item, at, side + (breadths[i]! - item.breadth) * share);
        at += item.length + this.spacing + more;
      }
      side += breadths[i]! + lineSpacing;
    }
    this.#differs();
  }

  /** Lays out when something has changed since the last time. */
  settle(): boolean {
    if (!this.#isStirred() || !this.#differs()) return false;
    this.layOut();
    return true;
  }

  get #placed(): Node[] {
    return this.node.children.filter((child) => isShown(child) && !this.besides.includes(child));
  }

  #items(column: boolean): Item[] {
    return this.#placed.map((node) => {
      const [scaleX, scaleY] = this.countScale ? [Math.abs(node.scaleX), Math.abs(node.scaleY)] : [1, 1];
      const [width, height] = [node.width * scaleX, node.height * scaleY];
      return column ? { node, length: height, breadth: width } : { node, length: width, breadth: height };
    });
  }

  #grow(items: readonly Item[], room: number, breadth: number): void {
    const item = items.find(({ node }) => node === this.grow);
    if (!item) return;
    const others = sum(items.map(({ length }) => length)) - item.length + gaps(items, this.spacing);
    [item.length, item.breadth] = [Math.max(0, room - others), breadth];
    if (this.type === "column") item.node.setSize(breadth, item.length);
    else item.node.setSize(item.length, breadth);
  }

  #lines(items: readonly Item[], room: number): Item[][] {
    const lines: Item[][] = [];
    let length = 0;
    for (const item of items) {
      const line = lines.at(-1);
      length += this.spacing + item.length;
      const isFull = this.columns > 0 ? line?.length === this.columns : length > room;
      if (line && !isFull) line.push(item);
      else {
        lines.push([item]);
        length = item.length;
      }
    }
    return lines;
  }

  /** Puts a child `at` units from the beginning of its line, `side` units from the edge along which the line runs. */
  #place({ node, length, breadth }: Item, at: number, side: number): void {
    const { x, top } = this.node.box;
    const anchorX = node.scaleX < 0 ? 1 - node.anchorX : node.anchorX;
    const anchorY = node.scaleY < 0 ? 1 - node.anchorY : node.anchorY;
    const keeps = this.across === "free" && this.type !== "grid";
    if (this.type === "column") {
      node.setPosition(keeps ? node.x : x + side + anchorX * breadth, top - at - (1 - anchorY) * length);
    } else {
      node.setPosition(x + at + anchorX * length, keeps ? node.y : top - side - (1 - anchorY) * breadth);
    }
  }

  /** Whether the layout, its node or a child was touched at all since the last call: cheap enough for every frame. */
  #isStirred(): boolean {
    const { node } = this;
    const memory = this.#stirs;
    for (const field of FIELDS) memory.see(this[field]);
    memory.see(node.revision);
    memory.see(node.children);
    for (const child of node.children) memory.see(isShown(child) && child.revision);
    return memory.hasChanged();
  }

  /** Whether anything that decides on the places is not as it was at the last call. */
  #differs(): boolean {
    const { node } = this;
    const memory = this.#causes;
    for (const field of FIELDS) memory.see(this[field]);
    for (const child of [node, ...this.#placed]) {
      memory.see(child);
      memory.see(child.width);
      memory.see(child.height);
      memory.see(child.anchorX);
      memory.see(child.anchorY);
      memory.see(this.countScale && child !== node && child.scaleX);
      memory.see(this.countScale && child !== node && child.scaleY);
    }
    return memory.hasChanged();
  }
}

const FIELDS = [
  "type",
  "spacing",
  "lineSpacing",
  "padding",
  "align",
  "across",
  "columns",
  "fit",
  "grow",
  "countScale",
  "besides",
] as const satisfies readonly (keyof Layout)[];

/** Compares a row of values with the row that it saw before. */
class Memory {
  #values: unknown[] = [];
  #count = 0;
  #changed = false;

  see(value: unknown): void {
    if (this.#values[this.#count] !== value) {
      this.#values[this.#count] = value;
      this.#changed = true;
    }
    this.#count += 1;
  }

  /** Ends the row. */
  hasChanged(): boolean {
    const changed = this.#changed || this.#count !== this.#values.length;
    this.#values.length = this.#count;
    this.#count = 0;
    this.#changed = false;
    return changed;
  }
}

const isShown = (node: Node): boolean => node.active && node.isValid;
const sum = (numbers: readonly number[]): number => numbers.reduce((total, number) => total + number, 0);
const gaps = (list: readonly unknown[], gap: number): number => gap * Math.max(0, list.length - 1);

let enabled: Layout[] = [];

/** Inner layouts woke after those around them: from the last to the first, most settle in one round. */
function settle(): void {
  for (let round = 0; round < DEEPEST; round++) {
    let differs = false;
    for (let i = enabled.length - 1; i >= 0; i--) if (enabled[i]!.settle()) differs = true;
    if (!differs) return;
  }
}
