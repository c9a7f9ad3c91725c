import type { Node } from "#engine";
import { TablePart } from "./table-part";
import { TimeClock } from "./time-clock";

/** Where buttons are: the row below the middle, and in some games a further one for calls beside the player's cards. */
const ROWS = ["OperationBtnManager0", "callButtons"];

/**
 * What the player can do now: a row of buttons. Each button has the name of its operation (`OperationName`), and the
 * press leads to whichever part knows that operation.
 */
export class Moves extends TablePart {
  #buttons: readonly Node[] = [];

  override start(): void {
    const buttons = ROWS.flatMap((row) => this.table.node.find(row)?.children ?? []);
    this.#buttons = buttons.filter((node) => !node.getComponent(TimeClock));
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
