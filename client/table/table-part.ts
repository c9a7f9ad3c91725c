import { Part } from "#client/online/scene-listener";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { GameTable } from "./game-table";

/** What buttons do. `data="bet 4"` calls `bet` with "4". */
export type Operations = Readonly<Record<string, (data: string) => unknown>>;

/**
 * One concern of a table. What it shows is a function of what it knows: messages change that and start movements, and
 * `build` sets it anew and shows the same picture without any.
 */
export abstract class TablePart<Table extends GameTable = GameTable> extends Part<Table> {
  /**
   * What the player's buttons do, by name; see `onOperate`. A part that derives from another one names only what it adds
   * or does in another way.
   */
  get operations(): Operations {
    return {};
  }

  protected get table(): Table {
    return this.listener;
  }

  /** The room as the server describes it: when the player enters, comes back or goes on in another one. */
  build(_room: RoomReply): void {}

  /** A round ends or begins, or the table is built anew: what belonged to the last one goes. */
  resetUI(): void {}

  /** Cards are dealt. What players have set up for themselves counts until then, also over a lost connection. */
  roundBegins(): void {}
}
