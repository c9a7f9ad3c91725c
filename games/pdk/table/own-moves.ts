/*
 * Turns what the player does into messages to the server, and helps with the choice of cards. What
 * may be done, which ranks are of use and which hints there are comes from functions of the state;
 * this class hands them to the inherited moves. Bets and plays are only sent from here, and
 * PdkRound changes the state when the server's messages arrive.
 */
import { showToast } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Moves } from "#client/table/moves";
import type { OperationName } from "#client/table/operation-name";
import type { Operations } from "#client/table/table-part";
import { vec } from "#engine";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { SheddingMoves } from "#games/shared/poker/table/shedding-moves";
import { NetId } from "#protocol/const";
import { rankOf } from "../rules/plays";
import { isBomb } from "../rules/round";
import type { PDKGameTable } from "./pdk-game-table";
import { hintsOf, mindsLastCard, movesOf, type PdkState, usefulRanks } from "./state";

/** From the middle of the hand to the upper edge of raised cards. */
const OVER_RAISED = 114;

/** What the player does: bets, and plays cards or passes. */
export class OwnMoves extends SheddingMoves<PdkState, PDKGameTable> {
  override get operations(): Operations {
    return {
      bujiabei: () => this.#bet(1),
      jiabei: () => this.#bet(2),
      chaojijiabei: () => this.#bet(4),
    };
  }

  protected override movesOf(state: PdkState): readonly OperationName[] {
    return movesOf(state);
  }

  /** Triples take any cards along. */
  protected override useful(state: PdkState) {
    // Without a set of ranks there is no filter either: the missing value is handed on as it is.
    const ranks = usefulRanks(state);
    return ranks && ((card: number) => ranks.has(rankOf(card)));
  }

  /** A bomb in the hand burns. */
  protected override raised(picked: readonly number[]): void {
    const { node, hand } = this.table;
    const fire = node.need("fire");
    // The length is checked first, so `isBomb` is not asked about an empty choice.
    fire.active = picked.length > 0 && isBomb(picked, this.state!.room);
    if (!fire.active) return;
    const cards = hand.node.componentsBelow(HandPoker).filter(({ data }) => picked.includes(data));
    // The fire's x counts from its parent, so the cards' places are converted to that. It burns
    // midway between the outermost cards: 40, 80, 120 and 160 give 100.
    const places = cards.map((card) => fire.parent!.pointFrom(card.node, vec()).x);
    fire.x = (Math.min(...places) + Math.max(...places)) / 2;
    fire.y = fire.parent!.pointFrom(hand.node, vec()).y + OVER_RAISED;
  }

  protected override get hints() {
    return hintsOf(this.state!);
  }

  override help(): void {
    super.help();
    // A warning only, which holds nothing up: the next player is down to the last card, and
    // letting them out may mean paying for everybody.
    if (!this.table.isReplay() && mindsLastCard(this.state!)) void showToast("下家已报单，小心放走包赔");
  }

  protected override send(card_data: readonly number[]): void {
    LoginAPI.sendMsg(NetId.C2S_PDK_OUT_CARD, { card_data });
  }

  #bet(bet: number): void {
    // Takes the offer back before sending, so that no second bet is offered while the answer is on
    // its way.
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_PDK_BET, { bet });
  }
}
