import { showToast } from "#client/framework/dialogs/tell";
import { Choice } from "#client/table/choice";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import { type Operations, TablePart } from "#client/table/table-part";
import { Button } from "#engine";
import { areSame } from "../../cards";
import type { Play } from "../rules/turn";
import { offerMoves } from "./offer-moves";
import { handOf, isBeaten, isOwnTurn, rulesTurnOf, type SheddingState } from "./shedding-state";
import type { SheddingTable } from "./shedding-table";

/** What the player does: chooses cards, with or without a hint, and plays them or passes. */
export abstract class SheddingMoves<
  State extends SheddingState = SheddingState,
  Table extends SheddingTable<State["room"]> = SheddingTable<State["room"]>,
> extends TablePart<Table> {
  override get operations(): Operations {
    return {
      [OperationName.BUYAO]: () => this.#send([]),
      [OperationName.TISHI]: () => this.#advise(),
      [OperationName.CHUPAI]: () => this.play(),
    };
  }

  /** The round as it's seen now. */
  protected state: State | null = null;
  /** The hint that comes next. */
  protected hint = 0;
  /** The cards that a hint raises, in place of what the player has picked. */
  protected raisedFor(hint: Play, _picked: readonly number[]): readonly number[] {
    return hint.cards;
  }
  /** The hand and the play to beat with which the last turn has begun. */
  #begun = new Choice<readonly number[]>();
  /** The player has read in this turn that it's better to pass. */
  #isWarned = false;

  /** Asks the server to play these cards; none are a pass. */
  protected abstract send(cards: readonly number[]): void;

  /** The buttons that the player can press now. */
  protected movesOf(state: State): readonly string[] {
    if (!state.turn.chairs.includes(state.own)) return [];
    const { TISHI, CHUPAI, BUYAO } = OperationName;
    if (isBeaten(state, this.table.rules)) return [BUYAO];
    return state.standing.length ? [BUYAO, TISHI, CHUPAI] : [TISHI, CHUPAI];
  }

  /** Which cards can help to beat the standing play: only they are offered to the finger. Null where any may. */
  protected useful(_state: State): ((card: number) => boolean) | null {
    return null;
  }

  /** Whether the play button is lit for these cards. Else it always is: who presses it reads what is wrong with them. */
  protected lights(_picked: readonly number[]): boolean {
    return true;
  }
  /** Why it's better to pass than to play any hint; empty when it isn't. */
  protected get reasonToPass(): string {
    return "";
  }
  /** These cards are raised, by the player or by a hint. */
  protected raised(_picked: readonly number[]): void {}

  #light(): void {
    const { node, hand } = this.table;
    const picked = hand.getAllCheckHandCard();
    const button = node.need(`OperationBtnManager0/${OperationName.CHUPAI}`, Button);
    button.interactable = this.lights(picked);
    this.raised(picked);
  }

  override start(): void {
    const { hand } = this.table;
    hand.selected.add((raised) => this.#tidySelection(raised));
    hand.pulledOut.add(() => this.play());
  }

  offer(state: State): void {
    this.state = state;
    // Between the rounds the buttons are for who is ready.
    if (state.phase === "waiting") return;
    const { table } = this;
    const isLive = !table.isReplay();
    const moves = isLive ? this.movesOf(state) : [];
    offerMoves(table, moves);
    table.hand.enabledOutCard = moves.includes(OperationName.CHUPAI);
    const follows = isLive && isOwnTurn(state) && state.standing.length > 0;
    const useful = follows ? this.useful(state) : null;
    table.hand.limitHandCards((card) => !useful || useful(card));
    this.#light();
  }

  /** Whoever comes back to a turn finds raised what they had raised, and nothing else. */
  comeBack(): void {
    const state = this.state!;
    const standing = this.#begun.of(handOf(state));
    if (!standing || !areSame(standing, state.standing)) this.help();
  }

  /**
   * A turn begins. With one way to go, the cards are chosen already; a pair is answered with the first that fits. What the
   * player has raised meanwhile stays: a quick finger would play something else. Nor is a bomb raised for who may pass.
   */
  help(): void {
    this.hint = 0;
    this.#isWarned = false;
    const state = this.state!;
    if (this.table.isReplay() || !isOwnTurn(state)) return;
    this.#begun.keep(handOf(state), state.standing);
    if (this.table.hand.getAllCheckHandCard().length || this.reasonToPass) return;
    const { standing, room } = state;
    const { hints } = this;
    if (!standing.length || (hints.length > 1 && standing.length !== 2)) return;
    const isAlike = hints[0]?.kind === this.table.rules.readPlay(standing, room)?.kind;
    if (isAlike || !this.movesOf(state).includes(OperationName.BUYAO)) this.tipsCards();
  }

  /** What the hint button offers, one after the other. */
  protected get hints(): readonly Play[] {
    return this.table.rules.offersFor(rulesTurnOf(this.state!));
  }

  /** Who is better off with a pass reads so first. Pressed again, the button shows what can be played all the same. */
  #advise(): void {
    const { reasonToPass: reason } = this;
    if (!reason || this.#isWarned) {
      if (reason) this.table.advise("");
      this.tipsCards();
      return;
    }
    this.#isWarned = true;
    this.table.advise(reason);
  }

  /** Chooses what can be played, one offer after the other. */
  tipsCards(): void {
    const { hints } = this;
    const hint = hints[this.hint % Math.max(1, hints.length)];
    if (hint) this.table.hand.setCheckHandCards(this.raisedFor(hint, this.table.hand.getAllCheckHandCard()));
    this.hint += 1;
    this.#light();
  }

  #tidySelection(raised: readonly number[]): void {
    const { hand } = this.table;
    // Who has put all cards down again wants the first hint.
    if (!hand.getAllCheckHandCard().length) this.hint = 0;
    const state = this.state!;
    const turn = rulesTurnOf(state);
    const standing = isOwnTurn(state) ? turn.standing : [];
    const play = this.table.rules.playWithin?.(hand.getAllCheckHandCard(), { ...turn, standing }, raised);
    if (play?.length) hand.setCheckHandCards(play);
    this.#light();
  }

  /** The chosen cards are played at once; the server only confirms it, or says why not. */
  protected play(): void {
    const state = this.state!;
    if (!isOwnTurn(state)) return;
    const { hand } = this.table;
    const play = this.table.rules.judge(hand.getAllCheckHandCard(), rulesTurnOf(state));
    if (typeof play === "string") {
      void showToast(play);
      return;
    }
    this.#send(hand.preOutCard());
    this.raised([]);
    this.table.showPlay(0, play);
  }

  /** The player's part is done, also when the answer takes its time: what they have played lies where the clock was. */
  #send(cards: readonly number[]): void {
    this.table.part(Moves).offer([]);
    this.table.part(Clocks).show(nobodysTurn);
    this.send(cards);
  }
}
