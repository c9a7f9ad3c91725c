import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import type { CardGroupType } from "#games/shared/zipai/codes";
import { columnsXi } from "#games/shared/zipai/columns";
import { PHZLogic } from "#games/shared/zipai/logic";
import { ZipaiAnswers } from "#games/shared/zipai/table/answers";
import { ZipaiTable } from "#games/shared/zipai/table/zipai-table";
import { RoomType } from "#protocol/const";
import { type PaohuziParams, paohuziRules } from "../rules/rules";
import { PaohuziBets } from "./bets";
import { huNames } from "./hu-names";
import { PaohuziRound } from "./round";

/** The zipai tables share their cloth. */
const CLOTHS = { key: "tableBGIndex", count: 4, default: 1 };

/** The table of Paohuzi and of the WHZ games, for all their variants. */
export class PaoHZGameTable extends ZipaiTable {
  static override readonly parts: readonly PartClass[] = [PaohuziRound, ZipaiAnswers, PaohuziBets];

  override backgrounds: ClothChoices = { [RoomType.srf]: CLOTHS, [RoomType.gold]: CLOTHS };
  override readonly huNames = huNames;
  readonly #logic = new PHZLogic(() => this.room);

  protected override get mainRule(): string {
    return `${paohuziRules(this.room.sub_type, this.params as PaohuziParams).minXi} 胡息起胡`;
  }

  override groupXi(typ: CardGroupType, first: number): number {
    return paohuziRules(this.room.sub_type).xi(typ, first);
  }

  override columnsXi(columns: readonly (readonly number[])[]): number {
    return columnsXi(columns, this.hand.style!, this.#logic);
  }
}
