import { copiesOf, without } from "../../shared/cards";
import { huTypes } from "./hu";
import { MahjongHuType as Hu } from "./hu-types";
import type { MahjongRules } from "./mahjong-rules";
import { meldTiles, type Weave } from "./melds";
import { lacking, lackingPairs } from "./reach";
import type { MahjongSeat } from "./seat";
import { countTiles, HIDDEN_TILE, isSuited, rankOf } from "./tiles";

/** A discard after which the hand waits, in the form in which the server tells it to the player. */
export interface TingData {
  out_card: number;
  Ting_cards: number[];
  /** How many of each winning tile the player has not seen yet. */
  Count_cards: number[];
  /** Every tile wins. */
  AllTing: boolean;
  /** 1 when one of the tiles makes a special hand. */
  hu_type: 0 | 1;
}

/** The faces of a seat's melds, the covered ones included. */
export const facesOf = (weaves: readonly Weave[]): number[] =>
  weaves.flatMap(({ weaveKind, centerCard }) =>
    (meldTiles(weaveKind, centerCard) ?? []).map((tile) => (tile === HIDDEN_TILE ? centerCard : tile)),
  );

/** The tiles that a seat can still get: all but those of which it holds every copy. */
function missing(cards: readonly number[], weaves: readonly Weave[], { tiles }: MahjongRules): number[] {
  const own = [...cards, ...facesOf(weaves)];
  return [...tiles].flatMap(([tile, copies]) => (copiesOf(own, tile) < copies ? [tile] : []));
}

const isOrphan = (tile: number): boolean => !isSuited(tile) || rankOf(tile) % 8 === 1;

/**
 * Whether a hand may lack just one tile, of whatever kind of hand the rules know. Most don't, and are spared the search
 * for it.
 */
function isNear(cards: readonly number[], { length: melds }: readonly Weave[], rules: MahjongRules): boolean {
  const hand = countTiles(cards, rules.laizi);
  if (lacking(hand, 4 - melds, { ...rules.shape, pair258: false }) < 2) return true;
  if (rules.hands.includes(Hu.HU_SI_HUN) && hand.wild > 2) return true;
  const eyes = cards.filter((tile) => isSuited(tile) && rankOf(tile) % 3 === 2);
  const orphans = cards.filter((tile) => isOrphan(tile) || rules.laizi.includes(tile));
  const most = cards.length - 1;
  return (melds === 0 && (lackingPairs(hand) < 2 || orphans.length >= most)) || eyes.length >= most;
}

/** Tiles with which a hand wins, each with what it wins with. The hand is one tile short of complete. */
function wins(cards: readonly number[], weaves: readonly Weave[], rules: MahjongRules): Map<number, Hu[]> {
  const found = new Map<number, Hu[]>();
  if (!isNear(cards, weaves, rules)) return found;
  for (const tile of missing(cards, weaves, rules)) {
    const types = huTypes([...cards, tile], weaves, rules, { from: "wall" });
    if (types.length > 0) found.set(tile, types);
  }
  return found;
}

/** The tiles for which a seat waits between its turns. */
export const waits = (
  { cards, weaves }: Pick<MahjongSeat, "cards" | "weaves">,
  rules: MahjongRules,
): number[] => [...wins(cards, weaves, rules).keys()];

/**
 * The discards after which a seat waits, at its turn. `open` are the tiles that lie open before it: all discards
 * and the others' melds.
 */
export function tingData(seat: MahjongSeat, rules: MahjongRules, open: readonly number[] = []): TingData[] {
  if (!isNear(seat.cards, seat.weaves, rules)) return [];
  const seen = [...seat.cards, ...facesOf(seat.weaves), ...open];
  return [...new Set(seat.cards)].flatMap((out_card) => {
    const cards = without(seat.cards, [out_card])!;
    const won = wins(cards, seat.weaves, rules);
    if (won.size === 0) return [];
    const Ting_cards = [...won.keys()];
    const unseen = (tile: number) => rules.tiles.get(tile)! - copiesOf(seen, tile);
    const special = [...won.values()].some(([type]) => type !== Hu.HU_ZI_MO);
    return {
      out_card,
      Ting_cards,
      Count_cards: Ting_cards.map((tile) => Math.max(0, unseen(tile))),
      AllTing: won.size === missing(cards, seat.weaves, rules).length,
      hu_type: special ? 1 : 0,
    };
  });
}
