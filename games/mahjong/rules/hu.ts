import { copiesOf, without } from "../../shared/cards";
import { hasStraight, isComplete, isGroups, type Shape, sevenPairs, thirteenOrphans } from "./complete";
import { MahjongHuType as Hu } from "./hu-types";
import type { MahjongRules, When } from "./mahjong-rules";
import { isChi, isConcealed, type Weave } from "./melds";
import { countTiles, groupOf, isSuited, rankOf, tilePoints } from "./tiles";

/** How a seat comes by its last tile. */
export interface Win {
  /** The seat's own draw, a discard, or a tile that another seat adds to its peng. */
  from: "wall" | "discard" | "gang";
  /** The tile was drawn, or discarded, right after a gang; a 补 of Changsha mahjong does not count as one. */
  afterGang?: boolean;
  /** The wall is empty: this was the last tile. */
  lastTile?: boolean;
  /** Nobody has moved yet but the banker: the dealt hand wins, or the banker's first discard. */
  opening?: boolean;
}

const TWINS = [Hu.HU_QI_DUI, Hu.HU_HAO_HUA_QI_DUI, Hu.HU_SHUANG_HAO_HUA_QI_DUI, Hu.HU_SAN_HAO_HUA_QI_DUI];

/** Special hands that come from how the last tile came. */
const BY_LAST_TILE: readonly (readonly [Hu, (win: Win) => boolean | undefined])[] = [
  [Hu.HU_TIAN, (win) => win.opening && win.from === "wall"],
  [Hu.HU_DI, (win) => win.opening && win.from === "discard"],
  [Hu.HU_GANG_SHANG_HUA, (win) => win.afterGang && win.from === "wall"],
  [Hu.HU_GANG_SHANG_PAO, (win) => win.afterGang && win.from === "discard"],
  [Hu.HU_QIANG_GANG, (win) => win.from === "gang"],
  [Hu.HU_HAI_DI_LAO_YUE, (win) => win.lastTile && win.from === "wall"],
  [Hu.HU_HAI_DI_PAO, (win) => win.lastTile && win.from === "discard"],
];

export const allows = (when: When, laizi: number): boolean =>
  when === "always" || (when === "without laizi" && laizi === 0);

/** How many tiles of a suit a hand has. */
const sizeOf = (suit: number, cards: readonly number[], weaves: readonly Weave[]): number =>
  copiesOf(cards.map(groupOf), suit) +
  3 * weaves.filter(({ centerCard }) => groupOf(centerCard) === suit).length;

/** Whether the last tile is the middle of a run: by itself the only one that would do (砍胡). */
function isMiddle(cards: readonly number[], { anyMiddle, shape, tiles }: MahjongRules): boolean {
  const last = cards.at(-1)!;
  const rest = isSuited(last) && without(cards, [last - 1, last, last + 1]);
  if (!rest || !isComplete(countTiles(rest), shape)) return false;
  const completes = (tile: number) => isComplete(countTiles([...cards.slice(0, -1), tile]), shape);
  return anyMiddle || [...tiles.keys()].filter(completes).length === 1;
}

/** Whether any tile would have done, because a wildcard has waited for its pair (金吊将). */
function isFree(cards: readonly number[], { laizi, shape }: MahjongRules): boolean {
  const { counts, wild } = countTiles(cards.slice(0, -1), laizi);
  return wild > 0 && isGroups({ counts, wild: wild - 1 }, shape);
}

function handTypes(cards: readonly number[], weaves: readonly Weave[], rules: MahjongRules, win: Win): Hu[] {
  if (cards.length + 3 * weaves.length !== 14) return [];
  const hand = countTiles(cards, rules.laizi);
  if (win.from === "discard" && !allows(rules.dianPao, hand.wild)) return [];
  if (win.from === "gang" && !allows(rules.qiangGang, hand.wild)) return [];

  // One tile of each meld tells enough: its suit and, where there are no runs, its rank.
  const real = [
    ...cards.filter((tile) => !rules.laizi.includes(tile)),
    ...weaves.map((weave) => weave.centerCard),
  ];
  const suits = new Set(real.filter(isSuited).map(groupOf));
  if (rules.lacksSuit && suits.size > 2) return [];
  if (rules.fewestOfSuit && [...suits].some((suit) => sizeOf(suit, cards, weaves) < rules.fewestOfSuit!))
    return [];

  const knows = (type: Hu) => rules.hands.includes(type);
  const runs = weaves.some((weave) => isChi(weave.weaveKind));
  const claimed = weaves.filter((weave) => !isConcealed(weave.weaveKind)).length;
  const types: Hu[] = [];

  // Hands that have a shape of their own, or need none.
  if (knows(Hu.HU_SI_HUN) && win.from === "wall" && hand.wild === 4) types.push(Hu.HU_SI_HUN);
  const fours = knows(Hu.HU_QI_DUI) ? sevenPairs(hand) : undefined;
  if (fours !== undefined) types.push(knows(Hu.HU_HAO_HUA_QI_DUI) ? TWINS[fours]! : Hu.HU_QI_DUI);
  if (knows(Hu.HU_SHI_SAN_YAO) && thirteenOrphans(hand)) types.push(Hu.HU_SHI_SAN_YAO);
  if (knows(Hu.HU_JIANG_JIANG) && !runs && real.every((tile) => isSuited(tile) && rankOf(tile) % 3 === 2))
    types.push(Hu.HU_JIANG_JIANG);
  if (knows(Hu.HU_PENG_PENG) && !runs && isComplete(hand, { noRuns: true })) types.push(Hu.HU_PENG_PENG);

  // Traits of any complete hand; with one of them every pair will do.
  const traits: Hu[] = [];
  if (knows(Hu.HU_QING_YI_SE) && suits.size === 1 && real.every(isSuited)) traits.push(Hu.HU_QING_YI_SE);
  if (knows(Hu.HU_QUAN_QIU_REN) && claimed === 4) traits.push(Hu.HU_QUAN_QIU_REN);
  const shape: Shape = traits.length > 0 ? { ...rules.shape, pair258: false } : rules.shape;
  if (types.length === 0 && !isComplete(hand, shape)) return [];

  types.push(...traits);
  if (knows(Hu.HU_YI_TIAO_LONG) && hasStraight(hand, rules.shape)) types.push(Hu.HU_YI_TIAO_LONG);
  if (knows(Hu.HU_MEN_QING) && claimed === 0) types.push(Hu.HU_MEN_QING);
  if (knows(Hu.HU_KAN) && isMiddle(cards, rules)) types.push(Hu.HU_KAN);
  if (knows(Hu.HU_JING_DIAO) && isFree(cards, rules)) types.push(Hu.HU_JING_DIAO);
  for (const [type, applies] of BY_LAST_TILE) if (knows(type) && applies(win)) types.push(type);
  if (types.length > 0) return types;
  return [win.from === "wall" ? Hu.HU_ZI_MO : Hu.HU_DIAN_PAO];
}

/** A win, and the points of the tile that has brought it. No types: the hand doesn't win. */
export interface Hand {
  types: Hu[];
  points: number;
}

/**
 * Where the last tile's points decide, a wildcard counts as the one that brings most. `worth` tells what a hand brings:
 * who only asks whether it wins needs none.
 */
export function handOf(
  cards: readonly number[],
  weaves: readonly Weave[],
  rules: MahjongRules,
  win: Win,
  worth: (hand: Hand) => number = ({ points }) => points,
): Hand {
  const last = cards.at(-1)!;
  const { leastPoints, laizi, tiles } = rules;
  if (!leastPoints) return { types: handTypes(cards, weaves, rules, win), points: tilePoints(last) };

  let best: Hand = { types: [], points: 0 };
  const isWild = laizi.includes(last);
  for (const tile of isWild ? tiles.keys() : [last]) {
    if (isWild && laizi.includes(tile)) continue;
    const types = handTypes([...cards.slice(0, -1), tile], weaves, rules, win);
    const points = tilePoints(tile);
    const drawn = types.includes(Hu.HU_JING_DIAO) ? leastPoints.free : leastPoints.drawn;
    if (types.length === 0 || points < (win.from === "wall" ? drawn : leastPoints.fed)) continue;
    const hand = { types, points };
    if (best.types.length === 0 || worth(hand) > worth(best)) best = hand;
  }
  return best;
}

/**
 * What a seat wins with: `cards` are its concealed tiles, the last one included. An ordinary hand gives
 * `HU_ZI_MO` or `HU_DIAN_PAO` alone, a special one its kinds, and no win an empty list.
 */
export const huTypes = (
  cards: readonly number[],
  weaves: readonly Weave[],
  rules: MahjongRules,
  win: Win,
): Hu[] => handOf(cards, weaves, rules, win).types;
