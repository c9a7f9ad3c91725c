import { BIG_JOKER, faceOf, pack52, SMALL_JOKER } from "../../shared/poker/cards";
import { SDH_Global } from "./sdh-global";
import { chalingTractor, inARow, type TractorRule } from "./tractor-rules";

/** What sets one game of the family apart. Ask this record, not the sub type. */
export interface SdhVariant {
  readonly family: "changsha" | "xiangtan" | "hengyang" | "king27" | "yueyang" | "chaling" | "nanxian";
  readonly players: 3 | 4;
  /** The values of an ordinary suit, strongest first. */
  readonly plain: readonly number[];
  /** The values that are trumps in every suit, weakest first. */
  readonly always: readonly number[];
  /** The suits of a round in which only the jokers are trumps, where the game has such a choice. */
  readonly noTrumps?: readonly number[];
  /** Whether the 6s are taken out of the pack. */
  readonly less6: boolean | "option";
  /** Which pairs make a tractor. */
  readonly tractor: TractorRule;
  /** Whether a led tractor must be answered with one: always, or only in rooms with the option `tan72`. */
  readonly answerTractor: "always" | "tan72";
  /** The 不洗牌 games deal the cards of the last round again without mixing them well. */
  readonly shuffled: boolean;
}

const CHANGSHA: SdhVariant = {
  family: "changsha",
  players: 4,
  plain: [1, 13, 12, 11, 10, 9, 8, 6, 5],
  always: [2, 7],
  less6: "option",
  tractor: inARow,
  answerTractor: "always",
  shuffled: true,
};
const XIANGTAN: SdhVariant = { ...CHANGSHA, family: "xiangtan", less6: true };
const KING27: SdhVariant = { ...CHANGSHA, family: "king27", players: 3, less6: false };
const YUEYANG: SdhVariant = { ...CHANGSHA, family: "yueyang", players: 3 };
const CHALING: SdhVariant = {
  ...CHANGSHA,
  family: "chaling",
  plain: [13, 12, 11, 10, 9, 8, 5],
  noTrumps: [13, 12, 11, 10, 9, 8, 7, 5, 2],
  less6: false,
  tractor: chalingTractor,
};

const VARIANTS: Readonly<Record<number, SdhVariant>> = {
  [SDH_Global.SDH_TYPE_CHANGSHA_1]: CHANGSHA,
  [SDH_Global.SDH_TYPE_CHANGSHA_2]: CHANGSHA,
  [SDH_Global.SDH_TYPE_CHANGSHA_2_NS]: { ...CHANGSHA, shuffled: false },
  [SDH_Global.SDH_TYPE_XIANG_TAN]: XIANGTAN,
  [SDH_Global.SDH_TYPE_XIANG_TAN_NS]: { ...XIANGTAN, shuffled: false },
  [SDH_Global.SDH_TYPE_27KING]: KING27,
  [SDH_Global.SDH_TYPE_27KING_NS]: { ...KING27, shuffled: false },
  [SDH_Global.SDH_TYPE_HYSDH]: { ...XIANGTAN, family: "hengyang" },
  [SDH_Global.SDH_TYPE_ZZEQG]: { ...CHALING, answerTractor: "tan72" },
  [SDH_Global.SDH_TYPE_ZZEQGEX]: CHALING,
  [SDH_Global.SDH_TYPE_YUEYANG]: YUEYANG,
  [SDH_Global.SDH_TYPE_YUEYANG_NS]: { ...YUEYANG, shuffled: false },
  [SDH_Global.SDH_TYPE_NANXIANMOLIUZI]: {
    ...CHANGSHA,
    family: "nanxian",
    plain: [1, 13, 12, 11, 9, 8, 7, 6, 5],
    always: [2, 10],
    less6: false,
  },
};

/** The variant of a room's sub type; an unknown one plays by the common rules. */
export const variantOf = (subType: number): SdhVariant => VARIANTS[subType] ?? CHANGSHA;

/** What a room plays by: its variant and the options that change the cards or the play. */
export interface SdhRoom {
  readonly variant: SdhVariant;
  readonly less6: boolean;
  readonly jokers: boolean;
  /** 二七鬼: equal pairs of 7s or 2s may join in a tractor. */
  readonly tan72: boolean;
}

/** The options of the room reply that matter to the rules. */
export interface SdhRoomParams {
  readonly less_6?: number;
  readonly DaXiaoWang?: number;
  readonly tan72?: number;
}

/** Room types that always play the full pack, whatever their options say: gold and match rooms. */
const FULL_PACK: readonly number[] = [2, 3];

/** Reads a room's rules once; everything else in this folder takes the result. */
export function sdhRoom(subType: number, params: SdhRoomParams = {}, roomType = 1): SdhRoom {
  const variant = variantOf(subType);
  const ownPack = !FULL_PACK.includes(roomType);
  return {
    variant,
    less6: variant.less6 === "option" ? ownPack && params.less_6 === 1 : variant.less6,
    jokers: !(ownPack && params.DaXiaoWang === 1),
    tan72: params.tan72 === 1,
  };
}

/** All cards of a room, in order: two packs without what the room leaves out. */
export function packOf({ variant, less6, jokers }: SdhRoom): number[] {
  const values = [...variant.plain, ...variant.always].filter((value) => !(less6 && value === 6));
  const pack = pack52().filter((card) => values.includes(faceOf(card)));
  if (jokers) pack.push(SMALL_JOKER, BIG_JOKER);
  return [...pack, ...pack];
}

/** How many cards everybody gets and how many lie at the bottom: at most 8, and the rest divides evenly. */
export function dealOf(room: SdhRoom): { hand: number; bottom: number } {
  const { players } = room.variant;
  const cards = packOf(room).length;
  const hand = Math.ceil((cards - 8) / players);
  return { hand, bottom: cards - hand * players };
}
