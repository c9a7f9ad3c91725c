import type { SdhParams } from "./params";
import { SDH_Color, SDH_Global } from "./sdh-global";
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
  /** The 不洗牌 games deal cards that aren't mixed well. */
  readonly shuffled: boolean;
  /**
   * The bids, each outbidding the one before, from the first one that a room allows. Falling ones are what the others
   * mustn't catch; rising ones what the banker has to keep, up to {@link ALL_TRICKS}.
   */
  readonly bids: { readonly first: number; readonly last: number; readonly step: number };
  /** What a bid multiplies the stakes by. `light` is the room's mark of 小光. */
  readonly level: (bid: number, light: number) => number;
  /** What else than a suit the banker may name in rooms with the option. */
  readonly moreTrumps: { readonly option: keyof SdhParams; readonly choices: readonly TrumpChoice[] } | null;
  /** What the bottom counts when somebody else wins the last trick with so many pairs in a row. */
  readonly tractorBottom: (pairs: number) => number;
  /** 冲关: a hand with very many 2s, 7s or jokers earns more, when its player banks with a low bid and wins. */
  readonly chongGuan: boolean;
  /** 拌禾: the banker may still give up after the trump is chosen, up to the first lead. */
  readonly givesUpLate: boolean;
  /** 投降: later, the banker may ask the others to end the round, or end it without asking. */
  readonly asksToGiveUp: boolean;
  /** How many times the greatest defeat counts for a banker who ends the round without asking. */
  readonly forcedTimes: number;
  /** 看牌器: in gold rooms players can look at the bottom while they bid. */
  readonly peeks: boolean;
  /** Whoever has only one play gets little time for it. */
  readonly hurriesForced: boolean;
  /** What a bid is called, where players don't say its points. */
  readonly nameOf: (bid: number) => string;
}

export interface TrumpChoice {
  /** a `SDH_Color` */
  readonly main: number;
  readonly name: string;
  /** Everybody tells how many trumps they hold then. */
  readonly tellsTrumps?: boolean;
}

/** 罩: no trick may be lost. */
export const ALL_TRICKS = 210;

/** How bold a bid is, from 0 to 2: the boldest ones begin at the mark of 小光. */
export const boldness = (bid: number, light: number): number => (bid >= 55 ? 0 : bid > light ? 1 : 2);

const CHANGSHA: SdhVariant = {
  family: "changsha",
  players: 4,
  plain: [1, 13, 12, 11, 10, 9, 8, 6, 5],
  always: [2, 7],
  less6: "option",
  tractor: inARow,
  answerTractor: "always",
  shuffled: true,
  bids: { first: 80, last: 5, step: -5 },
  level: (bid, light) => 2 ** boldness(bid, light),
  moreTrumps: {
    option: "Iswuzhu",
    choices: [{ main: SDH_Color.SDH_MAIN_COLOR_VALUE, name: "无主", tellsTrumps: true }],
  },
  tractorBottom: () => 4,
  chongGuan: false,
  givesUpLate: true,
  asksToGiveUp: true,
  forcedTimes: 2,
  peeks: true,
  hurriesForced: true,
  nameOf: String,
};
const XIANGTAN: SdhVariant = {
  ...CHANGSHA,
  family: "xiangtan",
  less6: true,
  bids: { first: 70, last: 5, step: -5 },
};
const KING27: SdhVariant = {
  ...CHANGSHA,
  family: "king27",
  players: 3,
  less6: false,
  level: (bid) => (bid >= 65 ? 1 : bid >= 45 ? 2 : 4),
  moreTrumps: null,
  tractorBottom: (pairs) => (pairs > 2 ? 8 : 4),
  chongGuan: true,
  givesUpLate: false,
  forcedTimes: 1,
};
const YUEYANG: SdhVariant = { ...CHANGSHA, family: "yueyang", players: 3 };
const CHALING: SdhVariant = {
  ...CHANGSHA,
  family: "chaling",
  plain: [13, 12, 11, 10, 9, 8, 5],
  noTrumps: [13, 12, 11, 10, 9, 8, 7, 5, 2],
  less6: false,
  tractor: chalingTractor,
  bids: { first: 150, last: ALL_TRICKS, step: 10 },
  level: () => 1,
  moreTrumps: {
    option: "wu_si_se",
    choices: [
      { main: SDH_Color.SDH_MAIN_COLOR_VALUE, name: "五色" },
      { main: SDH_Color.SDH_NO_MAIN_COLOR_VALUE, name: "四色" },
    ],
  },
  asksToGiveUp: false,
  nameOf: (bid) => (bid === ALL_TRICKS ? "罩" : String(bid)),
};

const VARIANTS: Readonly<Record<number, SdhVariant>> = {
  [SDH_Global.SDH_TYPE_CHANGSHA_1]: CHANGSHA,
  [SDH_Global.SDH_TYPE_CHANGSHA_2]: CHANGSHA,
  [SDH_Global.SDH_TYPE_CHANGSHA_2_NS]: { ...CHANGSHA, shuffled: false, peeks: false },
  [SDH_Global.SDH_TYPE_XIANG_TAN]: XIANGTAN,
  [SDH_Global.SDH_TYPE_XIANG_TAN_NS]: { ...XIANGTAN, shuffled: false, peeks: false },
  [SDH_Global.SDH_TYPE_27KING]: KING27,
  [SDH_Global.SDH_TYPE_27KING_NS]: { ...KING27, shuffled: false, peeks: false },
  [SDH_Global.SDH_TYPE_HYSDH]: {
    ...XIANGTAN,
    family: "hengyang",
    bids: { first: 90, last: 70, step: -5 },
    level: () => 1,
  },
  [SDH_Global.SDH_TYPE_ZZEQG]: { ...CHALING, answerTractor: "tan72", hurriesForced: false },
  [SDH_Global.SDH_TYPE_ZZEQGEX]: CHALING,
  [SDH_Global.SDH_TYPE_YUEYANG]: YUEYANG,
  [SDH_Global.SDH_TYPE_YUEYANG_NS]: { ...YUEYANG, shuffled: false },
  [SDH_Global.SDH_TYPE_NANXIANMOLIUZI]: {
    ...CHANGSHA,
    family: "nanxian",
    plain: [1, 13, 12, 11, 9, 8, 7, 6, 5],
    always: [2, 10],
    less6: false,
    bids: { first: 80, last: 70, step: -5 },
    level: (bid) => (85 - bid) / 5,
    nameOf: (bid) => String((85 - bid) / 5),
  },
};

/** The variant of a room's sub type; an unknown one plays by the common rules. */
export const variantOf = (subType: number): SdhVariant => VARIANTS[subType] ?? CHANGSHA;
