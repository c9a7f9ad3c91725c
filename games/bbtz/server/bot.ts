import { without } from "../../shared/cards";
import { groupByRank, pointsOf } from "../../shared/poker/cards";
import { ACE } from "../../shared/poker/ranks";
import type { Tricks } from "../../shared/poker/rules/tricks";
import type { Random } from "../../shared/random";
import { type Opening, BBTZGameTablestatus as Status } from "../rules/opening";
import { type BBTZPlay, BBTZLogicType as Kind, logicValue, readPlay } from "../rules/plays";
import { type BBTZOptions, companyOf, JOKER } from "../rules/room";
import { splitHand } from "../rules/sorting";
import { bbtzRules } from "../rules/turn";

export interface BbtzRound extends Tricks {
  /** -1 until the questions are over */
  readonly banker: number;
  /** the hands as they were dealt */
  readonly dealt: readonly (readonly number[])[];
}

/** A bomb is well spent for so many points in the trick, which the two need more than the banker. */
const WORTH = { banker: 15, others: 10 };
/** And to stop a hand of no more cards, or when no more plays are left after it. */
const URGENT = { cards: 5, plays: 2 };
/** A partner's single or pair below the queen wouldn't hold the trick. */
const LOW = 12;

/** What a bot plays; no cards when it passes. It knows no more than its player can see. */
export function chooseCards(round: BbtzRound, rules: BBTZOptions): readonly number[] {
  const { hands, seat, standing, owner, pile, banker } = round;
  const hand = hands[seat]!;
  const offers = bbtzRules.offersFor({ hand, standing, room: rules });
  const last = offers.find(({ cards }) => cards.length === hand.length);
  if (last) return last.cards;

  const partner = companyOf(banker).partnerOf(seat);
  const against = hands.filter((_, other) => other !== seat && other !== partner);
  const fewest = Math.min(...against.map(({ length }) => length || Number.POSITIVE_INFINITY));
  if (standing.length === 0) return leadFrom(offers, fewest === 1).cards;

  const [best] = offers;
  if (!best) return [];
  const isOrdinary = best.kind < Kind.F510K;
  if (owner === partner) {
    const { kind, rank } = readPlay(standing)!;
    const helps = kind <= Kind.DOUBLE && rank < LOW && isOrdinary && best.rank <= ACE;
    return helps ? best.cards : [];
  }
  const isWorthIt =
    isOrdinary ||
    pointsOf(pile) >= (seat === banker ? WORTH.banker : WORTH.others) ||
    fewest <= URGENT.cards ||
    playsIn(without(hand, best.cards)!) <= URGENT.plays;
  return isWorthIt ? best.cards : [];
}

/** The first offer; past somebody with a single card no single, or the highest. */
function leadFrom(offers: readonly BBTZPlay[], isPressed: boolean): BBTZPlay {
  if (!isPressed) return offers[0]!;
  return offers.find(({ cards }) => cards.length > 1) ?? offers.at(-1)!;
}

/** In how many plays a hand could be led out. */
function playsIn(hand: readonly number[]): number {
  const { allMatrix, hand: ordinary } = splitHand(hand);
  return allMatrix.flat().length + groupByRank(ordinary, logicValue).size;
}

/** Cards are not known yet when players hammer: a bot does it now and then. */
const HAMMERS = 0.15;

/**
 * What a bot answers before the first card. Who banks with the joker wins three rounds of ten, even without a bomb, if
 * there are two high cards; with a bomb eight. Without the joker, two bombs win one of four. But against a banker they are
 * worth more than half of all rounds.
 */
export function saysYes({ status }: Opening, hand: readonly number[], random: Random): boolean {
  const { allMatrix, hand: ordinary } = splitHand(hand);
  const bombs = allMatrix.flat().filter(([card]) => card !== JOKER).length;
  switch (status) {
    case Status.HAMMER:
      return random() < HAMMERS;
    case Status.KING_SHOOT:
      return bombs > 0 || ordinary.filter((card) => logicValue(card) >= ACE).length > 1;
    case Status.BACK_SHOOT:
      return bombs > 2;
    default:
      return bombs > 1;
  }
}
