import { faceOf, type RankOf, Suit, suitOf } from "../../shared/poker/cards";

/** The highest value that may stand in a run; twos and the joker never do. */
export const ACE = 14;

/** The one joker, which played alone is the sky bomb. Its face bits read two, so only the suit tells it apart. */
export const JOKER = 0x42;

export const isJoker = (card: number): boolean => suitOf(card) === Suit.joker;

/** What a card counts in a pattern: 3 to 13, ace 14, two 15. Beside other cards the joker is one more two. */
export const logicValue: RankOf = (card) => (faceOf(card) < 3 ? faceOf(card) + 13 : faceOf(card));

/** The place of a card in every sorted row: as in a pattern, but the joker stands above the twos. */
export const sortValue: RankOf = (card) => logicValue(card) + (isJoker(card) ? 1 : 0);

/** Order of a hand on the table: joker, twos, aces, kings down to threes, spades first. */
export const highestFirst = (a: number, b: number): number => sortValue(b) - sortValue(a) || b - a;

/** Order in which patterns are read: threes first, diamonds first. */
export const lowestFirst = (a: number, b: number): number => highestFirst(b, a);
