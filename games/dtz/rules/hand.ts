import { groupByRank } from "../../shared/poker/cards";
import { equalCards, rankOf } from "../../shared/poker/ranks";
import { searchDiZha } from "./bombs";
import { DTZLogicType, type PlayOptions, readPlay } from "./plays";

/** The frame that a card wears in the hand, so that strong sets stand out among fifty cards. */
export enum DTZHandPokerDiKuang {
  Wu = 0,
  TongZi = 1,
  Xi = 2,
  DiZha = 3,
}

export interface HandEntry {
  card: number;
  frame: DTZHandPokerDiKuang;
}

export interface HandGroups {
  /** Every card of the hand, lowest rank first; within a rank the loose cards before the framed ones. */
  entries: HandEntry[];
  /** The sets that a player should not tear by accident, at most one for each rank. */
  bombs: number[][];
}

const framed = (cards: readonly number[], frame: DTZHandPokerDiKuang): HandEntry[] =>
  cards.map((card) => ({ card, frame }));

function groupRank(cards: number[], room: PlayOptions): HandEntry[] {
  if (cards.length < 3) return framed(cards, DTZHandPokerDiKuang.Wu);
  const { found, rest } = room.jiFuPai === 3 ? searchDiZha(cards) : { found: [], rest: cards };
  if (found[0])
    return [...framed(rest, DTZHandPokerDiKuang.Wu), ...framed(found[0], DTZHandPokerDiKuang.DiZha)];
  const frameOf = (copies: number) =>
    copies < 3 ? DTZHandPokerDiKuang.Wu : copies === 3 ? DTZHandPokerDiKuang.TongZi : DTZHandPokerDiKuang.Xi;
  return equalCards(cards)
    .flatMap((same) => framed(same, frameOf(same.length)))
    .sort((a, b) => a.frame - b.frame);
}

/** The one set of a rank that counts as its bomb: its dizha, its only xi, its only tongzi, or else its loose cards. */
function bombOf(entries: readonly HandEntry[]): number[][] {
  const of = (frame: DTZHandPokerDiKuang) =>
    entries.filter((entry) => entry.frame === frame).map((entry) => entry.card);
  const diZha = of(DTZHandPokerDiKuang.DiZha);
  const xi = of(DTZHandPokerDiKuang.Xi);
  const tongZi = of(DTZHandPokerDiKuang.TongZi);
  const loose = of(DTZHandPokerDiKuang.Wu);
  if (diZha.length > 0) return [diZha];
  if (xi.length === 4) return [xi];
  if (tongZi.length === 3) return [tongZi];
  return loose.length > 3 ? [loose] : [];
}

/** Sorts a hand into its sets. Ranks with one or two cards keep the hand's own order. */
export function groupHand(hand: readonly number[], room: PlayOptions): HandGroups {
  const ranks = [...groupByRank(hand, rankOf).values()].map((cards) => groupRank(cards, room));
  return { entries: ranks.flat(), bombs: ranks.flatMap(bombOf) };
}

/**
 * Whether playing the selected cards tears one of the hand's sets. The frames tell which of several equal cards the
 * player took: the loose third copy beside a dizha may go, one out of the dizha may not.
 */
export function checkBreakBomb(
  selection: readonly HandEntry[],
  bombs: readonly (readonly number[])[],
  room: PlayOptions,
): boolean {
  const cards = selection.map((entry) => entry.card);
  const kind = readPlay(cards, room)?.kind;
  if (kind === DTZLogicType.XI || kind === DTZLogicType.DIZHA) return false;
  if (kind === DTZLogicType.TONGZI)
    return selection.some((entry) => entry.frame > DTZHandPokerDiKuang.TongZi);
  if (selection.some((entry) => entry.frame !== DTZHandPokerDiKuang.Wu)) return true;
  return bombs
    .filter((bomb) => readPlay(bomb, room)?.kind === DTZLogicType.BOMB)
    .some(
      (bomb) =>
        cards.some((card) => rankOf(card) === rankOf(bomb[0]!)) &&
        !(kind === DTZLogicType.BOMB && cards.length === bomb.length),
    );
}
