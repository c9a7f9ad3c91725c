import { director } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { GameTable } from "./game-table";
import { TablePart } from "./table-part";

/** When players have thought for so long about what somebody has played, the others read why nothing happens. */
const LONG_SECONDS = 15;

/**
 * The round of a game. `state` is all that the player knows of it, and the only source of what is seen: `show` draws it,
 * whatever was there before. So whoever comes back after a lost connection sees what they would have seen anyway.
 */
export abstract class RoundPart<State, Table extends GameTable = GameTable> extends TablePart<Table> {
  protected state!: State;
  #movements = 0;
  /** What players think about, and since when. */
  #thought = { about: "", since: 0 };

  /** What is seen is still on its way to the state. Some movements take longer than a message may hold the others. */
  get isMoving(): boolean {
    return this.#movements > 0;
  }

  /** The round as the server describes it to who enters or comes back. */
  protected abstract read(room: RoomReply): State;

  /** Draws the state, without movements. */
  protected abstract show(): void;

  /**
   * `tell` writes that, unless something happens before. Who may take a card is nobody else's business. `about` tells the
   * card from all others of the round: who comes back doesn't begin to count again.
   */
  protected async whenThoughtLong(about: string, tell: (words: string) => void): Promise<void> {
    const { state, table } = this;
    const now = director.clock.elapsed();
    if (about !== this.#thought.about) this.#thought = { about, since: now };
    const left = LONG_SECONDS - (now - this.#thought.since) / 1000;
    if ((await table.wait(Math.max(0, left))) && this.state === state) tell("等待牌友选择");
  }

  override build(room: RoomReply): void {
    this.state = this.read(room);
    this.show();
  }

  /**
   * Something has happened. Its movement leads from the old picture to the new one, which is drawn at its end; when it
   * breaks off, somebody else draws.
   */
  protected async change(changes: Partial<State>, movement?: () => Promise<boolean>): Promise<void> {
    this.state = { ...this.state, ...changes };
    if (!movement || (await this.#finished(movement))) this.show();
    // What its message would still do here is for a table that has gone meanwhile.
    if (!this.table.isValid) await new Promise(() => {});
  }

  async #finished(movement: () => Promise<boolean>): Promise<boolean> {
    this.#movements++;
    try {
      return await movement();
    } finally {
      this.#movements--;
    }
  }
}
