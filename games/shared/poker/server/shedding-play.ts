import type { Body } from "#protocol/codec";
import { type MessageId, RoomType } from "#protocol/const";
import type { Answer, Move, RunningGame, Table, Thought } from "#server/game";
import { list, Refusal, whole } from "#server/read";
import { dealing } from "../pace";
import type { Trick, Tricks } from "../rules/tricks";

/** Before the server passes for who has nothing to play: the others see that it was their turn. */
const PASS_MS = 1000;

/** More cards than anybody names in a play. */
const MOST_CARDS = 60;

/**
 * The rounds of a room in which players get rid of their cards. A game deals, says what it tells, and settles; whose turn
 * it is, refusals, and who has no choice but to pass are here. Seats of the rules count from 0, chairs from 1.
 */
export abstract class SheddingPlay<R extends Tricks> implements RunningGame {
  /** The running round, or the last one: after a round the table stays as it is until the next deal. */
  protected round: R | null = null;

  constructor(protected readonly table: Table) {}

  /** The request that plays cards; none are a pass. */
  protected abstract readonly playId: MessageId;
  /** What a player may do in their turn. */
  protected get turnMoves(): readonly MessageId[] {
    return [this.playId];
  }
  abstract readonly moves: Readonly<Record<string, Move>>;
  abstract deal(): void;
  abstract choose(chair: number): Answer | Thought;
  abstract dismissed(): void;

  /** The round after the seat to act has played these cards, or the reason why it can't, in the players' words. */
  protected abstract follow(round: R, cards: readonly number[]): R | string;
  /** Tells what a seat has played. The round is as it stands after that. */
  protected abstract tellPlay(chair: number, cards: readonly number[], round: R): void;
  /** The last move has ended a trick. */
  protected tellTrick(_trick: Trick, _round: R): void {}
  /** Tells whose turn it is, where the plays themselves don't say so. */
  protected tellTurn(_chair: number, _round: R): void {}
  /** Who must beat and can't has no choice: the server passes for them. */
  protected hasToPass(_round: R): boolean {
    return false;
  }
  /** Whether the seat to act has cards that beat the play. */
  protected abstract canBeat(round: R): boolean;
  /** The round is over: settles it and tells the result. */
  protected abstract finish(round: R): void;

  /** A player's request to play the cards in one of its fields. */
  protected play(chair: number, cards: unknown): void {
    this.move(
      chair,
      list(cards, MOST_CARDS, (card) => whole(card)),
    );
  }

  protected move(chair: number, cards: readonly number[]): void {
    const after = this.follow(this.round!, cards);
    if (typeof after === "string") throw new Refusal(after);
    this.round = after;
    this.tellPlay(chair, cards, after);
    if (after.won) this.tellTrick(after.won, after);
    if (after.isOver) this.finish(after);
    else this.askNext();
  }

  /** The hands are told next. Their cards come one after the other. */
  protected showDeal(hands: readonly (readonly number[])[]): void {
    const { type } = this.table;
    const cards = Math.max(...hands.map(({ length }) => length));
    this.table.shows(dealing(cards, type === RoomType.gold).all);
  }

  /** On with the round: somebody is to play. */
  protected askNext(): void {
    const round = this.round!;
    const chair = round.seat + 1;
    this.tellTurn(chair, round);
    if (this.hasToPass(round)) this.table.after(PASS_MS, () => this.move(chair, []));
    else this.table.ask(chair, { moves: this.turnMoves, isForced: this.#canOnlyPass(round) });
  }

  /** Such a turn decides nothing: silence is a pass there, and its clock tells nobody that it is one. */
  #canOnlyPass(round: R): boolean {
    return round.standing.length > 0 && !this.table.seat(round.seat + 1).bot && !this.canBeat(round);
  }

  /** What is left on the clock of whoever is asked; nothing while nobody is. */
  protected get secondsLeft(): number | undefined {
    const { table } = this;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    return asked && table.asked(asked.chair)!.secondsLeft;
  }

  /** What each round of the match has brought to a chair. */
  protected roundsOf(chair: number): number[] {
    return this.table.results.map((points) => points[chair - 1] ?? 0);
  }

  abstract room(): Body;
  abstract seat(chair: number, viewer: number): Body;
}
