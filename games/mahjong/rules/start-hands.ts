import { copiesOf } from "../../shared/cards";
import type { MahjongRules } from "./mahjong-rules";
import { MahjongOperationType as Op } from "./operations";
import { groupOf, rankOf, SUIT_TILES, MahjongTileCode as Tile } from "./tiles";

/** A hand that scores without winning the round, with the tiles that its owner shows for it. */
export interface ScoringHand {
  action_id: Op;
  cards: number[];
}

type Tiles = readonly number[];

/** `count` or more of each of the tiles: what is shown for them, or nothing. */
function held(cards: Tiles, count: number, tiles: Tiles): number[][] {
  const holds = (tile: number) => copiesOf(cards, tile) >= count;
  return tiles.every(holds) ? [tiles.flatMap((tile) => new Array<number>(count).fill(tile))] : [];
}

const ofSuit = (cards: Tiles, suit: number) => cards.filter((tile) => groupOf(tile) === suit);
const suits = (cards: Tiles) => [0, 1, 2].map((suit) => ofSuit(cards, suit));
const ofEyes = (cards: Tiles) => cards.filter((tile) => rankOf(tile) % 3 === 2);
const isLone = (tiles: Tiles, rank: number) => tiles.length === 1 && rankOf(tiles[0]!) === rank;

function twoTriplets(cards: Tiles): number[][] {
  const triplets = SUIT_TILES.flatMap((tile) => held(cards, 3, [tile]));
  return triplets.flatMap((triplet, i) => (i % 2 === 1 ? [[...triplets[i - 1]!, ...triplet]] : []));
}

function threePairsInARow(cards: Tiles): number[][] {
  const found: number[][] = [];
  for (const low of SUIT_TILES)
    if (rankOf(low) < 8 && !found.flat().includes(low))
      found.push(...held(cards, 2, [low, low + 1, low + 2]));
  return found;
}

/** Each kind with what is shown for it, once for every time that the hand has it. */
const KINDS: ReadonlyMap<Op, (cards: Tiles) => number[][] | boolean> = new Map<
  Op,
  (cards: Tiles) => number[][] | boolean
>([
  [Op.WIK_SI_XI, (cards) => SUIT_TILES.flatMap((tile) => held(cards, 4, [tile]))],
  [Op.WIK_LIU_LIU_SHUN, twoTriplets],
  [Op.WIK_JIE_JIE_GAO, threePairsInARow],
  [
    Op.WIK_SAN_TONG,
    (cards) => ofSuit(SUIT_TILES, 0).flatMap((low) => held(cards, 2, [low, low + 16, low + 32])),
  ],
  [Op.WIK_JTYV, (cards) => held(cards, 2, [Tile.B2, Tile.T2])],
  [Op.WIK_MHSN, (cards) => held(cards, 3, [Tile.B5])],
  // These are hands as a whole: all tiles are shown.
  [Op.WIK_BAN_BAN, (cards) => ofEyes(cards).length === 0],
  [Op.WIK_QUE_YI_SE, (cards) => suits(cards).some((suit) => suit.length === 0)],
  [Op.WIK_YI_ZHI_HUA, (cards) => [ofEyes(cards), ...suits(cards)].some((few) => isLone(few, 5))],
  [Op.WIK_YI_ZHI_NIAO, (cards) => isLone(ofSuit(cards, 2), 1)],
]);

/** All kinds of hands that score without winning. */
export const SCORING: readonly Op[] = [...KINDS.keys(), Op.WIK_ZTSX, Op.WIK_ZTLLS];

function find(kind: Op, cards: Tiles, action_id: Op): ScoringHand[] {
  const shown = KINDS.get(kind)?.(cards) ?? false;
  const all = typeof shown === "boolean" ? (shown ? [[...cards]] : []) : shown;
  return all.map((tiles) => ({ action_id, cards: tiles }));
}

/** The tiles that are shown for two hands together: one tile may belong to both. */
export function shownTogether(one: Tiles, other: Tiles): number[] {
  const left = [...one];
  const more = other.filter((tile) => {
    const at = left.indexOf(tile);
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
  return [...one, ...more];
}

/** What a dealt hand scores before the first discard (起手胡). */
export const startHands = (cards: Tiles, rules: MahjongRules): ScoringHand[] =>
  rules.startHands.flatMap((kind) => find(kind, cards, kind));

/** What the concealed tiles score during play (中途胡); tiles that have scored as the same kind do not again. */
export function laterHands(cards: Tiles, rules: MahjongRules, scored: readonly ScoringHand[]): ScoringHand[] {
  const kinds = [
    [Op.WIK_ZTSX, Op.WIK_SI_XI],
    [Op.WIK_ZTLLS, Op.WIK_LIU_LIU_SHUN],
  ] as const;
  return kinds.flatMap(([later, first]) => {
    if (!rules.startHands.includes(later)) return [];
    const used = scored.filter(({ action_id }) => action_id === later || action_id === first);
    const spent = new Set(used.flatMap((hand) => hand.cards));
    return find(
      first,
      cards.filter((tile) => !spent.has(tile)),
      later,
    );
  });
}
