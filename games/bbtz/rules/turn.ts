import { without } from "../../shared/cards";
import { groupByRank, longestRun, runsOfLength, sortByRank } from "../../shared/poker/cards";
import { ACE, rankOf } from "../../shared/poker/ranks";
import { judgeBy } from "../../shared/poker/rules/judging";
import type { PlayRules, Turn as RulesTurn } from "../../shared/poker/rules/turn";
import { type BBTZPlay, beats, BBTZLogicType as Kind, logicValue, readPlay } from "./plays";
import type { BBTZOptions } from "./room";
import { type BBTZSortResult, splitHand } from "./sorting";

type Room = Pick<BBTZOptions, "K510Color" | "siDai">;
type Turn = RulesTurn<Room>;

const judgeAnyFour = judgeBy<Room, BBTZPlay>(readPlay, beats);

/** Three of a kind keep the cards that the player has picked to go along with them. */
export function withOwnRiders(hint: readonly number[], picked: readonly number[]): readonly number[] {
  const [rank, ...more] = new Set(hint.map(logicValue));
  const isThree = hint.length === 3 && more.length === 0;
  const isMeant = picked.filter((card) => logicValue(card) === rank).length === 3;
  return isThree && isMeant && (picked.length === 4 || picked.length === 5) ? picked : hint;
}

/** What the shared table and server need to know of the game's plays. */
export const bbtzRules: PlayRules<Room, BBTZPlay> = {
  order: (cards) => sortByRank(cards, rankOf),
  readPlay,
  judge(cards, turn) {
    const play = judgeAnyFour(cards, turn);
    const { siDai } = turn.room;
    const isTooMuch = typeof play !== "string" && play.kind === Kind.SI_DAI && cards.length > 4 + siDai;
    return isTooMuch ? `四张最多带${siDai}张` : play;
  },
  offersFor: (turn) =>
    (turn.standing.length > 0 ? hintsFor(turn) : leads(turn.hand)).map((cards) => readPlay(cards)!),
  playWithin(picked, _, raised) {
    const straight = readPlay(raised) ? [] : straightIn(raised);
    if (straight.length === 0 || straight.length === raised.length) return [];
    return [...without(picked, raised)!, ...straight];
  },
};

/**
 * What the hint button offers, one after the other: ordinary cards first, then special combinations whole, the weakest kind
 * first; nothing to who leads. `order` is the split in which the player sees the hand.
 */
export function hintsFor({ hand, standing, room: rules }: Turn, order = 0): number[][] {
  const target = readPlay(standing);
  if (!target) return [];
  const answers = answersIn(splitHand(hand, order), target, rules);
  // Another order may have broken the one combination that helps; order 0 keeps the strongest.
  return answers.length > 0 || order === 0 ? answers : answersIn(splitHand(hand), target, rules);
}

/** Plays to open a trick with: long ones first, then value by value from the threes up, special ones last. */
function leads(hand: readonly number[]): number[][] {
  const split = splitHand(hand);
  const groups = ordinaryGroups(split);
  const longest = (width: number, least: number, most: number) => {
    const run = longestRun(valuesHeld(groups, width)).slice(0, most);
    return run.length < least ? [] : [takeRun(groups, run, width)];
  };
  return [
    ...longest(3, 2, ACE),
    ...longest(1, 5, ACE),
    ...longest(2, 2, 3),
    ...groups.values(),
    ...split.allMatrix.flat().reverse(),
  ];
}

/**
 * The longest straight of five or more in a swipe, one card for each value, lowest first; of equal ones the
 * lowest. Without a straight the swipe itself.
 */
export function straightIn(cards: readonly number[]): number[] {
  const groups = groupByRank(cards, logicValue);
  for (let length = ACE; length >= 5; length--) {
    const [run] = runsOfLength(valuesHeld(groups, 1), length);
    if (run) return takeRun(groups, run, 1);
  }
  return [...cards];
}

type Groups = ReadonlyMap<number, number[]>;

/** The ordinary cards by value, diamonds first. */
const ordinaryGroups = (split: BBTZSortResult): Groups => groupByRank([...split.hand].reverse(), logicValue);

/** The values that may stand in a run and of which there are at least `width` cards. */
const valuesHeld = (groups: Groups, width: number): number[] =>
  [...groups.keys()].filter((value) => value <= ACE && groups.get(value)!.length >= width);

const takeRun = (groups: Groups, run: readonly number[], width: number): number[] =>
  run.flatMap((value) => groups.get(value)!.slice(0, width));

function answersIn(split: BBTZSortResult, last: BBTZPlay, room: Room): number[][] {
  const special = split.allMatrix.flat().reverse();
  const groups = ordinaryGroups(split);
  /** Values held exactly `count` times, above the last play, spades first. */
  const held = (count: number) =>
    [...groups]
      .filter(([value, group]) => value > last.rank && group.length === count)
      .map(([, group]) => [...group].reverse());
  const runs = (width: number) =>
    runsOfLength(valuesHeld(groups, width), last.run).filter((run) => run[0]! > last.rank);

  let ordinary: number[][] = [];
  // Pairs and triples are only broken when there is nothing special to play instead.
  let broken: number[][] = [];
  switch (last.kind) {
    case Kind.SINGLE:
      ordinary = held(1);
      broken = [...held(2), ...held(3)].map((group) => group.slice(0, 1));
      break;
    case Kind.DOUBLE:
      ordinary = held(2);
      broken = held(3).map((group) => group.slice(0, 2));
      break;
    case Kind.THREE:
      ordinary = held(3);
      break;
    case Kind.SHUNZI:
      ordinary = runs(1).map((run) => takeRun(groups, run, 1));
      break;
    case Kind.THREE_LINE:
      ordinary = runs(3).map((run) => takeRun(groups, run, 3));
      break;
    case Kind.DOUBLE_LINE:
      ordinary = runs(2).flatMap((run) => {
        const line = takeRun(groups, run, 2);
        // A run that starts in a triple is offered with either pair of it.
        const other = groups.get(run[0]!)!.slice(1);
        return other.length === 2 ? [line, [...other, ...line.slice(2)]] : [line];
      });
      break;
  }
  const answers = special.filter((group) => beats(readPlay(group)!, last, room));
  return [...ordinary, ...answers, ...(special.length > 0 ? [] : broken)];
}
