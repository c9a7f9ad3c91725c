import { shuffled } from "../../shared/random";
import type { Shape } from "./complete";
import { MahjongHuType as Hu } from "./hu-types";
import { MahjongOperationType as Op } from "./operations";
import { SUIT_TILES } from "./tiles";

/** A permission that can hang on the hand: some rooms give it only to a seat without wildcards. */
export type When = "never" | "always" | "without laizi";

/** The kinds under which one sort of gang is offered and laid down. */
export interface GangKinds {
  /** Three in the hand and the tile that another seat discards. */
  ming: Op;
  /** Four in the hand. */
  an: Op;
  /** The fourth tile to an own peng. */
  peng: Op;
  /** Only for a seat that waits for its winning tile afterwards; its hand is fixed from then on. */
  opens?: boolean;
}

/** Points that a winning tile must have; an honour has ten. */
export interface LeastPoints {
  drawn: number;
  fed: number;
  /** For an own draw when a wildcard waits for its pair, so that any tile would do (金吊将). */
  free: number;
}

/** Everything in which the variants differ, for one round. */
export interface MahjongRules {
  /** The kinds of tiles in the wall with their numbers. */
  tiles: ReadonlyMap<number, number>;
  /** Tiles that count as any tile in this round. */
  laizi: readonly number[];
  /** Where the wildcard changes from round to round: the tiles of which one is turned up (see `forRound`). */
  laiziFrom: readonly number[];
  /** How many different tiles are wildcards then, if not one. */
  laiziCount?: number;
  /** Four equal wildcards make a concealed gang (杠耗子). */
  gangsLaizi?: boolean;
  /** The shape of an ordinary hand. */
  shape: Shape;
  /** The special hands that the variant knows. */
  hands: readonly Hu[];
  chi: boolean;
  peng: When;
  gangs: readonly GangKinds[];
  /** Winning on a discard. */
  dianPao: When;
  /** Winning on the tile that another seat adds to its peng. */
  qiangGang: When;
  /** Hands that score without winning, before the first discard and, for the last two kinds, later too. */
  startHands: readonly Op[];
  /** A winning hand must lack a suit (缺一门). */
  lacksSuit?: boolean;
  /** Of each suit that a winning hand has, it has so many tiles (硬三张). */
  fewestOfSuit?: number;
  /** The fewest points that the winning tile must have, by how it comes (扣点). */
  leastPoints?: LeastPoints;
  /** The middle of a run wins as such even if the hand waits for other tiles too (带砍算砍胡). */
  anyMiddle?: boolean;
  /** Only a seat that has declared that it waits can win (报听). */
  mustDeclare?: boolean;
  /** A seat with a fixed hand makes no gang that changes what it waits for. */
  keepsWaits?: boolean;
  /** A seat that can win must (有胡必胡). */
  mustHu?: boolean;
  /** Wildcards may not be discarded. */
  keepsLaizi?: boolean;
  /** How long a seat that let a win pass wins by its own draw only: until it draws, or all round. */
  guoHu: "turn" | "round";
  /** A gang that was let pass cannot be made later. */
  guoGang?: boolean;
  /** Tiles of the wall that nobody draws (留牌). */
  keepsBack?: number;
}

const GANG: GangKinds = { ming: Op.WIK_GANG_MING, an: Op.WIK_GANG_AN, peng: Op.WIK_GANG_PENG };

export const fourOf = (...kinds: (readonly number[])[]) => new Map(kinds.flat().map((tile) => [tile, 4]));

export const PLAIN: MahjongRules = {
  tiles: fourOf(SUIT_TILES),
  laizi: [],
  laiziFrom: [],
  shape: {},
  hands: [Hu.HU_QIANG_GANG],
  chi: false,
  peng: "always",
  gangs: [GANG],
  dianPao: "always",
  qiangGang: "always",
  startHands: [],
  guoHu: "turn",
};

/** An option that allows something never, always, or only to a seat without wildcards. */
export const whenOf = (option: number): When =>
  (["never", "always", "without laizi"] as const)[option] ?? "never";

export const QI_DUI: readonly Hu[] = [Hu.HU_QI_DUI, Hu.HU_HAO_HUA_QI_DUI];

/** The rules of the next round, with its wildcards turned up by `random` where the variant has changing ones. */
export function forRound(rules: MahjongRules, random: () => number): MahjongRules {
  const { laiziFrom, laiziCount = 1 } = rules;
  return laiziFrom.length === 0
    ? rules
    : { ...rules, laizi: shuffled(laiziFrom, random).slice(0, laiziCount) };
}

/** The wall in order, to be shuffled. */
export const wallOf = (rules: MahjongRules): number[] =>
  [...rules.tiles].flatMap(([tile, count]) => new Array<number>(count).fill(tile));
