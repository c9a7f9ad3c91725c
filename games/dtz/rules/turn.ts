import { sortByRank, suitOf } from "../../shared/poker/cards";
import { ACE, rankOf } from "../../shared/poker/ranks";
import { judgeBy } from "../../shared/poker/rules/judging";
import type { PlayRules, Turn as RulesTurn } from "../../shared/poker/rules/turn";
import { searchBomb, searchDiZha, searchTongZi, searchXi } from "./bombs";
import {
  leadHints,
  searchDouble,
  searchDoubleLine,
  searchSingle,
  searchThree,
  searchThreeLine,
} from "./hints";
import { beats, type DTZPlay, DTZLogicType as Kind, type PlayOptions, readPlay } from "./plays";

type Turn = RulesTurn<PlayOptions>;

/** What can be played, in the order of the hint button; empty exactly when nothing can. */
const offersFor = (turn: Turn): DTZPlay[] => found(turn).map((cards) => readPlay(cards, turn.room)!);

function found({ hand, standing, room: rules }: Turn): number[][] {
  const target = readPlay(standing, rules);
  if (!target) return leadHints(hand, rules);
  const { rank, length, cards } = target;
  const suit = suitOf(cards[0]!);
  switch (target.kind) {
    case Kind.SINGLE:
      return searchSingle(hand, rules, rank);
    case Kind.DOUBLE:
      return searchDouble(hand, rules, rank);
    case Kind.THREE:
      return searchThree(hand, rules, rank);
    case Kind.DOUBLE_LINE:
      return searchDoubleLine(hand, rules, rank, length);
    case Kind.THREE_LINE:
      return searchThreeLine(hand, rules, rank, length);
    case Kind.BOMB:
      return searchBomb(hand, rules, rank, cards.length).found;
    case Kind.TONGZI:
      return searchTongZi(hand, rules, rank, suit).found;
    case Kind.DIZHA:
      return searchDiZha(hand, rank).found;
    default:
      return searchXi(hand, rank, suit).found;
  }
}

/** What the shared table and server need to know of the game's plays. */
export const dtzRules: PlayRules<PlayOptions, DTZPlay> = {
  order: (cards) => sortByRank(cards, rankOf),
  readPlay,
  judge: judgeBy(readPlay, beats),
  offersFor,
};

/**
 * Whether the play button lights up. Against singles, pairs and double lines as many cards with a high enough one among
 * them will do: who presses it is told what is wrong.
 */
export function canShowOutBtn(selection: readonly number[], turn: Turn): boolean {
  if (typeof dtzRules.judge(selection, turn) !== "string") return true;
  const target = readPlay(turn.standing, turn.room);
  if (!target || selection.length !== target.cards.length) return false;
  const highest = Math.max(...selection.map(rankOf));
  if (target.kind === Kind.DOUBLE_LINE) return highest <= ACE && highest >= target.rank + target.length;
  return (target.kind === Kind.SINGLE || target.kind === Kind.DOUBLE) && highest > target.rank;
}
