/*
 * Puts the table together on the client: its parts, rules, seats and backgrounds, and the display
 * of the cards that nobody got. OwnMoves and PdkRound do the work of a round and reach calls,
 * stakes and leftover cards through this class.
 */
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { Label, Tween, tween } from "#engine";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { SheddingTable } from "#games/shared/poker/table/shedding-table";
import { RoomType } from "#protocol/const";
import { isHighest, type Play } from "../rules/plays";
import { dealOf, type PdkParams, type PdkRules } from "../rules/room";
import { pdkRules } from "../rules/turn";
import { PdkCalls } from "./calls";
import { OwnMoves } from "./own-moves";
import { PdkRound } from "./round";
import { Stakes } from "./stakes";

const REST_SECONDS = 1.8;

/** The table of Paodekuai, for all its variants. */
export class PDKGameTable extends SheddingTable<PdkRules, PdkParams> {
  static override readonly parts: readonly PartClass[] = [OwnMoves, PdkRound];

  override readonly rules = pdkRules;
  protected override readonly replayedY = -95;
  override seatLayout = { 2: [0, 1], 3: [0, 1, 2] };
  override backgrounds: ClothChoices = {
    [RoomType.srf]: { key: "tableSrfBGIndex_PDK", count: 3, default: 1 },
    [RoomType.gold]: { key: "tableGoldBGIndex_PDK", count: 4, default: 4 },
  };

  get calls(): PdkCalls {
    return this.node.need("calls", PdkCalls);
  }

  get stakes(): Stakes {
    return this.node.need("stakes", Stakes);
  }

  /**
   * Only gold tables have great plays. What counts as highest depends on the deal of the variant,
   * so `dealOf` is asked with the room's own settings.
   */
  protected override isGreat(play: Play): boolean {
    return this.isGold() && isHighest(play, dealOf(this.room.sub_type, this.params.poke_type));
  }

  /** How many cards nobody got. */
  showRest(count: number): void {
    // With 0 the label is emptied, which also clears the number of an earlier round.
    this.node.need("rest", Label).string = count > 0 ? `剩余 ${count} 张` : "";
  }

  /** Turns them over for a moment, when the round is over. */
  async turnRest(cards: readonly number[]): Promise<void> {
    if (cards.length === 0) return;
    const row = this.#rest;
    row.outCard(this.rules.order(cards));
    // The row is cleared here only if the delay ran to its end. When `resetUI` has stopped it, the
    // row may already serve something new and must be left alone.
    if (await tween(row.node).delay(REST_SECONDS).finished()) row.reset();
  }

  get #rest(): PokerOutCardManager {
    return this.node.need("restCards/OutCardManager3", PokerOutCardManager);
  }

  /**
   * Stops the delay of `turnRest` before clearing the row.
   */
  override resetUI(): void {
    super.resetUI();
    Tween.stopAll(this.#rest.node);
    this.#rest.reset();
  }
}
