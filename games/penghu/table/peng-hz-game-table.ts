import { BundleInfo } from "#client/config/bundle-info";
import type { PartClass } from "#client/online/scene-listener";
import { ZipaiTable } from "#games/shared/zipai/table/zipai-table";
import { type Params, type PenghuRoom, penghuRoom } from "../rules/room";
import { PenghuAnswers } from "./answers";
import { PenghuBirds } from "./birds";
import { huNames } from "./hu-names";
import { PenghuRound } from "./round";

/** What a gold table is called, by its level; the stake follows. */
const LEVELS = ["新手场底分:", "初级场 底分:", "中级场 底分:", "高级场 底分:", "至尊场底分:"];

/** The table of Penghu. */
export class PengHZGameTable extends ZipaiTable<Params> {
  static override readonly parts: readonly PartClass[] = [PenghuRound, PenghuAnswers, PenghuBirds];

  override music = "res/sounds/bgm2";
  override musicBundle = BundleInfo.GAME;
  /** Of two players, the other one sits opposite. */
  override seatLayout = { 2: [0, 2], 3: [0, 1, 3], 4: [0, 1, 2, 3] };
  override coinsForPoints = true;
  override readonly huNames = huNames;
  override readonly worthName = "胡分";
  override readonly worthUnit = "分";

  /** What the room's options mean. */
  get rules(): PenghuRoom {
    return penghuRoom(this.playerCount, this.params);
  }

  override get stake(): string {
    const cnf = this.isGold() && this.roomInfo?.cnf;
    const level = cnf && LEVELS[cnf.lvl];
    return level ? level + cnf.base : "";
  }

  // Hands are worth what their names are.
  override groupXi(): undefined {}
  override columnsXi(): number {
    return 0;
  }
}
