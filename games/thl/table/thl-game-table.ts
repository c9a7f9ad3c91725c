/*
 * Puts the table of this game together: its rules, messages, sounds, backgrounds and the parts
 * that run on it. The shared trick table does the work and asks here for what differs, such as
 * which plays are great and which cards to lay down. The calls and the points board are looked up
 * among the table's nodes whenever they are asked for.
 */
import { BundleInfo } from "#client/config/bundle-info";
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import type { Play } from "#games/shared/poker/rules/turn";
import { TrickTable } from "#games/shared/poker/table/trick-table";
import { RoomType } from "#protocol/const";
import { thlMessages } from "../messages";
import { THLLogicType } from "../rules/groups";
import type { THLOptions, ThlParams } from "../rules/room";
import { thlRules } from "../rules/turn";
import { ThlCalls } from "./calls";
import { GroupBoard } from "./group-board";
import { OwnMoves } from "./own-moves";
import { ThlRound } from "./round";
import { ThlTeams } from "./teams";

/** So many cards of a group lie in front of a player; its name tells how many there are. */
const SHOWN = 5;

/**
 * Both room types below use this one object, and with it the same key.
 */
const cloths = { key: "tablePokerBGIndex_THL", count: 3, default: 2 };

export class THLGameTable extends TrickTable<Pick<THLOptions, "ji_fu_pai">, ThlParams> {
  static override readonly parts: readonly PartClass[] = [OwnMoves, ThlTeams, ThlRound];

  override readonly messages = thlMessages;
  override readonly rules = thlRules;
  override music = "res/sounds/thl/thlBgm";
  override musicBundle = BundleInfo.POKER;
  override backgrounds: ClothChoices = { [RoomType.srf]: cloths, [RoomType.gold]: cloths };
  /** The hand lies below everything else. */
  protected override readonly movesX = 0;

  override get areTeams(): boolean {
    // Only a table of four has partners; with any other number everybody plays alone.
    return this.playerCount === 4;
  }

  get calls(): ThlCalls {
    return this.node.need("calls", ThlCalls);
  }
  override get points(): GroupBoard {
    return this.node.need("boards/points", GroupBoard);
  }

  protected override isGreat({ kind }: Play): boolean {
    return kind === THLLogicType.TONG_HUA;
  }

  override layOf({ cards }: Play): readonly number[] {
    // Of a group of 12 the first 5 are laid down; a shorter one lies there whole.
    return cards.slice(0, SHOWN);
  }
}
