import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { GameTable } from "#client/table/game-table";
import { Label, Tween, tween } from "#engine";
import { sortByRank } from "#games/shared/poker/cards";
import { CardRecorder } from "#games/shared/poker/table/card-recorder";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { RoomType } from "#protocol/const";
import { isHighest, type Play, rankOf } from "../rules/plays";
import { roomOf } from "../rules/room";
import { PdkCalls } from "./calls";
import { OwnMoves } from "./own-moves";
import { PdkRound } from "./round";
import { PdkSeatView } from "./seat-view";
import { Stakes } from "./stakes";

const REST_SECONDS = 1.8;

/** The table of Paodekuai, for all its variants. */
export class PDKGameTable extends GameTable {
  static override readonly parts: readonly PartClass[] = [CardRecorder, OwnMoves, PdkRound];

  override seatLayout = { 2: [0, 1], 3: [0, 1, 2] };
  override backgrounds: ClothChoices = {
    [RoomType.srf]: { key: "tableSrfBGIndex_PDK", count: 3, default: 1 },
    [RoomType.gold]: { key: "tableGoldBGIndex_PDK", count: 4, default: 4 },
  };

  get hands(): ReadonlyMap<number, PokerHandCardManager> {
    return this.perSeat("HandCardManager", PokerHandCardManager);
  }
  /** the player's own */
  get hand(): PokerHandCardManager {
    return this.hands.get(0)!;
  }

  get seatViews(): ReadonlyMap<number, PdkSeatView> {
    return this.perSeat("Side", PdkSeatView);
  }

  /** What a seat holds. Only replays know the others' cards. */
  showHand(seat: number, cards: readonly number[]): void {
    const hand = this.hands.get(seat)!;
    // The cards may lie in another order, and be on their way to their places.
    if (cards.length !== hand.data.length || !cards.every((card) => hand.data.includes(card)))
      hand.data = cards;
  }

  /** What players say of the round. */
  get calls(): PdkCalls {
    return this.node.need("calls", PdkCalls);
  }

  /** Tells who has nothing to play that this is so, and not the game that hangs. */
  showBeaten(isBeaten: boolean): void {
    this.node.need("beaten").active = isBeaten;
  }

  get stakes(): Stakes {
    return this.node.need("stakes", Stakes);
  }

  /** A seat plays, or passes. */
  showPlay(seat: number, play: Play | null): void {
    const isBig = this.isGold() && !!play && isHighest(play, roomOf(this.roomInfo!));
    if (play) this.seatViews.get(seat)!.play(play.cards, isBig);
    this.calls.announce(seat, play);
  }

  /** How many cards nobody got. */
  showRest(count: number): void {
    this.node.need("rest", Label).string = count > 0 ? `剩余 ${count} 张` : "";
  }

  /** Turns them over for a moment, when the round is over. */
  async turnRest(cards: readonly number[]): Promise<void> {
    if (cards.length === 0) return;
    const row = this.#rest;
    row.outCard(sortByRank(cards, rankOf));
    if (await tween(row.node).delay(REST_SECONDS).finished()) row.reset();
  }

  get #rest(): PokerOutCardManager {
    return this.node.need("restCards/OutCardManager3", PokerOutCardManager);
  }

  override resetUI(): void {
    super.resetUI();
    Tween.stopAll(this.#rest.node);
    this.#rest.reset();
  }
}
