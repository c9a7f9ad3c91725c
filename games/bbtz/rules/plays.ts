import {
  faceOf,
  groupByRank,
  isRun,
  longestRun,
  type RankOf,
  sortByRank,
  suitOf,
} from "../../shared/poker/cards";
import { ACE, ordered, rankOf, TWO } from "../../shared/poker/ranks";
import type { RankedPlay } from "../../shared/poker/rules/judging";
import { type BBTZOptions, JOKER } from "./room";

/** The pattern kinds, weakest first. From `F510K` on they are special: each beats every kind below it. */
export enum BBTZLogicType {
  ERROR = 0,
  SINGLE = 1,
  DOUBLE = 2,
  DOUBLE_LINE = 3,
  THREE = 4,
  THREE_LINE = 5,
  SI_DAI = 6,
  SHUNZI = 7,
  F510K = 8,
  Z510K = 9,
  BOMB = 10,
  TONGHUASHUN = 11,
  DIZHA = 12,
  TIANZHA = 13,
}
const { SINGLE, DOUBLE, DOUBLE_LINE, THREE, THREE_LINE, SI_DAI, SHUNZI } = BBTZLogicType;
const { F510K, Z510K, BOMB, TONGHUASHUN, DIZHA, TIANZHA } = BBTZLogicType;

/** What a card counts in a pattern: beside other cards the joker is one more two. */
export const logicValue: RankOf = (card) => Math.min(rankOf(card), TWO);

export interface BBTZPlay extends RankedPlay {
  kind: BBTZLogicType;
  /** Values that stand in line: cards of a straight, pairs of a pair run, triples of a plane; else 1. */
  run: number;
  /** Decides between two 510Ks of one suit, two same-suit straights or two ground bombs that are otherwise equal; else 0. */
  suit: number;
}

/** The cards as a play; nothing when they are none. It lies on the table highest first, a 510K the other way round. */
export function readPlay(cards: readonly number[]): BBTZPlay | undefined {
  const sorted = ordered(cards);
  const size = sorted.length;
  const groups = groupByRank(sorted, logicValue);
  const values = [...groups.keys()];
  const count = (value: number) => groups.get(value)!.length;
  const play = (kind: BBTZLogicType, more: Partial<BBTZPlay> = {}): BBTZPlay => ({
    kind,
    rank: values[0]!,
    run: 1,
    suit: 0,
    cards: sortByRank(sorted, rankOf),
    ...more,
  });

  if (size === 0) return undefined;
  if (size === 1) return play(sorted[0] === JOKER ? TIANZHA : SINGLE);
  if (values.length === 1 && size !== 3) return play(size === 2 ? DOUBLE : BOMB);

  const suit = suitOf(sorted[0]!);
  const oneSuit = sorted.every((card) => suitOf(card) === suit);
  const inLine = isRun(values) && values.at(-1)! <= ACE;
  const run = values.length;
  if (inLine && values.every((value) => count(value) === 2)) {
    return run < 4 ? play(DOUBLE_LINE, { run }) : play(DIZHA, { run, suit });
  }

  const three = values.find((value) => count(value) === 3);
  if (three && size <= 5) return play(THREE, { rank: three });
  const four = values.find((value) => count(value) === 4);
  if (four && size <= 7) return play(SI_DAI, { rank: four });

  if (sorted.map(faceOf).join() === "5,10,13") {
    return oneSuit ? play(Z510K, { suit, cards: sorted }) : play(F510K, { cards: sorted });
  }
  if (inLine && run === size && size >= 5) {
    return oneSuit ? play(TONGHUASHUN, { run, suit }) : play(SHUNZI, { run });
  }

  const plane = longestRun(values.filter((value) => count(value) >= 3 && value <= ACE));
  if (plane.length > 1 && size <= 5 * plane.length)
    return play(THREE_LINE, { rank: plane[0]!, run: plane.length });
  return undefined;
}

/** True when `play` may be put on `standing`. */
export function beats(play: BBTZPlay, standing: BBTZPlay, room: Pick<BBTZOptions, "K510Color">): boolean {
  const isSpecial = play.kind >= F510K;
  if (play.kind !== standing.kind) return isSpecial && play.kind > standing.kind;
  // What rides along never counts: a bare three follows a three with two, and a four with one follows a four with three.
  if (!isSpecial) return play.run === standing.run && play.rank > standing.rank;
  if (play.kind === Z510K && !room.K510Color) return false;
  const longer = play.cards.length - standing.cards.length;
  return (longer || play.rank - standing.rank || play.suit - standing.suit) > 0;
}
