import { Clocks, nobodysTurn, turnOf } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { Seats } from "#client/table/seats";
import { TablePart } from "#client/table/table-part";
import { Label } from "#engine";
import type { ZipaiTable } from "./zipai-table";

/** What players bet before the cards are dealt: they are asked with buttons and a clock, and everybody sees it. */
export abstract class ZipaiBets<Table extends ZipaiTable = ZipaiTable> extends TablePart<Table> {
  /** What a player has bet, in a few words. */
  protected abstract betOf(chair: number): string;

  /** Asks the player. */
  protected ask(question: string, buttons: readonly string[], seconds: number): void {
    this.#write(question);
    this.table.part(Moves).offer(buttons);
    this.table.part(Clocks).show(turnOf([this.table.part(Seats).self.chairID], seconds));
  }

  /** The player has answered, or the server for them. */
  protected answered(): void {
    this.#write("");
    this.table.part(Moves).offer([]);
    this.table.part(Clocks).show(nobodysTurn);
  }

  /** Somebody's bet is known. */
  protected told(chair: number): void {
    if (chair === this.table.part(Seats).self.chairID) this.answered();
    this.show();
  }

  /** Shows at the seats what everybody has bet. */
  protected show(): void {
    const seats = this.table.part(Seats);
    for (const { chairID: chair } of seats.playerData.values())
      this.table.node.need(`Head${seats.getRelativeSelfPosition(chair)}/bet`, Label).string =
        this.betOf(chair);
  }

  override resetUI(): void {
    this.#write("");
    this.show();
  }

  #write(question: string): void {
    this.table.node.need("question", Label).string = question;
  }
}
