import { groupByRank, runsOfLength, sortByRank } from "../../shared/poker/cards";
import { ACE, ordered, rankOf, TWO } from "../../shared/poker/ranks";
import { judgeBy, type RankedPlay as Play } from "../../shared/poker/rules/judging";
import type { PlayRules, Turn as RulesTurn } from "../../shared/poker/rules/turn";
import { beats, QFLogicType as Kind, readPlay } from "./plays";

/** No option of a room changes the plays. */
type Turn = Omit<RulesTurn<unknown>, "room">;

/** What a leader thinks of, kinds and sizes: what sheds many cards comes first. */
const LEADS: readonly [kind: Kind, size: number][] = [
  [Kind.CT_THREE_LINE_TAKE_DOUBLE, 15],
  [Kind.CT_THREE_LINE_TAKE_DOUBLE, 10],
  ...[10, 9, 8, 7, 6].map((size): [Kind, number] => [Kind.CT_SINGLE_LINE, size]),
  [Kind.DOUBLE_LINE, 6],
  [Kind.CT_SINGLE_LINE, 5],
  [Kind.CT_THREE_TAKE_DOUBLE, 5],
  [Kind.DOUBLE_LINE, 4],
  [Kind.DOUBLE, 2],
  [Kind.CT_SINGLE, 1],
];

/**
 * What can be played, the best offer first; empty exactly when nothing can. Bombs stay whole and come last. Threes that
 * differ only in the cards that they take along are one offer.
 */
export function offersFor({ hand, standing }: Turn): Play[] {
  const { bombs, loose } = takeBombs(hand);
  if (standing.length > 0) return answers(bombs, loose, standing);
  return [...LEADS.flatMap(([kind, size]) => ofKind(loose, kind, 0, size).slice(0, 1)), ...bombs];
}

/** What the shared table and server need to know of the game's plays. */
export const qfRules: PlayRules<unknown, Play> = {
  order: (cards) => sortByRank(cards, rankOf),
  readPlay,
  judge: judgeBy(readPlay, beats),
  offersFor,
};

/** The cards of a hand by rank, from the lowest. */
type Groups = ReadonlyMap<number, readonly number[]>;

/** The bombs of a hand, the smallest first, and the other ranks. */
function takeBombs(hand: readonly number[]): { bombs: Play[]; loose: Groups } {
  const groups = [...groupByRank(ordered(hand), rankOf)];
  const bombs = groups.filter(([, cards]) => cards.length >= 4).sort(([, a], [, b]) => a.length - b.length);
  return {
    bombs: bombs.map(([rank, cards]) => ({ kind: Kind.BOMB, rank, cards })),
    loose: new Map(groups.filter(([, cards]) => cards.length < 4)),
  };
}

/** What beats `standing`: the plays of its kind, lowest first, then the bombs. Against what nobody can read, bombs do. */
function answers(bombs: readonly Play[], loose: Groups, standing: readonly number[]): Play[] {
  const target = readPlay(standing);
  if (!target) return [...bombs];
  const plays = ofKind(loose, target.kind, target.rank, standing.length);
  return [...plays, ...bombs.filter((bomb) => beats(bomb, target))];
}

/** The plays of one kind and size above `rank`, lowest first. */
function ofKind(hand: Groups, kind: Kind, above: number, size: number): Play[] {
  /** The first `width` cards of every run of `length` ranks that begins above `above` and ends at most at `top`. */
  const runs = (width: number, length: number, top: number): Play[] => {
    const ranks = [...hand.keys()].filter(
      (held) => held > above && held <= top && hand.get(held)!.length >= width,
    );
    return runsOfLength(ranks, length).map((run) => ({
      kind,
      rank: run[0]!,
      cards: run.flatMap((held) => hand.get(held)!.slice(0, width)),
    }));
  };
  const any = Number.POSITIVE_INFINITY;
  switch (kind) {
    case Kind.CT_SINGLE: {
      // A pair is only broken when nothing else is left.
      const plays = runs(1, 1, any);
      const isAlone = ({ rank }: Play) => hand.get(rank)!.length === 1;
      return [...plays.filter(isAlone), ...plays.filter((play) => !isAlone(play))];
    }
    case Kind.DOUBLE:
      return runs(2, 1, any);
    case Kind.DOUBLE_LINE:
      return runs(2, size / 2, TWO);
    case Kind.CT_SINGLE_LINE:
      return runs(1, size, ACE);
    case Kind.CT_THREE_TAKE_DOUBLE:
    case Kind.CT_THREE_LINE_TAKE_DOUBLE:
      return runs(3, size / 5, TWO).flatMap((play) => withRiders(hand, play, (size / 5) * 2));
    default:
      return [];
  }
}

/** Triples with the lowest of the other cards; nothing where there are too few. */
function withRiders(hand: Groups, play: Play, count: number): Play[] {
  const others = [...hand.values()].filter((cards) => !play.cards.includes(cards[0]!)).flat();
  return others.length < count ? [] : [{ ...play, cards: [...play.cards, ...others.slice(0, count)] }];
}
