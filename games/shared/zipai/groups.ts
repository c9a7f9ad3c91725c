/** Groups: the cards that belong together in a hand or lie open as a meld, and what they are worth. */
import { allEqual, BIG } from "./cards";
import { CardGroupType } from "./codes";

/** A group of cards as messages carry it. */
export interface ZipaiCardGroup {
  typ: CardGroupType;
  cards: number[];
  /** The one of them that a chi has taken from somebody else, or from the deck. */
  taken?: number;
  /** Its hu-xi, where somebody has counted it. */
  xi?: number;
}

/** Somebody has counted its hu-xi. */
export type CountedGroup = ZipaiCardGroup & { xi: number };

const T = CardGroupType;

/** Hu-xi of a group led by a small card and by a big one. */
const XI: Record<CardGroupType, readonly [small: number, big: number]> = {
  [T.T_JU123]: [3, 6],
  [T.T_JU2710]: [3, 6],
  [T.T_JU1510]: [3, 6],
  [T.T_CAN]: [3, 6],
  [T.T_WEI]: [3, 6],
  [T.T_COUWEI]: [3, 6],
  [T.T_PAO]: [6, 9],
  [T.T_TI]: [9, 12],
  [T.T_LONG]: [9, 12],
  [T.T_PENG]: [1, 3],
  [T.T_ZHA]: [1, 1],
  [T.T_JU]: [0, 0],
  [T.T_DUI]: [0, 0],
  [T.T_CHOU_WEI]: [0, 0],
};

/** Hu-xi of a group of this type whose first card is `first`. */
export const groupXi = (typ: CardGroupType, first: number): number => XI[typ][first > BIG ? 1 : 0];

/** True for the groups that a chi lays down. */
export const isChi = (typ: number): boolean =>
  ([T.T_JU, T.T_JU123, T.T_JU2710, T.T_JU1510] as number[]).includes(typ);

/** True for three or four equal cards. */
export const isSameCard = ({ cards }: Pick<ZipaiCardGroup, "cards">): boolean =>
  cards.length >= 3 && allEqual(cards);
