import { ListView, Node, type Size } from "#engine";

/** Answers what a {@link TableView} asks, usually the dialog that it lies in. */
export interface TableViewDelegate {
  /** Of every cell. */
  cellSize(): Size;
  /** How many there are. */
  dataCount(): number;
  /** Takes the cell from `getCell`, shows in it what belongs at `index`, and gives it back. */
  cellAtIndexPath(list: TableView, index: number): Node;
}

/**
 * A list that asks somebody else for its cells. They begin empty and come back with what was put into them, for
 * another index. Lists whose rows stand in the prefab need only `showRows`.
 */
export class TableView extends ListView {
  delegate: TableViewDelegate | null = null;

  #cell: Node | null = null;

  /** Asks for everything again. */
  reloadData(): void {
    const { delegate } = this;
    if (!delegate) return;
    this.count = 0;
    this.template = Object.assign(new Node("cell"), delegate.cellSize());
    this.fill = (cell, index) => {
      this.#cell = cell;
      delegate.cellAtIndexPath(this, index);
    };
    this.count = delegate.dataCount();
  }

  /** The cell that is asked for now. */
  getCell(_index: number): Node {
    if (!this.#cell) throw new Error("Cells are handed out to `cellAtIndexPath` only");
    return this.#cell;
  }
}
