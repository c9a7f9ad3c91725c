import { showToast } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Moves } from "#client/table/moves";
import type { Operations } from "#client/table/table-part";
import { SheddingMoves } from "#games/shared/poker/table/shedding-moves";
import { NetId } from "#protocol/const";
import { rankOf } from "../rules/plays";
import type { PDKGameTable } from "./pdk-game-table";
import { mindsLastCard, movesOf, type PdkState, usefulRanks } from "./state";

/** What the player does: bets, and plays cards or passes. */
export class OwnMoves extends SheddingMoves<PdkState, PDKGameTable> {
  override get operations(): Operations {
    return {
      bujiabei: () => this.#bet(1),
      jiabei: () => this.#bet(2),
      chaojijiabei: () => this.#bet(4),
    };
  }

  protected override movesOf(state: PdkState): readonly string[] {
    return movesOf(state);
  }

  /** Triples take any cards along. */
  protected override useful(state: PdkState) {
    const ranks = usefulRanks(state);
    return ranks && ((card: number) => ranks.has(rankOf(card)));
  }

  override help(): void {
    super.help();
    if (!this.table.isReplay() && mindsLastCard(this.state!)) void showToast("下家已报单，小心放走包赔");
  }

  protected override send(card_data: readonly number[]): void {
    LoginAPI.sendMsg(NetId.C2S_PDK_OUT_CARD, { card_data });
  }

  #bet(bet: number): void {
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_PDK_BET, { bet });
  }
}
