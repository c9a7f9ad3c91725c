import { BundleInfo } from "#client/config/bundle-info";
import type { PartClass } from "#client/online/scene-listener";
import { Label } from "#engine";
import type { Play } from "#games/shared/poker/rules/turn";
import { TrickTable } from "#games/shared/poker/table/trick-table";
import { dtzMessages } from "../messages";
import { type DTZPlay, orderPlay } from "../rules/plays";
import { inTeams } from "../rules/room";
import { dtzRules } from "../rules/turn";
import { DtzCalls } from "./calls";
import { OwnMoves } from "./own-moves";
import { dtzPhrases } from "./phrases";
import { DtzRound } from "./round";
import { DtzTeams } from "./teams";

const OWN_PLAYS_IN_REPLAY = -60;

export class DTZGameTable extends TrickTable {
  static override readonly parts: readonly PartClass[] = [OwnMoves, DtzTeams, DtzRound];

  override readonly messages = dtzMessages;
  override readonly rules = dtzRules;
  override music = "res/sounds/dtz/dtzBgm";
  override musicBundle = BundleInfo.POKER;
  override phrases = dtzPhrases;
  /** Between the plays of the others and the player's own, which then lie right above the hand. */
  override readonly replayRise = 170;
  /** The hand lies below everything else. */
  protected override readonly movesX = 0;

  #ownPlaysY: number | null = null;

  /** The bar of a replay stands where the points of the trick are, and pushes the own plays down to the hand. */
  clearTheBar(isRunning: boolean): void {
    this.points.show(null);
    const plays = this.node.need("Side0");
    this.#ownPlaysY ??= plays.y;
    plays.y = isRunning ? OWN_PLAYS_IN_REPLAY : this.#ownPlaysY;
  }

  /** How many cards nobody got: nobody knows which ones are out for good. */
  showStock(count: number): void {
    this.node.need("boards/stock", Label).string = count > 0 ? `未发 ${count} 张` : "";
  }

  /** 有牌必打: who can beat may not pass. */
  get mustBeat(): boolean {
    return Number(this.params.youPaiBiDa) === 1;
  }

  override get areTeams(): boolean {
    const { jiFuPai, geZiWeiDui } = this.params;
    return inTeams(this.playerCount, { jiFuPai: Number(jiFuPai), geZiWeiDui: Number(geZiWeiDui) });
  }

  /** What threes take along lies apart. */
  override layOf(play: Play): readonly number[] {
    return orderPlay(play as DTZPlay);
  }

  get calls(): DtzCalls {
    return this.node.need("calls", DtzCalls);
  }
}
