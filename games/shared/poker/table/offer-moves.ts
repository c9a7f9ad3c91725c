import type { GameTable } from "#client/table/game-table";
import { Moves } from "#client/table/moves";
import { fadeIn } from "./fading";

/** So long it takes until the table is clear for the next turn. */
const CLEARING_SECONDS = 0.15;

/** Offers the moves of a turn. Its buttons come when the player's last cards, which lie there, have gone out. */
export function offerMoves(table: GameTable, moves: readonly string[]): void {
  const part = table.part(Moves);
  const isNew = moves.length > 0 && !part.isOffering;
  part.offer(moves);
  if (isNew) fadeIn(table.node.need("OperationBtnManager0"), CLEARING_SECONDS);
}
