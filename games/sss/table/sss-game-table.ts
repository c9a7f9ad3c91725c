import { HallNotice } from "#client/hall/marquee/hall-notice";
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { GameTable } from "#client/table/game-table";
import type { Node } from "#engine";
import { gameOf, RoomType } from "#protocol/const";
import { SSSPile } from "./pile";
import { SSSRound } from "./round";

/** What stays in sight while the player arranges, from the back to the front. */
const OVER_THE_TABLE = ["Background", "arranger", "lefttop", "right", "TuoGuan"];
/** Below all dialogs. */
const COVERED = -10;

/** The table of thirteen cards, for two to six players. */
export class SSSGameTable extends GameTable {
  static override readonly parts: readonly PartClass[] = [SSSRound];

  override seatLayout = {
    2: [0, 3],
    3: [0, 2, 4],
    4: [0, 2, 3, 4],
    5: [0, 1, 2, 4, 5],
    6: [0, 1, 2, 3, 4, 5],
  };

  override coinsForPoints = true;
  override ownerBegins = true;
  override music = "res/sounds/sss/13zhangBGM";

  override backgrounds: ClothChoices = {
    [RoomType.srf]: { key: "tableSrfBGIndex_SSS", count: 3, default: 1 },
    [RoomType.gold]: { key: "tableGoldBGIndex_SSS", count: 3, default: 1 },
  };

  get piles(): ReadonlyMap<number, SSSPile> {
    return this.perSeat("Pile", SSSPile);
  }

  /** The name at the table's edge says too little to friends who are invited, or read how a match has ended. */
  override getGameName(): string {
    const game = this.isSrf() ? gameOf(this.room.main_type, this.room.sub_type) : null;
    return game?.name ?? super.getGameName();
  }

  /** All that the scene has of its own; dialogs come later. */
  #things: readonly Node[] = [];

  override onLoad(): void {
    super.onLoad();
    this.#things = [...this.node.children];
  }

  /** Arranging takes the whole table: its cloth lies over everybody's seats meanwhile. */
  coverSeats(covered: boolean): void {
    for (const thing of this.#things)
      thing.zIndex = covered ? COVERED + 1 + OVER_THE_TABLE.indexOf(thing.name) : 0;
    this.node.need("right/chat").active = !covered;
    HallNotice.cover(this, covered);
  }

  override onDestroy(): void {
    super.onDestroy();
    HallNotice.cover(this, false);
  }
}
