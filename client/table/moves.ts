import type { Node } from "#engine";
import { TablePart } from "./table-part";
import { TimeClock } from "./time-clock";

/**
 * What the player can do now: the row of buttons below the middle of the table. Each button has the name of its
 * operation (`OperationName`), and the press leads to whichever part knows that operation.
 */
export class Moves extends TablePart {
  #buttons: readonly Node[] = [];

  override start(): void {
    const row = this.table.node.need("OperationBtnManager0");
    this.#buttons = row.children.filter((node) => !node.getComponent(TimeClock));
    this.offer([]);
  }

  override resetUI(): void {
    this.offer([]);
  }

  /** Offers these operations, in place of those before. In a replay there is nothing to do. */
  offer(names: readonly string[]): void {
    const isLive = !this.table.isReplay();
    for (const button of this.#buttons) button.active = isLive && names.includes(button.name);
  }
}
