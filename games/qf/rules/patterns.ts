import { faceOf, groupByRank, isRun, runsOfLength } from "../../shared/poker/cards";
import { ACE, rankOf, TWO } from "./cards";

/** The pattern kinds. A bomb beats all the others, which only meet their own kind. */
export enum QFLogicType {
  ERROR = 0,
  CT_SINGLE = 1,
  DOUBLE = 2,
  DOUBLE_LINE = 3,
  CT_SINGLE_LINE = 4,
  CT_THREE_TAKE_DOUBLE = 5,
  CT_THREE_LINE_TAKE_DOUBLE = 6,
  BOMB = 7,
}

/** How the server describes a play, `roundCardLogicType` in its messages. */
export interface QFPlayDescriptor {
  /** 3 a three with two, 6 a plane, 7 a bomb; other numbers say nothing that the cards do not. */
  type: number;
  /** The rank of the play. Some servers put two more digits behind it: see {@link announcedRank}. */
  value: number;
}

/** What a set of cards is worth when it is played. */
export interface Play {
  kind: QFLogicType;
  /** The lowest rank of the play; of threes that carry cards, the lowest triple. */
  rank: number;
  size: number;
}

/**
 * Reads a play; the cards may come in any order. With `announced` set it also takes runs that begin with a low ace
 * or two and straights that end in a two, which another server may allow.
 */
export function classify(cards: readonly number[], announced = false): Play {
  const size = cards.length;
  const groups = groupByRank(cards, rankOf);
  const ranks = [...groups.keys()];
  const top = ranks.at(-1) ?? 0;
  const play = (kind: QFLogicType, rank = ranks[0] ?? 0): Play => ({ kind, rank, size });
  const inLine = (width: number, highest: number) => {
    if (ranks.some((rank) => groups.get(rank)!.length !== width)) return false;
    if (!announced) return top <= highest && isRun(ranks);
    return top <= TWO && (isRun(ranks) || isRun([...new Set(cards.map(faceOf))]));
  };

  if (size === 1) return play(QFLogicType.CT_SINGLE);
  if (ranks.length === 1 && size === 2) return play(QFLogicType.DOUBLE);
  if (ranks.length === 1 && size >= 4) return play(QFLogicType.BOMB);
  if (size >= 4 && inLine(2, TWO)) return play(QFLogicType.DOUBLE_LINE);
  if (size >= 5 && inLine(1, ACE)) return play(QFLogicType.CT_SINGLE_LINE);
  if (size > 0 && size % 5 === 0) {
    const triples = ranks.filter((rank) => rank <= TWO && groups.get(rank)!.length >= 3);
    const plane = runsOfLength(triples, size / 5).at(-1);
    if (plane && size === 5) return play(QFLogicType.CT_THREE_TAKE_DOUBLE, plane[0]);
    if (plane) return play(QFLogicType.CT_THREE_LINE_TAKE_DOUBLE, plane[0]);
  }
  return play(QFLogicType.ERROR);
}

/** True when `play` may follow `last`; after no play anything valid may. */
export function beats(play: Play, last: Play): boolean {
  if (play.kind === QFLogicType.ERROR) return false;
  if (last.kind === QFLogicType.ERROR) return true;
  if (play.kind !== last.kind) return play.kind === QFLogicType.BOMB;
  if (play.kind === QFLogicType.BOMB && play.size !== last.size) return play.size > last.size;
  return play.size === last.size && play.rank > last.rank;
}

/** The descriptor that a server sends with a play. */
export function describePlay(cards: readonly number[]): QFPlayDescriptor {
  const { kind, rank } = classify(cards);
  const types: Partial<Record<QFLogicType, number>> = {
    [QFLogicType.CT_SINGLE]: 1,
    [QFLogicType.DOUBLE]: 2,
    [QFLogicType.CT_THREE_TAKE_DOUBLE]: 3,
    [QFLogicType.DOUBLE_LINE]: 4,
    [QFLogicType.CT_THREE_LINE_TAKE_DOUBLE]: 6,
    [QFLogicType.BOMB]: 7,
    [QFLogicType.CT_SINGLE_LINE]: 8,
  };
  return { type: types[kind] ?? 0, value: rank };
}

/** The rank in a descriptor: 5 in 5 and in 503, 12 in 12 and in 1203. */
export const announcedRank = ({ value }: QFPlayDescriptor): number =>
  value < 100 ? value : Math.floor(value / 100);

/**
 * The kind of a play that a server has announced, with the descriptor's value or else the lowest card. Threes are
 * only known by their descriptor, because a server may let them carry fewer cards.
 */
export function getCardType(
  cards: readonly number[],
  descriptor?: QFPlayDescriptor,
): { cardType: QFLogicType; minValue: number } {
  const { BOMB, CT_SINGLE_LINE, CT_THREE_TAKE_DOUBLE, CT_THREE_LINE_TAKE_DOUBLE, ERROR } = QFLogicType;
  const { kind, rank } = classify(cards, true);
  const ofThrees = kind === CT_THREE_TAKE_DOUBLE || kind === CT_THREE_LINE_TAKE_DOUBLE;
  const cardType = ofThrees ? ERROR : kind;
  if (descriptor && kind !== BOMB && kind !== CT_SINGLE_LINE) {
    const announced = { 3: CT_THREE_TAKE_DOUBLE, 6: CT_THREE_LINE_TAKE_DOUBLE }[descriptor.type];
    return { cardType: announced ?? cardType, minValue: descriptor.value };
  }
  return { cardType, minValue: cardType === ERROR ? 0 : cards.find((card) => rankOf(card) === rank)! };
}
