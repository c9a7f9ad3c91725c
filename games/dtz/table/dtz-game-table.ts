import { BundleInfo } from "#client/config/bundle-info";
import type { PartClass } from "#client/online/scene-listener";
import { Seats } from "#client/table/seats";
import { Label, vec } from "#engine";
import { TrickTable } from "#games/shared/poker/table/trick-table";
import type { RoomReply } from "#protocol/bodies/rooms";
import { dtzMessages } from "../messages";
import type { PlayOptions } from "../rules/plays";
import { type DtzParams, inTeams } from "../rules/room";
import { dtzRules } from "../rules/turn";
import { DtzCalls } from "./calls";
import { OwnMoves } from "./own-moves";
import { dtzPhrases } from "./phrases";
import { DtzRound } from "./round";
import { DtzTeams } from "./teams";

/** From the middle of a portrait. */
const ABOVE = vec(0, 74);

export class DTZGameTable extends TrickTable<PlayOptions, DtzParams> {
  static override readonly parts: readonly PartClass[] = [OwnMoves, DtzTeams, DtzRound];

  override readonly messages = dtzMessages;
  override readonly rules = dtzRules;
  override music = "res/sounds/dtz/dtzBgm";
  override musicBundle = BundleInfo.POKER;
  override phrases = dtzPhrases;
  /** The hand lies below everything else. */
  protected override readonly movesX = 0;

  /** Three players have room above their portraits to read how many cards they hold. */
  override build(room: RoomReply): void {
    super.build(room);
    if (this.playerCount !== 3) return;
    for (const [seat, { left, node }] of this.seatViews)
      if (seat) left.node.parent!.position = node.pointFrom(this.part(Seats).players.get(seat)!.node, ABOVE);
  }

  /** How many cards nobody got: nobody knows which ones are out for good. */
  showStock(count: number): void {
    const stock = this.node.need("boards/points/stock", Label);
    stock.node.active = count > 0;
    stock.string = `未发 ${count} 张`;
  }

  /** 有牌必打: who can beat may not pass. */
  get mustBeat(): boolean {
    return this.params.youPaiBiDa === 1;
  }

  override get areTeams(): boolean {
    return inTeams(this.playerCount, this.params);
  }

  get calls(): DtzCalls {
    return this.node.need("calls", DtzCalls);
  }
}
