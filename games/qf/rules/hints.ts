import { groupByRank, runsOfLength } from "../../shared/poker/cards";
import { ACE, rankOf, TWO } from "./cards";
import { announcedRank, getCardType, QFLogicType, type QFPlayDescriptor } from "./patterns";

/** The cards of a hand by rank, in the order of the hand. */
type Groups = ReadonlyMap<number, readonly number[]>;

/** The plays to offer against `last`: those of its kind, lowest first, then every bomb, the smallest first. */
export function findAnswers(
  hand: readonly number[],
  last: readonly number[],
  descriptor?: QFPlayDescriptor,
): number[][] {
  const { cardType, minValue } = getCardType(last, descriptor);
  const { bombs, loose } = takeBombs(hand);
  if (cardType === QFLogicType.BOMB) {
    const rank = rankOf(minValue);
    return bombs.filter(
      (bomb) => bomb.length > last.length || (bomb.length === last.length && rankOf(bomb[0]!) > rank),
    );
  }
  const byCards = !descriptor || cardType === QFLogicType.CT_SINGLE_LINE;
  const rank = byCards ? rankOf(minValue) : announcedRank(descriptor);
  return [...sameKind(loose, cardType, rank, last.length), ...bombs];
}

/** What the hint button offers to the player who leads: the bombs, or without any the single cards. */
export function leadHints(hand: readonly number[]): number[][] {
  const { bombs, loose } = takeBombs(hand);
  return bombs.length > 0 ? bombs : sameKind(loose, QFLogicType.CT_SINGLE, 0, 1);
}

/** What a bot may open with, kinds and sizes: what sheds many cards comes first. */
const OPENINGS: readonly [QFLogicType, number][] = [
  [QFLogicType.CT_THREE_LINE_TAKE_DOUBLE, 10],
  [QFLogicType.CT_SINGLE_LINE, 8],
  [QFLogicType.CT_SINGLE_LINE, 7],
  [QFLogicType.CT_SINGLE_LINE, 6],
  [QFLogicType.DOUBLE_LINE, 6],
  [QFLogicType.CT_SINGLE_LINE, 5],
  [QFLogicType.CT_THREE_TAKE_DOUBLE, 5],
  [QFLogicType.DOUBLE_LINE, 4],
  [QFLogicType.DOUBLE, 2],
  [QFLogicType.CT_SINGLE, 1],
];

/** Plays to open a trick with: the lowest of every kind, then the bombs. */
export function findLeads(hand: readonly number[]): number[][] {
  const { bombs, loose } = takeBombs(hand);
  return [...OPENINGS.flatMap(([kind, size]) => sameKind(loose, kind, 0, size).slice(0, 1)), ...bombs];
}

/** Bombs stay whole in every hint, so the other searches only see the `loose` ranks. */
function takeBombs(hand: readonly number[]): { bombs: number[][]; loose: Groups } {
  const groups = [...groupByRank(hand, rankOf)];
  return {
    bombs: groups
      .map(([, cards]) => cards)
      .filter((cards) => cards.length >= 4)
      .sort((a, b) => a.length - b.length),
    loose: new Map(groups.filter(([, cards]) => cards.length < 4)),
  };
}

/** The plays of one kind and size above `rank`, lowest first. */
function sameKind(hand: Groups, kind: QFLogicType, rank: number, size: number): number[][] {
  /** The first `width` cards of every run of `length` ranks that begins above `rank` and ends at most at `top`. */
  const runs = (width: number, length: number, top: number) => {
    const ranks = [...hand.keys()].filter(
      (held) => held > rank && held <= top && hand.get(held)!.length >= width,
    );
    return runsOfLength(ranks, length).map((run) => run.flatMap((held) => hand.get(held)!.slice(0, width)));
  };
  const any = Number.POSITIVE_INFINITY;
  switch (kind) {
    case QFLogicType.CT_SINGLE: {
      // Ranks held once come first: a pair is only broken when nothing else is left.
      const ones = runs(1, 1, any).filter(([card]) => hand.get(rankOf(card!))!.length === 1);
      return [...ones, ...runs(2, 1, any).map((pair) => pair.slice(0, 1))];
    }
    case QFLogicType.DOUBLE:
      return runs(2, 1, any);
    case QFLogicType.DOUBLE_LINE:
      return runs(2, size / 2, TWO);
    case QFLogicType.CT_SINGLE_LINE:
      return runs(1, size, ACE);
    case QFLogicType.CT_THREE_TAKE_DOUBLE:
    case QFLogicType.CT_THREE_LINE_TAKE_DOUBLE:
      return size % 5 > 0
        ? []
        : runs(3, size / 5, TWO).flatMap((body) => withRiders(hand, body, (size / 5) * 2));
    default:
      return [];
  }
}

/**
 * A body of triples with every choice of `count` other cards, the lowest first. Two choices of the same ranks are one
 * hint, so this walks the ranks and how many cards to take of each, not the cards.
 */
function withRiders(hand: Groups, body: readonly number[], count: number): number[][] {
  const others = [...hand.values()].filter((cards) => !body.includes(cards[0]!));
  /** How many cards the ranks from each position on still hold. */
  const left = others.map((_, i) => others.slice(i).flat().length);
  const hints: number[][] = [];
  const choose = (from: number, taken: readonly number[], missing: number) => {
    if (missing === 0) hints.push([...body, ...taken]);
    else if (missing <= (left[from] ?? 0)) {
      const cards = others[from]!;
      for (let take = Math.min(cards.length, missing); take >= 0; take--) {
        choose(from + 1, [...taken, ...cards.slice(0, take)], missing - take);
      }
    }
  };
  choose(0, [], count);
  return hints;
}
