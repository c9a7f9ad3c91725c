import { without } from "../../shared/cards";
import { groupByRank, pointsOf } from "../../shared/poker/cards";
import type { Tricks } from "../../shared/poker/rules/tricks";
import type { Random } from "../../shared/random";
import { type Opening, BBTZGameTablestatus as Status } from "../rules/opening";
import { type BBTZPlay, BBTZLogicType as Kind, logicValue } from "../rules/plays";
import { type BBTZOptions, companyOf } from "../rules/room";
import { splitHand } from "../rules/sorting";
import { bbtzRules } from "../rules/turn";

export interface BbtzRound extends Tricks {
  /** -1 until the questions are over */
  readonly banker: number;
  /** the hands as they were dealt */
  readonly dealt: readonly (readonly number[])[];
}

/** For as many points in the trick a bomb is well spent, and to stop a hand of no more cards. */
const WORTH = { points: 15, cards: 5 };

/** What a bot plays; no cards when it passes. It knows no more than its player can see. */
export function chooseCards(round: BbtzRound, rules: BBTZOptions): readonly number[] {
  const { hands, seat, standing, owner, pile, banker } = round;
  const hand = hands[seat]!;
  const offers = bbtzRules.offersFor({ hand, standing, rules });
  const playsLeft = (play: BBTZPlay) => fewestPlays(without(hand, play.cards)!);
  const last = offers.find(({ cards }) => cards.length === hand.length);
  if (last) return last.cards;
  if (standing.length === 0) return offers[0]!.cards;
  // A partner keeps the trick, unless the rest runs out after it.
  const [best] = offers;
  if (!best) return [];
  if (companyOf(banker).partnerOf(seat) === owner) return [];
  if (best.kind < Kind.F510K) return best.cards;
  const enemies = hands.filter((_, other) => other !== seat && companyOf(banker).partnerOf(seat) !== other);
  const isWorthIt =
    pointsOf(pile) >= WORTH.points ||
    enemies.some(({ length }) => length > 0 && length <= WORTH.cards) ||
    playsLeft(best) <= 2;
  return isWorthIt ? best.cards : [];
}

/** In how many plays a hand could be led out. */
function fewestPlays(hand: readonly number[]): number {
  const { allMatrix, hand: ordinary } = splitHand(hand);
  return allMatrix.flat().length + groupByRank(ordinary, logicValue).size;
}

/** Cards are not known yet when players hammer: a bot does it now and then. */
const HAMMERS = 0.15;

/** What a bot answers before the first card. */
export function saysYes({ status }: Opening, hand: readonly number[], random: Random): boolean {
  const bombs = splitHand(hand).allMatrix.flat().length;
  switch (status) {
    case Status.HAMMER:
      return random() < HAMMERS;
    case Status.LEI_DAO:
      return bombs > 2;
    default:
      return bombs > 1;
  }
}
