import { TablePart } from "./table-part";

/** Where gold is played for, beginners see how much they have won. */
export class Beginners extends TablePart {
  override build(): void {
    this.offer(true);
  }

  /** Some games need the place during a round. */
  offer(isFree: boolean): void {
    const badge = this.table.node.find("NoviceTask");
    if (badge) badge.active = isFree && this.table.isGold() && !this.table.isReplay();
  }
}
