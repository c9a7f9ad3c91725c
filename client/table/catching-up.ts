import { SMessageController } from "#client/messages/s-message-controller";
import { Arrival, director, type Timer } from "#engine";
import { RoundPart } from "./round-part";
import { TablePart } from "./table-part";

/**
 * Who comes back to a table sees what is, not a film of what was: what has happened meanwhile passes in a moment. No
 * finger reaches the table until then, or it would answer a question that is long over.
 */
export class CatchingUp extends TablePart {
  #isBehind = false;
  #wasShut = false;
  #shown: Timer | null = null;

  override start(): void {
    const keepFingersOff = () => Arrival.of(this.table.node);
    director.isBehind = () => this.#look();
    this.#shown = director.shown.add(() => {
      // What was under way as the player left has stood still since then.
      this.#isBehind = this.table.part(RoundPart).isMoving;
      keepFingersOff();
    });
    this.table.schedule(() => {
      const isShut = this.#look() || this.#expectsNews;
      // The time to look at the present passes in a moment, too, with all that is late: it begins anew at the end.
      if (isShut || this.#wasShut) keepFingersOff();
      this.#wasShut = isShut;
    });
  }

  override end(): void {
    this.#shown?.stop();
    director.isBehind = () => false;
  }

  get #expectsNews(): boolean {
    return !this.table.isReplay() && SMessageController.getInstance().expectsNews;
  }

  /** Some movements go on while the next message is handed out: they are to end, too. */
  #look(): boolean {
    const { table } = this;
    const wasBehind = this.#isBehind || this.#expectsNews;
    this.#isBehind =
      !table.isReplay() &&
      (SMessageController.getInstance().isBehind || (wasBehind && table.part(RoundPart).isMoving));
    if (this.#isBehind) this.#wasShut = true;
    return this.#isBehind;
  }
}
