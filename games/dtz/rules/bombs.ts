/**
 * The sets that beat every ordinary play, weakest first: bomb, tongzi, and on top the xi or (with three packs) the
 * dizha. Each search takes what it finds out of the hand, because a card that serves a stronger set must not be
 * counted into a weaker one.
 */
import { without } from "../../shared/cards";
import { groupByRank, suitOf } from "../../shared/poker/cards";
import { equalCards, ordered, rankOf } from "../../shared/poker/ranks";
import type { PlayOptions } from "./plays";

/** What a search found, and the hand that is left, in order. */
export interface Taken {
  found: number[][];
  rest: number[];
}

const take = (hand: readonly number[], found: number[][]): Taken => ({
  found,
  rest: ordered(without(hand, found.flat())!),
});

/** Every card held exactly `size` times that beats the given rank, or the given suit of that rank. */
function takeEqual(hand: readonly number[], size: number, rank: number, suit: number): Taken {
  const beats = (card: number) => rankOf(card) > rank || (rankOf(card) === rank && suitOf(card) > suit);
  const found = equalCards(hand).filter((same) => same.length === size && beats(same[0]!));
  return take(
    hand,
    found.sort((a, b) => rankOf(a[0]!) - rankOf(b[0]!)),
  );
}

/** Xi: four times the same card. */
export const searchXi = (hand: readonly number[], rank = 0, suit = 0): Taken =>
  takeEqual(hand, 4, rank, suit);

/** Dizha: two cards of every suit of one rank. Third copies stay in the hand. */
export function searchDiZha(hand: readonly number[], rank = 0): Taken {
  const pairs = [...groupByRank(hand, rankOf)]
    .filter(([held]) => held > rank)
    .map(([, cards]) => equalCards(cards).flatMap((same) => (same.length < 2 ? [] : same.slice(0, 2))));
  return take(
    hand,
    pairs.filter(({ length }) => length === 8),
  );
}

/** Tongzi: three times the same card; the xi or dizha follow. */
export function searchTongZi(hand: readonly number[], room: PlayOptions, rank = 0, suit = 0): Taken {
  const top = room.jiFuPai === 3 ? searchDiZha(hand) : searchXi(hand);
  const { found, rest } = takeEqual(top.rest, 3, rank, suit);
  return { found: [...found, ...top.found], rest };
}

/**
 * Bombs: four or more of one rank, always all that the hand has left of it. More than `size` cards beat whatever
 * their rank, `size` cards only above `rank`. The stronger sets follow.
 */
export function searchBomb(hand: readonly number[], room: PlayOptions, rank = 0, size = 4): Taken {
  const strong = searchTongZi(hand, room);
  const bombs = [...groupByRank(strong.rest, rankOf)]
    .filter(([held, { length }]) => length >= 4 && (length > size || (length === size && held > rank)))
    .map(([, cards]) => cards)
    .sort((a, b) => a.length - b.length);
  const { found, rest } = take(strong.rest, bombs);
  return { found: [...found, ...strong.found], rest };
}
