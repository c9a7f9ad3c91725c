import { groupByRank, sortByRank, suitOf } from "../../shared/poker/cards";
import { isFlush, rankOf } from "./rows";
import { choices, pick } from "./splits";

/** Straights from the lowest up, A-2-3-4-5 first, with every choice among equal ranks; each from its lowest card. */
function straightsIn(cards: readonly number[]): number[][] {
  const groups = groupByRank(cards, rankOf);
  groups.set(1, groups.get(14) ?? []);
  const starts = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10];
  return starts.flatMap((low) =>
    [0, 1, 2, 3, 4].reduce<number[][]>(
      (begun, step) => begun.flatMap((run) => (groups.get(low + step) ?? []).map((card) => [...run, card])),
      [[]],
    ),
  );
}

const flushesIn = (cards: readonly number[]): number[][] =>
  [0x00, 0x10, 0x20, 0x30].flatMap((suit) => {
    const suited = cards.filter((card) => suitOf(card) === suit);
    return choices(suited.length, 5).map((bits) => pick(suited, bits));
  });

/**
 * What the pattern buttons offer from a hand, one list for each button: pairs, two pairs, threes, straights,
 * flushes, full houses, fours, straight flushes, fives. A rank held three times is no pair, and so on.
 */
export function patternsIn(hand: readonly number[]): number[][][] {
  const cards = sortByRank(hand, rankOf);
  const groups = [...groupByRank(cards, rankOf).values()].reverse();
  const [pairs, threes, fours, fives] = [2, 3, 4, 5].map((size) =>
    groups.filter((group) => group.length === size),
  );
  const straights = straightsIn(cards);
  return [
    pairs!,
    pairs!.flatMap((high, i) => pairs!.slice(i + 1).map((low) => [...high, ...low])),
    threes!,
    straights.filter((run) => !isFlush(run)),
    flushesIn(cards),
    pairs!.length ? threes!.map((three) => [...three, ...pairs![0]!]) : [],
    // Four cards fill no row, so the last four are not worth a button.
    hand.length > 4 ? fours! : [],
    straights.filter(isFlush),
    fives!,
  ];
}
