import { TablePart } from "./table-part";

/** Where gold is played for, beginners see how much they have won. */
export class Beginners extends TablePart {
  override build(): void {
    const badge = this.table.node.find("NoviceTask");
    if (badge) badge.active = this.table.isGold() && !this.table.isReplay();
  }
}
