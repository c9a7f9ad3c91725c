import type { PartClass } from "#client/online/scene-listener";
import { GameTable } from "#client/table/game-table";
import { Label } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { areSame } from "../../cards";
import type { Play, PlayRules } from "../rules/turn";
import { CardRecorder } from "./card-recorder";
import { PokerHandCardManager } from "./poker-hand-card-manager";
import type { SheddingCalls } from "./shedding-calls";
import { SheddingSeatView } from "./shedding-seat-view";

/**
 * The table of a game in which players get rid of their cards. The game adds its round (`SheddingRound`) and its moves
 * (`SheddingMoves`) to the parts.
 */
export abstract class SheddingTable<
  Room = unknown,
  Params extends object = object,
> extends GameTable<Params> {
  static override readonly parts: readonly PartClass[] = [CardRecorder];

  abstract readonly rules: PlayRules<Room>;

  /** Where the buttons of a turn are clear of the hand. Between the rounds they stand in the middle. */
  protected readonly movesX: number = 0;

  /** Where the player's plays lie in replays that show the hands of the others; null where they don't. */
  protected readonly replayedY: number | null = null;

  override build(room: RoomReply): void {
    if (this.isReplay() && this.replayedY !== null) this.seatViews.get(0)!.node.y = this.replayedY;
    super.build(room);
  }

  /** What players say of the round. */
  abstract get calls(): SheddingCalls;

  get hands(): ReadonlyMap<number, PokerHandCardManager> {
    return this.perSeat("HandCardManager", PokerHandCardManager);
  }
  /** the player's own */
  get hand(): PokerHandCardManager {
    return this.hands.get(0)!;
  }

  get seatViews(): ReadonlyMap<number, SheddingSeatView> {
    return this.perSeat("Side", SheddingSeatView);
  }

  /** What a seat holds. Only replays know the others' cards. */
  showHand(seat: number, cards: readonly number[]): void {
    const hand = this.hands.get(seat);
    // The cards may lie in another order, and be on their way to their places.
    if (hand && !areSame(cards, hand.data)) hand.data = cards;
  }

  /** Nothing but a bomb can beat the play: it shines. */
  protected isGreat(_play: Play): boolean {
    return false;
  }

  /** A play as it lies on the table. */
  layOf({ cards }: Play): readonly number[] {
    return cards;
  }

  /** A seat plays, or passes. */
  showPlay(seat: number, play: Play | null): void {
    if (play) this.seatViews.get(seat)!.play(this.layOf(play), this.isGreat(play));
    this.calls.announce(seat, play);
  }

  /** A seat lays open what it still holds. */
  layOpen(seat: number, cards: readonly number[]): void {
    const { cards: row } = this.seatViews.get(seat)!;
    if (areSame(cards, row.data)) return;
    row.outCard(cards);
  }

  placeMoves(isRunning: boolean): void {
    this.node.need("OperationBtnManager0").x = isRunning ? this.movesX : 0;
  }

  /** Tells who has nothing to play that this is so, and not the game that hangs. */
  showBeaten(isBeaten: boolean): void {
    this.advise(isBeaten ? "没有大过对方的牌" : "");
  }

  /** Something to read beside the buttons, until the turn has passed. */
  advise(text: string): void {
    this.node.need("advice", Label).string = text;
  }
}
