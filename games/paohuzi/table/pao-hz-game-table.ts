import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import type { CardGroupType } from "#games/shared/zipai/codes";
import { columnsXi } from "#games/shared/zipai/columns";
import { PHZLogic } from "#games/shared/zipai/logic";
import { ZipaiAnswers } from "#games/shared/zipai/table/answers";
import { ZipaiTable } from "#games/shared/zipai/table/zipai-table";
import { getGameNameWithType, PHZSubGame, RoomType } from "#protocol/const";
import { ALL_NAMES } from "../rules/changde";
import { type PaohuziRoom, roomOf } from "../rules/room";
import { paohuziRules } from "../rules/rules";
import type { Params } from "../rules/variant";
import { PaohuziBets } from "./bets";
import { huNamesOf } from "./hu-names";
import { PaohuziRound } from "./round";

/** The zipai tables share their cloth. */
const CLOTHS = { key: "tableBGIndex", count: 4, default: 1 };

/** 十胡卡: whether the cards that others play can be won changes the whole game, so it stands on the cloth. */
const SHI_HU_KA: readonly number[] = [PHZSubGame.HYSHK, PHZSubGame.HSSHK];

/** The table of Paohuzi and of the WHZ games, for all their variants. */
export class PaoHZGameTable extends ZipaiTable<Params> {
  static override readonly parts: readonly PartClass[] = [PaohuziRound, ZipaiAnswers, PaohuziBets];

  override backgrounds: ClothChoices = { [RoomType.srf]: CLOTHS, [RoomType.gold]: CLOTHS };
  // Each town's gold rooms play in their own way, which nobody could guess from the general rules.
  override tellsGoldRules = true;
  override copiesLastRound = true;
  readonly #logic = new PHZLogic(() => this.room);

  /** What the room's options mean. */
  get rules(): PaohuziRoom {
    return roomOf(this.room.sub_type, this.playerCount, this.params);
  }

  override get huNames(): Readonly<Record<number, string>> {
    return huNamesOf(this.room.sub_type);
  }

  /** 剥皮 is another game for two than for three. */
  override get matchLength(): string {
    return this.room.sub_type === PHZSubGame.BOPI ? `${this.playerCount}人` : super.matchLength;
  }

  /** 常德跑胡子 can be played as 全名堂, which is a game of its own for gold. */
  protected override get clothName(): string {
    const { main_type, sub_type } = this.room;
    const isAll = sub_type === PHZSubGame.CDPHZ && this.params.wanfa_model === ALL_NAMES;
    return isAll ? getGameNameWithType(main_type, PHZSubGame.CDQMT) : super.clothName;
  }

  protected override get mainRule(): string {
    const { terms, winsPlayed } = this.rules;
    const least = `${terms.rules.minXi} 胡息起胡`;
    if (!SHI_HU_KA.includes(this.room.sub_type)) return least;
    return `${least} · ${winsPlayed ? "可胡放炮" : "不可放炮"}`;
  }

  override groupXi(typ: CardGroupType, first: number): number {
    return paohuziRules(this.room.sub_type).xi(typ, first);
  }

  override columnsXi(columns: readonly (readonly number[])[]): number {
    return columnsXi(columns, this.hand.style!, this.#logic);
  }
}
