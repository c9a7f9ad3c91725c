import { faceOf, groupByRank, isRun, longestRun, suitOf } from "../../shared/poker/cards";
import { ACE, isJoker, logicValue, lowestFirst } from "./cards";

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

/** What a set of cards is worth when it is played. */
export interface Play {
  kind: BBTZLogicType;
  /** Decides between plays of one kind: mostly the lowest value, for pure 510Ks the suit. */
  key: number;
  size: number;
  /** Values that stand in line: cards of a straight, pairs of a pair run, triples of a plane; else 1. */
  run: number;
  /** Decides between two same-suit straights or ground bombs that are otherwise equal; else 0. */
  suit: number;
  /** The cards that ride with a three or a four. */
  wing: number[];
}

/** Recognises a play; the cards may come in any order. */
export function classify(cards: readonly number[]): Play {
  const { ERROR, SINGLE, DOUBLE, DOUBLE_LINE, THREE, THREE_LINE, SI_DAI, SHUNZI } = BBTZLogicType;
  const { F510K, Z510K, BOMB, TONGHUASHUN, DIZHA, TIANZHA } = BBTZLogicType;

  const sorted = [...cards].sort(lowestFirst);
  const size = sorted.length;
  const groups = groupByRank(sorted, logicValue);
  const values = [...groups.keys()];
  const count = (value: number) => groups.get(value)!.length;
  const play = (kind: BBTZLogicType, more: Partial<Play> = {}): Play => {
    return { kind, key: values[0] ?? 0, size, run: 1, suit: 0, wing: [], ...more };
  };
  const carried = (kind: BBTZLogicType, value: number) =>
    play(kind, { key: value, wing: sorted.filter((card) => logicValue(card) !== value) });

  if (size === 0) return play(ERROR);
  if (size === 1) return play(isJoker(sorted[0]!) ? TIANZHA : SINGLE);
  if (values.length === 1 && size !== 3) return play(size === 2 ? DOUBLE : BOMB);

  const suit = suitOf(sorted[0]!);
  const oneSuit = sorted.every((card) => suitOf(card) === suit);
  const inLine = isRun(values) && values.at(-1)! <= ACE;
  const run = values.length;
  if (inLine && values.every((value) => count(value) === 2)) {
    return run < 4 ? play(DOUBLE_LINE, { run }) : play(DIZHA, { run, suit });
  }

  const three = values.find((value) => count(value) === 3);
  if (three && size <= 5) return carried(THREE, three);
  const four = values.find((value) => count(value) === 4);
  if (four && size <= 7) return carried(SI_DAI, four);

  if (sorted.map(faceOf).join() === "5,10,13") {
    return oneSuit ? play(Z510K, { key: 500 + suit }) : play(F510K, { key: 490 });
  }
  if (inLine && run === size && size >= 5) {
    return oneSuit ? play(TONGHUASHUN, { run, suit }) : play(SHUNZI, { run });
  }

  const plane = longestRun(values.filter((value) => count(value) >= 3 && value <= ACE));
  if (plane.length > 1 && size <= 5 * plane.length)
    return play(THREE_LINE, { key: plane[0]!, run: plane.length });
  return play(ERROR);
}

/** True when `play` may follow `last`. After no play, or one that nobody can read, anything valid may. */
export function beats(play: Play, last: Play): boolean {
  if (play.kind === BBTZLogicType.ERROR) return false;
  if (last.kind === BBTZLogicType.ERROR) return true;
  const special = play.kind >= BBTZLogicType.F510K;
  if (play.kind !== last.kind) return special && play.kind > last.kind;
  // Riders never count: a bare three follows a three with two, and a four with one follows a four with three.
  if (!special) return play.run === last.run && play.key > last.key;
  return (play.size - last.size || play.key - last.key || play.suit - last.suit) > 0;
}
