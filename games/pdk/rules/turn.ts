import { without } from "../../shared/cards";
import { sortByRank } from "../../shared/poker/cards";
import { bombsOf, byUse, Kind, type Play, patternsOf, rankOf, readLastPlay, readPlay } from "./plays";
import type { PdkRules } from "./room";

/** What a player to act has before them. */
export interface Turn {
  hand: readonly number[];
  /** The play to beat; empty for a player who leads. */
  standing: readonly number[];
  rules: PdkRules;
  /** A card that the play must contain: the spade three that opens a round where the room asks for it. */
  must?: number;
}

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

/** The play that `cards` make in this turn, or nothing when the rules forbid them. */
export function legalPlay(cards: readonly number[], { hand, standing, rules, must }: Turn): Play | undefined {
  const rest = without(hand, cards);
  if (!rest || (must !== undefined && !cards.includes(must))) return undefined;
  const leads = standing.length === 0;
  const play = leads && rest.length === 0 ? readLastPlay(cards, rules) : readPlay(cards, rules);
  if (!play) return undefined;
  const bound = boundCards(hand, rules);
  if (!mayUseBombs(play) && cards.some((card) => bound.includes(card))) return undefined;
  if (leads) return play;
  const target = readLastPlay(standing, rules);
  return target && beats(play, target) ? play : undefined;
}

/**
 * What can be played, the best offer first; empty exactly when nothing can, and then a player who follows has to
 * pass. Plays that differ only in the cards that triples take along are one offer.
 */
export function offersFor({ hand, standing, rules, must }: Turn): Play[] {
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

  const whole = legalPlay(hand, { hand, standing, rules });
  const leads = [...(whole ? [whole] : []), ...bestLeadFirst(plays, hand), ...bombs];
  return leads.filter(
    (play) => (play === whole || play.cards.length < hand.length) && (!must || play.cards.includes(must)),
  );
}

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
