import { without } from "../../shared/cards";
import { groupByRank, isRun, runsOfLength } from "../../shared/poker/cards";
import { ACE, ordered, rankOf, TWO } from "../../shared/poker/ranks";
import type { RankedPlay as Play } from "../../shared/poker/rules/judging";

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

/** The cards as a play. The lowest rank decides, of threes that of the lowest triple. */
export function readPlay(cards: readonly number[]): Play | undefined {
  const size = cards.length;
  const groups = groupByRank(ordered(cards), rankOf);
  const ranks = [...groups.keys()];
  const play = (kind: QFLogicType, rank = ranks[0]!): Play => ({
    kind,
    rank,
    cards: [...groups.values()].flat(),
  });
  const inLine = (width: number, highest: number) =>
    ranks.at(-1)! <= highest && isRun(ranks) && ranks.every((rank) => groups.get(rank)!.length === width);

  if (size === 0) return undefined;
  if (size === 1) return play(QFLogicType.CT_SINGLE);
  if (ranks.length === 1 && size !== 3) return play(size === 2 ? QFLogicType.DOUBLE : QFLogicType.BOMB);
  if (size >= 4 && inLine(2, TWO)) return play(QFLogicType.DOUBLE_LINE);
  if (size >= 5 && inLine(1, ACE)) return play(QFLogicType.CT_SINGLE_LINE);
  if (size % 5 > 0) return undefined;
  const threes = ranks.filter((rank) => rank <= TWO && groups.get(rank)!.length >= 3);
  const run = runsOfLength(threes, size / 5).at(-1);
  if (!run) return undefined;
  const body = run.flatMap((rank) => groups.get(rank)!.slice(0, 3));
  const kind = run.length > 1 ? QFLogicType.CT_THREE_LINE_TAKE_DOUBLE : QFLogicType.CT_THREE_TAKE_DOUBLE;
  return { kind, rank: run[0]!, cards: [...body, ...without(ordered(cards), body)!] };
}

/** True when `play` may be put on `standing`. */
export function beats(play: Play, standing: Play): boolean {
  if (play.kind !== standing.kind) return play.kind === QFLogicType.BOMB;
  const longer = play.cards.length - standing.cards.length;
  if (longer !== 0) return play.kind === QFLogicType.BOMB && longer > 0;
  return play.rank > standing.rank;
}

/** How the server names a play to everybody. */
export interface QFPlayDescriptor {
  type: number;
  /** The rank that decides. */
  value: number;
}

/** The server's numbers for the kinds. */
const TYPES: Readonly<Record<number, number>> = {
  [QFLogicType.CT_SINGLE]: 1,
  [QFLogicType.DOUBLE]: 2,
  [QFLogicType.CT_THREE_TAKE_DOUBLE]: 3,
  [QFLogicType.DOUBLE_LINE]: 4,
  [QFLogicType.CT_THREE_LINE_TAKE_DOUBLE]: 6,
  [QFLogicType.BOMB]: 7,
  [QFLogicType.CT_SINGLE_LINE]: 8,
};

export const describePlay = ({ kind, rank }: Play): QFPlayDescriptor => ({ type: TYPES[kind]!, value: rank });
