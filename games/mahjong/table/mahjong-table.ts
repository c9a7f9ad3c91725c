import { BundleInfo } from "#client/config/bundle-info";
import type { PartClass } from "#client/online/scene-listener";
import { GameTable } from "#client/table/game-table";
import { TableConnection } from "#client/table/table-connection";
import type { Node, Picture } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import { NetId } from "#protocol/const";
import { MjRound } from "./round";
import { viewSetting } from "./view";

/** Hears also when the server refuses a discard. */
class MjConnection extends TableConnection {
  override netServerError(error: BodyOf<typeof NetId.S2C_ERROR>): void {
    super.netServerError(error);
    if (error.netId === NetId.C2S_MJ_OUT_CARD || error.netId === NetId.C2S_MJ_OPERATE_REQUEST)
      (this.listener as MahjongTable).part(MjRound).refused();
  }
}

/** The table of all mahjong variants. */
export class MahjongTable extends GameTable {
  static override readonly parts: readonly PartClass[] = [MjConnection, MjRound];

  override music = "res/sounds/Background1";
  override musicBundle = BundleInfo.MAHJONG;

  /** Stands for the choice of the view in the settings. */
  viewIcon!: Picture;

  /** Friends have their tiles back at once, too. */
  override get endsAutoPlay(): boolean {
    return true;
  }

  override onLoad(): void {
    super.onLoad();
    this.settings = [viewSetting(this.viewIcon, this.part(MjRound))];
  }

  /** With the melds, and open after a round. */
  override get ownHand(): Node | null {
    return this.node.find("ownRow");
  }
}
