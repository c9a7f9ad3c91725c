import { without } from "../../shared/cards";
import { isRun, sortByRank } from "../../shared/poker/cards";
import type { PlayRules, Turn as RulesTurn } from "../../shared/poker/rules/turn";
import { bombsOf, byUse, Kind, type Play, patternsOf, rankOf, readLastPlay, readPlay } from "./plays";
import type { PdkRules } from "./room";

export type Turn = RulesTurn<PdkRules>;

const isBomb = (play: Play) => play.kind >= Kind.BOMB;

/** True when `play` may be put on `standing`. */
export function beats(play: Play, standing: Play): boolean {
  if (isBomb(play) && play.kind !== standing.kind) return play.kind > standing.kind;
  return (
    play.kind === standing.kind &&
    play.rank > standing.rank &&
    (isBomb(play) || play.cards.length === standing.cards.length)
  );
}

/** The cards that only a bomb may use: none where bombs may be split. The two jokers may always part. */
function boundCards(hand: readonly number[], rules: PdkRules): number[] {
  if (rules.splitBombs) return [];
  return bombsOf(hand, rules).flatMap(({ kind, cards }) => (kind === Kind.BOMB ? cards : []));
}

/** Four of a kind with three is built on a bomb, so it alone may use the cards of one. */
const mayUseBombs = (play: Play) => play.kind >= Kind.FOUR_TAKE_THREE;

/** The play that `cards` make in this turn, or the reason why they can't be played, in the words that players read. */
export function judge(cards: readonly number[], { hand, standing, room: rules, must }: Turn): Play | string {
  if (cards.length === 0) return "请选择要出的牌";
  const leads = standing.length === 0;
  const rest = without(hand, cards);
  const play = leads && rest?.length === 0 ? readLastPlay(cards, rules) : readPlay(cards, rules);
  if (!rest || (leads && !play)) return "牌型不正确";

  const target = readLastPlay(standing, rules);
  if (!play || (!leads && !(target && beats(play, target))))
    return play && play.kind === target?.kind && play.rank <= target.rank ? "牌型大小错误" : "牌型选择错误";

  const bound = boundCards(hand, rules);
  if (!mayUseBombs(play) && cards.some((card) => bound.includes(card))) return "炸弹不可拆";
  if (must !== undefined && !cards.includes(must)) return "首出黑桃三必出";
  return play;
}

/** The play that `cards` make in this turn, or nothing when the rules forbid them. */
export function legalPlay(cards: readonly number[], turn: Turn): Play | undefined {
  const play = judge(cards, turn);
  return typeof play === "string" ? undefined : play;
}

/** Whether the hand has anything to play. Who follows and has nothing must pass. */
export const canPlay = (turn: Turn): boolean => offersFor(turn).length > 0;

/**
 * What can be played, the best offer first; empty exactly when nothing can, and then a player who follows has to
 * pass. Plays that differ only in the cards that triples take along are one offer.
 */
export function offersFor({ hand, standing, room: rules, must }: Turn): Play[] {
  const free = without(hand, boundCards(hand, rules))!;
  const size = standing.length || undefined;
  const plays = [
    ...patternsOf(free, rules, size).filter((play) => !mayUseBombs(play)),
    ...patternsOf(hand, rules, size)
      .filter(mayUseBombs)
      .flatMap((play) => withEachFollower(play, hand)),
  ];
  const bombs = bombsOf(hand, rules);
  if (standing.length) {
    const target = readLastPlay(standing, rules);
    return [...cheapestFirst(plays, hand), ...bombs].filter((play) => target && beats(play, target));
  }

  const whole = legalPlay(hand, { hand, standing, room: rules });
  const leads = [...(whole ? [whole] : []), ...bestLeadFirst(plays, hand), ...bombs];
  return leads.filter(
    (play) => (play === whole || play.cards.length < hand.length) && (!must || play.cards.includes(must)),
  );
}

/** 报单: the next player holds a single card, and a single could let them go out. */
export const isLastCardOpen = (players: number, nextLeft: number, standing: readonly number[]): boolean =>
  players > 2 && nextLeft === 1 && standing.length < 2;

/**
 * The same offers while the last card is open, for whoever lets it through pays for everybody: first what a single can't
 * follow, then the singles from the highest down.
 */
export const stoppingOffersFor = (turn: Turn): Play[] =>
  sortedBy(offersFor(turn), (play) => [
    Number(mayUseBombs(play) && play.cards.length < turn.hand.length),
    Number(play.kind === Kind.SINGLE),
    play.kind === Kind.SINGLE ? -play.rank : 0,
  ]);

/** What the shared table and server need to know of the game's plays. */
export const pdkRules: PlayRules<PdkRules, Play> = {
  order: (cards) => sortByRank(cards, rankOf),
  readPlay: readLastPlay,
  judge,
  offersFor,
  playWithin,
};

/**
 * What a finger that has slid across the hand means: the largest play within the picked cards. Empty where they are to
 * stay as they are, for who taps card after card must not see them drop again.
 */
export function playWithin(picked: readonly number[], { standing, room: rules }: Turn): readonly number[] {
  if (picked.length < FEWEST_SWEPT || readLastPlay(picked, rules)) return [];
  const ranks = picked.map(rankOf);
  const lone = ranks.filter((rank) => ranks.indexOf(rank) === ranks.lastIndexOf(rank));
  const inPairs = lone.length === 1 && ranks.length === 2 * new Set(ranks).size - 1;
  if (inPairs && isRun([...new Set(ranks)])) return [];
  const plays = offersFor({ hand: picked, standing, room: rules }).map(({ cards }) => cards);
  const best = plays.reduce((most, play) => (play.length > most.length ? play : most), []);
  return standing.length || best.length >= FEWEST_SWEPT ? best : [];
}
const FEWEST_SWEPT = 4;

/** The same four of a kind with other followers, until every card of the hand has been offered once. */
function withEachFollower(play: Play, hand: readonly number[]): Play[] {
  const four = play.cards.slice(0, 4);
  const others = without(byUse(hand), four)!;
  const plays: Play[] = [];
  for (let from = 0; from < others.length; from += 3) {
    const start = Math.min(from, others.length - 3);
    plays.push({ ...play, cards: [...four, ...sortByRank(others.slice(start, start + 3), rankOf)] });
  }
  return plays;
}

/** How many ranks a play tears apart: it leaves cards behind that would be worth more together. */
function tornBy(play: Play, hand: readonly number[]): number {
  const left = new Set(without(hand, play.cards)!.map(rankOf));
  return new Set(play.cards.map(rankOf).filter((rank) => left.has(rank))).size;
}

function sortedBy(plays: readonly Play[], costs: (play: Play) => readonly number[]): Play[] {
  const keyed = plays.map((play) => ({ play, keys: costs(play) }));
  keyed.sort((a, b) => a.keys.map((key, i) => key - b.keys[i]!).find((difference) => difference) ?? 0);
  return keyed.map(({ play }) => play);
}

const cheapestFirst = (plays: readonly Play[], hand: readonly number[]) =>
  sortedBy(plays, (play) => [tornBy(play, hand), play.rank]);

/** Many low cards at once, and no four of a kind while there is anything else. */
const bestLeadFirst = (plays: readonly Play[], hand: readonly number[]) =>
  sortedBy(plays, (play) => [
    Number(mayUseBombs(play)),
    2 * tornBy(play, hand) - play.cards.length,
    -play.cards.length,
    play.rank,
  ]);
