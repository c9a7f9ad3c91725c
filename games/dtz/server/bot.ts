import { without } from "../../shared/cards";
import { groupByRank, pointsOf } from "../../shared/poker/cards";
import { equalCards, rankOf } from "../../shared/poker/ranks";
import type { companyOf } from "../../shared/poker/rules/sides";
import { beats, type DTZPlay, DTZLogicType as Kind, type PlayOptions, readPlay } from "../rules/plays";
import type { DTZOptions } from "../rules/room";
import type { DtzRound } from "../rules/round";
import { rewardOf } from "../rules/scoring";
import { dtzRules } from "../rules/turn";

/** What things are worth to a bot, in points. Found by playing some thousand rounds. */
const WORTH = {
  /** to have got rid of a rank */
  rank: 45,
  /** to lead the next trick, and the same when somebody is nearly out */
  lead: 10,
  lateLead: 40,
  /** What is better kept for later: the highest cards, a bomb and each card beyond its fourth, a set. */
  high: 30,
  bomb: 30,
  bombCard: 4,
  set: 45,
  /** to pass when there's only one opponent, who goes on at once */
  pass: -20,
  /** Offers come in the order in which a player would want to spend them: a later one has to bring so much more. */
  later: 70,
};
/** With so few cards, somebody is nearly out. */
const FEW = 10;
/** Whoever has so many more bombs than other plays has some to spare. */
const SPARE = 3;

/** What everybody at the table knows. */
interface Table {
  deck: readonly number[];
  room: DTZOptions;
  company: ReturnType<typeof companyOf>;
}

/**
 * What a bot plays; no cards when it passes. Of all offers it takes the first that is worth what it costs: sets that pay
 * wait until they are likely to take the trick, and partners are left alone. It knows no more than its player can see.
 */
export function chooseCards(round: DtzRound, { deck, room, company }: Table): readonly number[] {
  const { seat, hands, standing, owner, pile, taken, last } = round;
  const hand = hands[seat]!;
  const offers = dtzRules.offersFor({ hand, standing, room });
  const final = offers.find(({ cards }) => cards.length === hand.length);
  if (final || offers.length === 0) return final?.cards ?? [];

  const partner = company.partnerOf(seat);
  const unseen = without(deck, [...hand, ...pile, ...taken.flat()])!;
  const against = hands.flatMap(({ length }, i) => {
    if (i === seat || i === partner || length === 0) return [];
    // Who has passed already is less likely to answer.
    return { length, share: (length / unseen.length) * (last[i]?.length === 0 ? 0.7 : 1) };
  });
  const isLate = Math.min(hand.length, ...against.map(({ length }) => length)) <= FEW;
  const lead = isLate ? WORTH.lateLead : WORTH.lead;
  const held = groupByRank(hand, rankOf);
  const chanceToBeat = chances(unseen, room);

  // Nobody bombs a single six, but whose hand is nearly all bombs, or who has one opponent: he would go on at once.
  const isWorthless = standing.length > 0 && pointsOf(pile) === 0;
  // Nor is a second one spent on it.
  const isBombed = (readPlay(standing, room)?.kind ?? 0) >= Kind.BOMB;
  const hasToBeat = room.youPaiBiDa === 1;
  const saves =
    !hasToBeat && isWorthless && !isLate && against.length > 1 && (isBombed || !hasBombsToSpare(hand, room));
  const worths = offers
    .filter(({ kind }) => !saves || kind < Kind.BOMB)
    .map((play) => {
      const holds = against.reduce((all, { share }) => all * (1 - chanceToBeat(play, share)), 1);
      const reward = rewardOf(play, room);
      const points = pointsOf(play.cards);
      const gone = [...groupByRank(play.cards, rankOf)].filter(
        ([rank, { length }]) => held.get(rank)!.length === length,
      );
      const won = pointsOf(pile) + points + lead + reward;
      const cost = reward + costOf(play);
      return { play, worth: holds * won - (1 - holds) * points + gone.length * WORTH.rank - cost };
    });
  // What lies in a partner's trick is ours already.
  const isOurs = owner === partner;
  const pass = isOurs ? pointsOf(pile) + WORTH.lateLead : WORTH.pass / against.length ** 2;
  const least = Math.max(...worths.map(({ worth }) => worth)) - WORTH.later;
  const chosen = worths.find(
    ({ worth }) => worth >= least && (standing.length === 0 || hasToBeat || worth > pass),
  );
  return chosen?.play.cards ?? [];
}

function hasBombsToSpare(hand: readonly number[], rules: PlayOptions): boolean {
  const plays = dtzRules.offersFor({ hand, standing: [], room: rules });
  const bombs = plays.filter(({ kind }) => kind >= Kind.BOMB).length;
  return bombs >= plays.length - bombs + SPARE;
}

/** What the cards of a play could still do later. */
function costOf({ kind, rank, cards }: DTZPlay): number {
  if (kind > Kind.BOMB) return WORTH.set;
  if (kind === Kind.BOMB) return WORTH.bomb + WORTH.bombCard * (cards.length - 4);
  return WORTH.high * ((rank - 5) / 10) ** 2;
}

/** How likely somebody can beat a play who holds such a share of the unseen cards. */
function chances(unseen: readonly number[], room: PlayOptions) {
  const sets = equalCards(unseen).flatMap((same) =>
    [3, 4].flatMap((size) =>
      same.length < size ? [] : { size, count: same.length, set: readPlay(same.slice(0, size), room)! },
    ),
  );
  const ranks = [...groupByRank(unseen, rankOf)].map(([rank, { length: count }]) => ({ rank, count }));
  return (play: DTZPlay, share: number): number => {
    let misses = 1;
    const fear = (count: number, size: number) => {
      misses *= 1 - chanceOf(size, count, share);
    };
    for (const { set, count, size } of sets) if (beats(set, play)) fear(count, size);
    const { kind, rank, cards } = play;
    if (kind < Kind.BOMB)
      for (const other of ranks) {
        // Four cards are not thrown at every trick.
        fear(other.count, 5);
        if (other.rank > rank) fear(other.count, cards.length);
      }
    else if (kind === Kind.BOMB)
      for (const other of ranks) fear(other.count, cards.length + Number(other.rank <= rank));
    return 1 - misses;
  };
}

/** How likely somebody with such a share of the cards has at least `least` of `count` certain ones. */
function chanceOf(least: number, count: number, share: number): number {
  let chance = 0;
  let ways = 1;
  for (let held = 0; held <= count; held++) {
    if (held >= least) chance += ways * share ** held * (1 - share) ** (count - held);
    ways = (ways * (count - held)) / (held + 1);
  }
  return chance;
}
