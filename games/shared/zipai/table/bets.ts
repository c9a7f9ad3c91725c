import { Clocks, nobodysTurn, type Turn, turnOf } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { Seats } from "#client/table/seats";
import { TablePart } from "#client/table/table-part";
import { Label } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { ZipaiTable } from "./zipai-table";

/** `status` of a room that waits for players or the next round. */
const WAITING = 2;

/** What players bet before the cards are dealt: they are asked with buttons and a clock, and everybody sees it. */
export abstract class ZipaiBets<Table extends ZipaiTable = ZipaiTable> extends TablePart<Table> {
  /** What a player has bet, in a few words. */
  protected abstract betOf(chair: number): string;

  /** Whether the round's bets are still seen: who is ready for the next one has cleared the table. */
  protected areSeen({ roomInfo: { status, cur_ju }, selfInfo }: RoomReply): boolean {
    return status > WAITING || (cur_ju > 0 && selfInfo.ready === 0);
  }

  /** Who still chooses. */
  #turn = nobodysTurn;

  /** Asks everybody, or those who haven't answered yet. Who has done so sees whom the table waits for. */
  protected ask(
    question: string,
    buttons: readonly string[],
    seconds: number,
    chairs: readonly number[] = this.#chairs,
  ): void {
    if (chairs.includes(this.table.part(Seats).self.chairID)) {
      this.#write(question);
      this.table.part(Moves).offer(buttons);
    }
    this.#wait(turnOf(chairs, seconds));
  }

  /** The player has answered, or the server for them. */
  protected answered(): void {
    this.#write("");
    this.table.part(Moves).offer([]);
    this.#leave(this.table.part(Seats).self.chairID);
  }

  /** Somebody's bet is known. */
  protected told(chair: number): void {
    if (chair === this.table.part(Seats).self.chairID) this.answered();
    else this.#leave(chair);
    this.show();
  }

  get #chairs(): number[] {
    return [...this.table.part(Seats).playerData.values()].map(({ chairID }) => chairID);
  }

  #leave(chair: number): void {
    this.#wait({ ...this.#turn, chairs: this.#turn.chairs.filter((other) => other !== chair) });
  }

  #wait(turn: Turn): void {
    this.#turn = turn;
    this.table.part(Clocks).show(turn);
  }

  /** Shows at the seats what everybody has bet. */
  protected show(): void {
    const seats = this.table.part(Seats);
    for (const chair of this.#chairs)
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
