import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { ZipaiAnswers } from "#games/shared/zipai/table/answers";
import { ZipaiTable } from "#games/shared/zipai/table/zipai-table";
import { RoomType } from "#protocol/const";
import { type Params, type PenghuRoom, penghuRoom } from "../rules/room";
import { PenghuBirds } from "./birds";
import { huNames } from "./hu-names";
import { PenghuRound } from "./round";

/** The zipai tables share their cloth. */
const CLOTHS = { key: "tableBGIndex", count: 4, default: 1 };

/** The table of Penghu. */
export class PengHZGameTable extends ZipaiTable<Params> {
  static override readonly parts: readonly PartClass[] = [PenghuRound, ZipaiAnswers, PenghuBirds];

  override backgrounds: ClothChoices = { [RoomType.srf]: CLOTHS, [RoomType.gold]: CLOTHS };
  override coinsForPoints = true;
  override readonly huNames = huNames;
  override readonly worthName = "胡分";
  override readonly worthUnit = "分";

  /** What the room's options mean. */
  get rules(): PenghuRoom {
    return penghuRoom(this.playerCount, this.params);
  }

  // Hands are worth what their names are.
  override groupXi(): undefined {}
  override columnsXi(): number {
    return 0;
  }
}
