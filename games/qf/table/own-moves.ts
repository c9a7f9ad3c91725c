/*
 * Offers the cut as a move while the deck is being cut, and leaves all other phases to
 * `TrickMoves`.
 */
import { LoginAPI } from "#client/online/login-api";
import { Moves } from "#client/table/moves";
import type { Operations } from "#client/table/table-part";
import { TrickMoves } from "#games/shared/poker/table/trick-moves";
import { NetId } from "#protocol/const";
import type { QFGameTable } from "./qf-game-table";
import type { QfState } from "./state";

/** What the player does: cuts the deck, and plays cards or passes. */
export class OwnMoves extends TrickMoves<QfState, QFGameTable> {
  override get operations(): Operations {
    return {
      qiepai: () => {
        // The offer is emptied before the message goes out. An untouched deck sends the place it
        // already had.
        this.table.part(Moves).offer([]);
        LoginAPI.sendMsg(NetId.C2S_YJ_QIANFEN_QIEPAI_OPRATE, { qie_count: this.table.deck.place });
      },
    };
  }

  protected override movesOf(state: QfState): readonly string[] {
    if (state.phase !== "cutting") return super.movesOf(state);
    // Once the cutter is 0, nobody is offered the cut.
    return state.cutter === state.own ? ["qiepai"] : [];
  }
}
