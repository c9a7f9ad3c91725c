import { without } from "../../shared/cards";
import { groupByRank, isRun, longestRun, suitOf } from "../../shared/poker/cards";
import { ACE, ordered, rankOf, TWO } from "../../shared/poker/many-packs/patterns";
import { type DTZParams, DTZLogicType as Kind, kindIn } from "./kinds";

/** A play as the server names it to everybody. */
export interface PlayDescriptor {
  type: Kind;
  /** The rank that counts, in its leading digits; read it with {@link rankOfPlay}. */
  value: number;
  /** Pairs of a double line, triples of a plane. */
  len?: number;
  /** How many cards were played. */
  cards_len?: number;
  /** How many cards a bomb has. */
  count?: number;
  cards: readonly number[];
}

/** The play to beat; an empty record when the player leads. */
export type ToBeat = PlayDescriptor | Record<string, never>;

/** Whether the player is free to open a new trick. */
export const leads = (toBeat: ToBeat): toBeat is Record<string, never> => !toBeat.type;

/** The rank of a play, of a line its lowest. The server may write more digits behind it (903 is a nine, 1403 an ace). */
export function rankOfPlay({ value }: Pick<PlayDescriptor, "value">): number {
  const digits = String(value);
  return Number(digits.slice(0, digits.length === 3 ? 1 : 2));
}

/** How many triples a three or a plane has, without the cards that it carries. */
export const triplesOf = (play: PlayDescriptor): number =>
  play.type === Kind.THREE ? 1 : play.len || Math.floor(play.cards.length / 3);

/** The ranks up to the two that `cards` hold at least three times, ascending. */
const tripleRanks = (cards: readonly number[]): number[] =>
  [...groupByRank(cards, rankOf)].flatMap(([rank, { length }]) => (rank <= TWO && length >= 3 ? [rank] : []));

/**
 * What `cards` are when a player leads with them; nothing when they are no play. Where threes may carry other cards,
 * the longest plane counts and everything else is carried, at most two cards for each triple.
 */
export function describePlay(cards: readonly number[], params: DTZParams): PlayDescriptor | undefined {
  const inOrder = ordered(cards);
  const play = { cards_len: cards.length, cards: inOrder };
  const type = kindIn(inOrder, params);
  if (type !== Kind.ERROR) {
    const count = type >= Kind.BOMB ? cards.length : 0;
    const len =
      type === Kind.DOUBLE_LINE ? cards.length / 2 : type === Kind.THREE_LINE ? cards.length / 3 : 0;
    return { ...play, type, value: rankOf(inOrder[0]!), len, count };
  }
  if (params.keDaiPai === 0 || cards.length === 0) return undefined;
  const triples = tripleRanks(cards);
  const plane = longestRun(triples.filter((rank) => rank <= ACE));
  const run = plane.length > 0 ? plane : triples;
  if (cards.length > 5 * run.length) return undefined;
  const isPlane = run.length > 1;
  return {
    ...play,
    type: isPlane ? Kind.THREE_LINE : Kind.THREE,
    value: run[0]!,
    len: isPlane ? run.length : 0,
    count: 0,
  };
}

/** A three or a plane of as many triples, higher, with no further triple among the cards that it carries. */
function beatsTriples(cards: readonly number[], last: PlayDescriptor, params: DTZParams): boolean {
  const length = triplesOf(last);
  const ranks = tripleRanks(cards);
  return (
    cards.length >= 3 * length &&
    cards.length <= (params.keDaiPai ? 5 : 3) * length &&
    ranks.length === length &&
    isRun(ranks) &&
    ranks[0]! > rankOfPlay(last) &&
    (length === 1 || ranks.at(-1)! <= ACE)
  );
}

/** Whether `cards`, in order and of a kind from BOMB on, beat the last play. */
function beatsAsBomb(cards: readonly number[], kind: Kind, last: PlayDescriptor): boolean {
  if (kind !== last.type) return kind > last.type;
  if (kind === Kind.BOMB && cards.length !== last.cards.length) return cards.length > last.cards.length;
  const higher = rankOf(cards[0]!) - rankOfPlay(last);
  return higher > 0 || (higher === 0 && kind !== Kind.BOMB && suitOf(cards[0]!) > suitOf(last.cards[0]!));
}

/**
 * Whether the play button may be pressed for this selection. Against singles, pairs and double lines it asks only for
 * the right number of cards and a high enough one, and leaves the rest to the server: see {@link isLegalPlay}.
 */
export function canShowOutBtn(
  selection: readonly number[],
  toBeat: ToBeat | undefined,
  params: DTZParams,
): boolean {
  if (!toBeat || selection.length === 0) return false;
  if (leads(toBeat)) return describePlay(selection, params) !== undefined;
  const cards = ordered(selection);
  const kind = kindIn(cards, params);
  if (kind >= Kind.BOMB) return beatsAsBomb(cards, kind, toBeat);
  if (toBeat.type >= Kind.BOMB) return false;
  if (toBeat.type === Kind.THREE || toBeat.type === Kind.THREE_LINE)
    return beatsTriples(cards, toBeat, params);
  const highest = rankOf(cards.at(-1)!);
  const isLine = toBeat.type === Kind.DOUBLE_LINE;
  const bar = rankOfPlay(toBeat) + (isLine ? toBeat.cards.length / 2 - 1 : 0);
  return cards.length === toBeat.cards.length && highest > bar && !(isLine && highest > ACE);
}

/** Whether a player who holds `cards` may play them here: the whole rule, for the server and for bots. */
export function isLegalPlay(cards: readonly number[], toBeat: ToBeat, params: DTZParams): boolean {
  if (!canShowOutBtn(cards, toBeat, params) || !describePlay(cards, params)) return false;
  if (leads(toBeat) || toBeat.type === Kind.THREE || toBeat.type === Kind.THREE_LINE) return true;
  const kind = kindIn(cards, params);
  return kind === toBeat.type || kind >= Kind.BOMB;
}

/** Stands between the triples of a play and the cards that they carry; drawn as a face-down card. */
export const SEPARATOR = -1;

/** The cards of a play in the order in which they lie on the table: threes and planes with their triples first. */
export function orderPlay(cards: readonly number[], play?: PlayDescriptor): number[] {
  const inOrder = ordered(cards);
  if (play?.type !== Kind.THREE && play?.type !== Kind.THREE_LINE) return inOrder;
  const lowest = rankOfPlay(play);
  const triples = Array.from({ length: triplesOf(play) }, (_, i) =>
    inOrder.filter((card) => rankOf(card) === lowest + i).slice(0, 3),
  );
  // After a reconnection the older plays of a trick come with the descriptor of the latest one.
  if (triples.some((triple) => triple.length < 3)) return inOrder;
  return [...triples.flat(), SEPARATOR, ...without(inOrder, triples.flat())!];
}
