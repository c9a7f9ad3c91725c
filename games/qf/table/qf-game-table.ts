import { BundleInfo } from "#client/config/bundle-info";
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { Label } from "#engine";
import { TrickTable } from "#games/shared/poker/table/trick-table";
import type { RoomReply } from "#protocol/bodies/rooms";
import { RoomType } from "#protocol/const";
import { qfMessages } from "../messages";
import { qfRules } from "../rules/turn";
import { QfCalls } from "./calls";
import { CutDeck } from "./cut-deck";
import { OwnMoves } from "./own-moves";
import { QfRound } from "./round";

const cloths = { key: "tablePokerBGIndex_QF", count: 3, default: 1 };

/** Nothing but the edge of a card is seen: how many there are stands on the front one. */
export const PILED = 8;

/**
 * How much of each card is seen in the columns of the hand, where the player's cards land, and where plays have their names:
 * in replays, open hands lie close below them.
 */
const ROOM = {
  play: { columnStep: Number.POSITIVE_INFINITY, x: 290, nameY: -44 },
  replay: { columnStep: PILED, x: 0, nameY: -30 },
};

export class QFGameTable extends TrickTable {
  static override readonly parts: readonly PartClass[] = [OwnMoves, QfRound];

  override readonly messages = qfMessages;
  override readonly rules = qfRules;
  override music = "res/sounds/dtz/dtzBgm";
  override musicBundle = BundleInfo.POKER;
  protected override readonly replayedY = -95;
  override seatLayout = { 3: [0, 1, 2] };
  override backgrounds: ClothChoices = { [RoomType.srf]: cloths, [RoomType.gold]: cloths };

  get calls(): QfCalls {
    return this.node.need("calls", QfCalls);
  }
  get deck(): CutDeck {
    return this.node.need("deck", CutDeck);
  }

  /** How many cards lie at the bottom, whose points are somebody's in the end. */
  showBottom(count: number): void {
    const box = this.node.need("undealt");
    box.active = count > 0;
    box.need("count", Label).string = String(count);
  }

  /** Replays need room for the hands of the others. */
  override build(room: RoomReply): void {
    const { columnStep, x, nameY } = ROOM[this.isReplay() ? "replay" : "play"];
    this.hand.columnStep = columnStep;
    this.seatViews.get(0)!.node.x = x;
    for (const { node } of this.seatViews.values()) node.need("caption").y = nameY;
    super.build(room);
  }
}
