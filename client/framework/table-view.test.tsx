/*
 * Drives a list through a delegate that fills its cells on demand, and reads back which numbers
 * can be seen after the start, a scroll and a reload.
 */
import { beforeEach, expect, it } from "vitest";
import { Component, instantiate, Label, type Node, ref, type Scene } from "#engine";
import type { VirtualClock } from "#engine/core/virtual-clock";
import { startStage } from "#engine/testing";
import { TableView, type TableViewDelegate } from "./table-view";

let clock: VirtualClock;
let scene: Scene;

beforeEach(() => {
  ({ clock, scene } = startStage());
});

/** Offers the numbers from 15 on. */
class Picker extends Component implements TableViewDelegate {
  tableView: TableView | null = null;
  item: Node | null = null;
  last = 300;

  override start(): void {
    // `reloadData` does nothing without a delegate, so this comes first.
    this.tableView!.delegate = this;
    this.tableView!.reloadData();
  }
  cellSize = () => ({ width: 270, height: 45 });
  /**
   * Both ends count: 15 to 300 are 286 numbers.
   */
  dataCount = () => this.last - 14;
  cellAtIndexPath(list: TableView, index: number): Node {
    const cell = list.getCell(index);
    // A cell may come back with the row that it got for another index, so the row is copied into
    // an empty cell only, while its text is written each time.
    const row = cell.children[0] ?? cell.addChild(instantiate(this.item!));
    row.need("numTxt", Label).string = String(index + 15);
    return cell;
  }
}

it("a list asks for the cells that can be seen, and for them again when it moves", () => {
  const prefab = (
    <node>
      <Picker tableView={ref("list", TableView)} item={ref("item")} />
      <node name="list" width={270} height={200}>
        <TableView />
      </node>
      <node name="item" y={1000}>
        <node name="numTxt">
          <Label />
        </node>
      </node>
    </node>
  );
  const dialog = scene.addChild(instantiate(prefab));
  const list = dialog.need("list", TableView);
  const seen = () =>
    list.node
      .componentsBelow(Label)
      .filter(({ node }) => node.activeInHierarchy)
      .sort((a, b) => b.node.worldPosition.y - a.node.worldPosition.y)
      .map((label) => label.string);
  clock.advance(20);
  // Four rows of 45 fill 180 of the height of 200, and a fifth shows in part.
  expect(seen()).toEqual(["15", "16", "17", "18", "19"]);
  list.scrollTo("bottom");
  expect(seen()).toEqual(["296", "297", "298", "299", "300"]);
  expect(list.content!.height).toBe(286 * 45);
  // The list learns of the new end through `dataCount`, which it asks in `reloadData`.
  dialog.need("", Picker).last = 16;
  list.reloadData();
  expect(seen()).toEqual(["15", "16"]);
});
