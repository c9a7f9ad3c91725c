import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { PartClass } from "#client/online/scene-listener";
import { Clocks, nobodysTurn, type Turn } from "#client/table/clocks";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import { reportError } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { areSame } from "../../cards";
import { CardRecorder } from "./card-recorder";
import type { SheddingMoves } from "./shedding-moves";
import type { SeatLook } from "./shedding-seat-view";
import { handOf, isBeaten, isRunning, type SheddingState } from "./shedding-state";
import type { SheddingTable } from "./shedding-table";

/**
 * A round in which players get rid of their cards, as one of them sees and plays it. The game reads its room, turns its
 * messages into changes of the state (`shedding-state.ts`), and shows what only it has.
 */
export abstract class SheddingRound<
  State extends SheddingState,
  Table extends SheddingTable<State["room"]> = SheddingTable<State["room"]>,
> extends RoundPart<State, Table> {
  /** The game's own. */
  protected abstract readonly moves: PartClass<SheddingMoves<State, Table>>;

  /** Nothing is left of the last round. */
  protected abstract clear(state: State): Partial<State>;

  /** All cards of the round, where players can have a card recorder. */
  protected deckOf(_state: State): readonly number[] | null {
    return null;
  }

  /** Whether the player may see how many cards the others hold. */
  protected get countsShown(): boolean {
    return true;
  }

  /** Whoever has one card left has to say so. */
  protected get tellsLastCard(): boolean {
    return true;
  }

  /** Whose turn the clocks show; a game stops them where there is nothing to wait for. */
  protected turnShown(state: State, _isBeaten: boolean): Turn {
    return state.turn;
  }

  /** The player has seen it run. */
  #wasRunning = false;

  override start(): void {
    super.start();
    const seats = this.table.part(Seats);
    seats.moved.add(() => void this.change({ own: seats.self.chairID } as Partial<State>));
  }

  override resetUI(): void {
    // Before the first room there is nothing to clear.
    if (this.state) void this.change(this.clear(this.state));
  }

  override build(room: RoomReply): void {
    this.#wasRunning = false;
    super.build(room);
    this.table.part(this.moves).comeBack();
  }

  protected override show(): void {
    const { state, table } = this;
    const seats = table.part(Seats);
    const ends = this.#wasRunning && state.phase === "over";
    this.#wasRunning = isRunning(state);
    for (const [i, { hand }] of state.seats.entries()) {
      const seat = seats.getRelativeSelfPosition(i + 1);
      const look = this.lookOf(i, seat);
      if (ends && look.last?.length) table.layOpen(seat, look.last);
      table.seatViews.get(seat)?.show(look);
      seats.change(i + 1, { zhuang: i + 1 === state.banker });
      table.showHand(seat, hand);
    }
    const beaten = isBeaten(state, table.rules) && !table.isReplay();
    table.showBeaten(beaten);
    table.placeMoves(isRunning(state));
    table.part(Clocks).show(this.turnShown(state, beaten));
    table.part(this.moves).offer(state);
    const recorder = table.part(CardRecorder);
    const deck = isRunning(state) && this.deckOf(state);
    if (deck) recorder.count(deck, [...state.played, ...handOf(state)]);
    else recorder.resetUI();
  }

  /** What lies in front of a seat of the scene. */
  protected lookOf(index: number, seat: number): SeatLook {
    const { state, table } = this;
    const { left, last } = state.seats[index]!;
    const isOver = state.phase === "over";
    // Whoever comes back isn't told whose play it is. Two equal ones never stand at once.
    const isPlay = !!last?.length;
    const stands = isPlay && areSame(last, state.standing);
    // At the end the others lay their hands there; the player's own last play stays.
    const isLaidOpen = isOver && seat !== 0;
    const play = last && table.rules.readPlay(last, state.room);
    return {
      last: play ? table.layOf(play) : last && table.rules.order(last),
      left: seat === 0 || isOver || !this.countsShown ? null : left,
      isLast: this.tellsLastCard && seat !== 0 && left === 1 && !isOver,
      isBest: stands && isRunning(state),
      isBeaten: isPlay && !stands && !isLaidOpen && state.standing.length > 0,
    };
  }

  // --- what happens ---

  /**
   * The cards are dealt. The last round's are gone before the new ones come; whose turn it is can be seen when everybody
   * has theirs.
   */
  protected async deal(state: State): Promise<void> {
    const { table } = this;
    // In some games it has begun with something that is decided before the cards come.
    if (!isRunning(this.state)) table.beginRound();
    await this.change({ ...state, turn: nobodysTurn });
    GameSound.playEffect("res/sounds/dealcard", BundleInfo.POKER);
    await this.change(state, () => table.hand.sendCard(handOf(state)));
    table.part(this.moves).help();
  }

  /** A seat has played these cards, or passed with none. The player has seen their own play already. */
  protected async played(chair: number, cards: readonly number[], changes: Partial<State>): Promise<void> {
    const { table, state } = this;
    const seat = table.part(Seats).getRelativeSelfPosition(chair);
    const play = table.rules.readPlay(cards, state.room) ?? null;
    if (cards.length && !play)
      reportError("The server allows a play that this table's rules don't know", cards);
    const isSeen = chair === state.own && table.hand.outCard(cards);
    if (!isSeen) table.showPlay(seat, play);
    await this.change(changes);
    if (play && this.tellsLastCard && this.state.seats[chair - 1]!.left === 1) table.calls.warn(seat);
    table.part(this.moves).help();
  }

  /** The server refuses what somebody has played: the cards come back. */
  protected refused(chair: number, text: string | undefined): void {
    const { hand, seatViews } = this.table;
    if (chair === this.state.own) hand.glide(() => hand.outCard([]), seatViews.get(0)!.cards.lying);
    if (text) void showToast(text);
    this.show();
  }
}
