import { without } from "../../shared/cards";
import { groupByRank } from "../../shared/poker/cards";
import { equalCards, ordered, rankOf } from "../../shared/poker/ranks";
import { searchDiZha } from "./bombs";
import type { PlayOptions } from "./plays";

/** The frame that a set wears in the hand, so that it stands out among fifty cards. */
export enum DTZHandPokerDiKuang {
  Wu = 0,
  TongZi = 1,
  Xi = 2,
  DiZha = 3,
}
const { Wu, TongZi, Xi, DiZha } = DTZHandPokerDiKuang;

export interface HandSet {
  cards: readonly number[];
  frame: DTZHandPokerDiKuang;
}

/** The loose cards of a rank, and then its sets, the strongest last. */
function setsOfRank(cards: readonly number[], { jiFuPai }: PlayOptions): HandSet[] {
  const diZha = jiFuPai === 3 ? searchDiZha(cards).found : [];
  const same = equalCards(ordered(without(cards, diZha.flat())!));
  const copies = (size: number, frame: DTZHandPokerDiKuang) =>
    same.filter(({ length }) => length === size).map((set): HandSet => ({ cards: set, frame }));
  const loose = same.filter(({ length }) => length < 3).flat();
  return [
    ...(loose.length > 0 ? [{ cards: loose, frame: Wu }] : []),
    ...copies(3, TongZi),
    ...copies(4, Xi),
    ...diZha.map((set) => ({ cards: set, frame: DiZha })),
  ];
}

/** Sorts a hand into its sets, from the lowest rank to the highest. */
export const groupHand = (hand: readonly number[], room: PlayOptions): HandSet[] =>
  [...groupByRank(hand, rankOf).values()].flatMap((cards) => setsOfRank(cards, room));

/** What a player shouldn't tear by accident: every set, and four loose cards of a rank or more. */
const bombsOf = (hand: readonly number[], room: PlayOptions): string[] =>
  groupHand(hand, room)
    .filter(({ cards, frame }) => frame !== Wu || cards.length > 3)
    .map(({ cards }) => cards.join());

/** Whether playing these cards tears one of the hand's bombs: it's neither what is played, nor is it there afterwards. */
export function checkBreakBomb(
  cards: readonly number[],
  hand: readonly number[],
  room: PlayOptions,
): boolean {
  const played = ordered(cards).join();
  const left = bombsOf(without(hand, cards) ?? [], room);
  return bombsOf(hand, room).some((bomb) => bomb !== played && !left.includes(bomb));
}
