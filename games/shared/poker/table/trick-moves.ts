import { LoginAPI } from "#client/online/login-api";
import { SheddingMoves } from "./shedding-moves";
import type { TrickState } from "./trick-state";
import type { TrickTable } from "./trick-table";

/** What the player does in such a round. */
export class TrickMoves<
  State extends TrickState = TrickState,
  Table extends TrickTable = TrickTable,
> extends SheddingMoves<State, Table> {
  protected override send(cards: readonly number[]): void {
    LoginAPI.sendMsg(this.table.messages.play, { cards });
  }
}
