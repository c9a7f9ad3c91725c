import { isSpecial, Place, type RowPlace, type SSSCardGroup } from "./groups";
import { SSSLogicType } from "./rows";

/** What players call the kinds, from `WU_LONG` on. */
export const KIND_NAMES = [
  "乌龙",
  "对子",
  "两对",
  "冲三",
  "三条",
  "顺子",
  "同花",
  "葫芦",
  "铁支",
  "同花顺",
  "五同",
  "三同花",
  "三顺子",
  "六对半",
  "五对冲三",
  "四套冲三",
  "凑一色",
  "全小",
  "全大",
  "三分天下",
  "三同花顺",
  "十二皇族",
  "一条龙",
  "清龙",
];

/** A full house in the middle row. */
export const MIDDLE_HOUSE = "中道葫芦";

/** The name of a row, or of a whole special hand. Where it's rare, a kind has one of its own. */
export function kindName(kind: SSSLogicType, place: RowPlace = Place.back): string {
  if (kind === SSSLogicType.HU_LU && place === Place.middle) return MIDDLE_HOUSE;
  const isRare = kind === SSSLogicType.THREE && place === Place.front;
  return KIND_NAMES[(isRare ? SSSLogicType.CHONG_SAN : kind) - 1] ?? "";
}

/** Takes more than a point where it wins: everybody should see it. */
export const isGreat = (kind: SSSLogicType, place: RowPlace): boolean =>
  kind >= SSSLogicType.TIE_ZHI ||
  (kind === SSSLogicType.THREE && place === Place.front) ||
  (kind === SSSLogicType.HU_LU && place === Place.middle);

/** An arrangement in a few words: its kinds from the front row on, or the special hand that it is. */
export const kindNames = (rows: readonly SSSCardGroup[]): string[] =>
  isSpecial(rows)
    ? [kindName(rows[Place.back]!.cardsType)]
    : [Place.front, Place.middle, Place.back].map((place) => kindName(rows[place]!.cardsType, place));
