import { without } from "../../shared/cards";
import { groupByRank, isRun, longestRun, suitOf } from "../../shared/poker/cards";
import { ACE, equalCards, ordered, rankOf, TWO } from "../../shared/poker/ranks";
import type { RankedPlay } from "../../shared/poker/rules/judging";
import type { DTZOptions } from "./room";

/** Pattern kinds, numbered as the server names them. From BOMB on, a higher kind beats every lower one. */
export enum DTZLogicType {
  ERROR = 0,
  SINGLE = 1,
  DOUBLE = 2,
  THREE = 3,
  DOUBLE_LINE = 4,
  /** A plane: neighbouring threes. */
  THREE_LINE = 5,
  BOMB = 6,
  /** 筒子: the same card three times. */
  TONGZI = 7,
  /** 地炸: two of every suit of one rank; only with three packs. */
  DIZHA = 8,
  /** 喜: the same card four times. */
  XI = 9,
}
const { SINGLE, DOUBLE, THREE, DOUBLE_LINE, THREE_LINE, BOMB, TONGZI, DIZHA, XI } = DTZLogicType;

/** The options that change what is a play. */
export type PlayOptions = Pick<DTZOptions, "jiFuPai" | "keDaiPai">;

export interface DTZPlay extends RankedPlay {
  kind: DTZLogicType;
  /** Of a line its lowest. */
  rank: number;
  /** The pairs or threes that stand in line; else 1. */
  length: number;
}

/** The ranks up to the two that `cards` hold at least three times, ascending. */
const tripleRanks = (cards: readonly number[]): number[] =>
  [...groupByRank(cards, rankOf)].flatMap(([rank, { length }]) => (rank <= TWO && length >= 3 ? [rank] : []));

/** What cards of one rank are. */
function kindOfRank(cards: readonly number[], { jiFuPai }: PlayOptions): DTZLogicType {
  if (cards.length < 3) return cards.length === 1 ? SINGLE : DOUBLE;
  const copies = equalCards(cards).map((same) => same.length);
  if (copies.length === 1) return cards.length === 3 ? TONGZI : XI;
  if (cards.length === 3) return THREE;
  return jiFuPai === 3 && copies.length === 4 && copies.every((count) => count === 2) ? DIZHA : BOMB;
}

/**
 * The cards as a play; nothing when they are none. Where threes may take other cards along, the longest plane counts, with
 * at most two cards for each triple.
 */
export function readPlay(cards: readonly number[], room: PlayOptions): DTZPlay | undefined {
  if (cards.length === 0) return undefined;
  const inOrder = ordered(cards);
  const groups = [...groupByRank(inOrder, rankOf)];
  const ranks = groups.map(([rank]) => rank);
  const play = { rank: ranks[0]!, cards: inOrder, length: ranks.length };
  if (groups.length === 1) return { ...play, kind: kindOfRank(inOrder, room) };

  const isLineOf = (isSet: (cards: readonly number[]) => boolean) =>
    ranks.at(-1)! <= ACE && isRun(ranks) && groups.every(([, cards]) => isSet(cards));
  if (isLineOf(({ length }) => length === 2)) return { ...play, kind: DOUBLE_LINE };
  if (isLineOf((three) => kindOfRank(three, room) === THREE)) return { ...play, kind: THREE_LINE };

  const threes = room.keDaiPai ? tripleRanks(cards) : [];
  const plane = longestRun(threes.filter((rank) => rank <= ACE));
  const run = plane.length > 0 ? plane : threes;
  if (cards.length > 5 * run.length) return undefined;
  const body = run.flatMap((rank) => inOrder.filter((card) => rankOf(card) === rank).slice(0, 3));
  return {
    kind: run.length > 1 ? THREE_LINE : THREE,
    rank: run[0]!,
    cards: [...body, ...without(inOrder, body)!],
    length: run.length,
  };
}

/** True when `play` may be put on `standing`. */
export function beats(play: DTZPlay, standing: DTZPlay): boolean {
  const { kind, length, cards } = play;
  if (kind !== standing.kind) return kind >= BOMB && kind > standing.kind;
  const higher = play.rank - standing.rank;
  const longer = cards.length - standing.cards.length;
  if (kind === BOMB && longer !== 0) return longer > 0;
  if (kind === TONGZI || kind === XI) return (higher || suitOf(cards[0]!) - suitOf(standing.cards[0]!)) > 0;
  // An answer takes no further three along.
  if ((kind === THREE || kind === THREE_LINE) && tripleRanks(cards).length > length) return false;
  return length === standing.length && higher > 0;
}

/** How the server names a play to everybody. */
export const describePlay = ({ kind, rank, cards, length }: DTZPlay) => ({
  type: kind,
  value: rank,
  len: kind === DOUBLE_LINE || kind === THREE_LINE ? length : 0,
  cards_len: cards.length,
  count: kind >= BOMB ? cards.length : 0,
  cards: ordered(cards),
});
