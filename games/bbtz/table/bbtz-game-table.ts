/*
 * Fits the shared trick table to this game: the parts that run on it, its messages and rules, and
 * its look. Words and Stakes are plain data; the round works them out, and showWords and
 * showStakes pass them to the drawn nodes of a seat.
 */
import { Drawn } from "#client/framework/drawing";
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { Seats } from "#client/table/seats";
import type { Play } from "#games/shared/poker/rules/turn";
import { TrickTable } from "#games/shared/poker/table/trick-table";
import { RoomType } from "#protocol/const";
import { bbtzMessages } from "../messages";
import { BBTZLogicType } from "../rules/plays";
import type { BBTZOptions, BbtzParams } from "../rules/room";
import { bbtzRules } from "../rules/turn";
import { BbtzCalls } from "./calls";
import { OwnMoves } from "./own-moves";
import { BbtzRound } from "./round";

/** What a seat has said last, and where the joker is that it holds. */
export interface Words {
  text: string;
  isBold: boolean;
  /**
   * "shown" while the questions run, then "held" until the joker is played and "out" after that;
   * null draws no mark.
   */
  king: "shown" | "held" | "out" | null;
}
export class SeatWords extends Drawn<Words> {}

/** What was said before the first card, and how many times the stake this player plays for; 0 where it isn't one. */
export interface Stakes {
  seals: readonly string[];
  times: number;
}
export class SeatStakes extends Drawn<Stakes> {}

export class BBTZGameTable extends TrickTable<BBTZOptions, BbtzParams> {
  static override readonly parts: readonly PartClass[] = [OwnMoves, BbtzRound];

  override readonly messages = bbtzMessages;
  override readonly rules = bbtzRules;
  protected override readonly replayedY = -95;
  override seatLayout = { 3: [0, 1, 2] };
  override backgrounds: ClothChoices = {
    [RoomType.srf]: { key: "tableSrfBGIndex_BBTZ", count: 3, default: 1 },
    [RoomType.gold]: { key: "tableGoldBGIndex_BBTZ", count: 3, default: 1 },
  };

  protected override readonly movesX = 0;

  get calls(): BbtzCalls {
    return this.node.need("calls", BbtzCalls);
  }

  protected override isGreat({ kind }: Play): boolean {
    // This leans on the order of the kinds: BOMB and whatever is numbered above it are great, and
    // both 510K kinds must stay below.
    return kind >= BBTZLogicType.BOMB;
  }

  showWords(seat: number, words: Words): void {
    // The seat is counted from the player's own, which is 0, and is part of the node's name.
    this.node.need(`Words${seat}`, SeatWords).show(words);
  }

  showStakes(seat: number, stakes: Stakes): void {
    // Stakes hang under the seat's own player node, so that seat must exist in Seats.
    this.part(Seats).players.get(seat)!.node.need("stakes", SeatStakes).show(stakes);
  }
}
