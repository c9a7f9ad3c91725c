import { showToast } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import { type Operations, TablePart } from "#client/table/table-part";
import { NetId } from "#protocol/const";
import { rankOf } from "../rules/plays";
import { judge, offersFor, playWithin } from "../rules/turn";
import type { PDKGameTable } from "./pdk-game-table";
import { isOwnTurn, mindsLastCard, movesOf, type PdkState, rulesTurnOf, usefulRanks } from "./state";

/** What the player does: chooses cards, with or without a hint, plays them or passes, and bets. */
export class OwnMoves extends TablePart<PDKGameTable> {
  override get operations(): Operations {
    return {
      [OperationName.BUYAO]: () => this.#send([]),
      [OperationName.TISHI]: () => this.tipsCards(),
      [OperationName.CHUPAI]: () => this.#play(),
      bujiabei: () => this.#bet(1),
      jiabei: () => this.#bet(2),
      chaojijiabei: () => this.#bet(4),
    };
  }

  /** The round as it's seen now. */
  #state: PdkState | null = null;
  /** The hint that comes next. */
  #hint = 0;

  override start(): void {
    const { hand } = this.table;
    hand.selected.add(() => this.#tidySelection());
    hand.pulledOut.add(() => this.#play());
  }

  /** Buttons, and which cards can help: only what is left of them is offered to the finger. */
  offer(state: PdkState): void {
    this.#state = state;
    // Between the rounds the buttons are for who is ready.
    if (state.phase === "waiting") return;
    const { table } = this;
    const isLive = !table.isReplay();
    const moves = isLive ? movesOf(state) : [];
    table.part(Moves).offer(moves);
    table.hand.enabledOutCard = moves.includes(OperationName.CHUPAI);
    const follows = isLive && isOwnTurn(state) && state.standing.length > 0;
    const useful = follows ? usefulRanks(state) : null;
    table.hand.limitHandCards((card) => !useful || useful.has(rankOf(card)));
  }

  /**
   * A turn begins. With one way to go, the cards are chosen already; a pair is answered with the first that fits. Who may
   * let the next player go out is told.
   */
  help(): void {
    const state = this.#state!;
    this.#hint = 0;
    if (this.table.isReplay() || !isOwnTurn(state)) return;
    const offers = offersFor(rulesTurnOf(state));
    if (state.standing.length && (offers.length === 1 || state.standing.length === 2)) this.tipsCards();
    if (mindsLastCard(state)) void showToast("下家已报单，小心放走包赔");
  }

  /** Chooses what can be played, one offer after the other. */
  tipsCards(): void {
    const offers = offersFor(rulesTurnOf(this.#state!));
    const offer = offers[this.#hint % Math.max(1, offers.length)];
    if (offer) this.table.hand.setCheckHandCards(offer.cards);
    this.#hint += 1;
  }

  #tidySelection(): void {
    const { hand } = this.table;
    const state = this.#state!;
    const turn = rulesTurnOf(state);
    const standing = isOwnTurn(state) ? turn.standing : [];
    const play = playWithin(hand.getAllCheckHandCard(), { ...turn, standing });
    if (play.length) hand.setCheckHandCards(play);
  }

  /** The chosen cards are played at once; the server only confirms it, or says why not. */
  #play(): void {
    const state = this.#state!;
    if (!isOwnTurn(state)) return;
    const { hand } = this.table;
    const play = judge(hand.getAllCheckHandCard(), rulesTurnOf(state));
    if (typeof play === "string") {
      void showToast(play);
      return;
    }
    this.#send(hand.preOutCard());
    this.table.showPlay(0, play);
  }

  #send(card_data: readonly number[]): void {
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_PDK_OUT_CARD, { card_data });
  }

  #bet(bet: number): void {
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_PDK_BET, { bet });
  }
}
