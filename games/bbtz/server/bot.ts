import type { Tricks } from "../../shared/poker/rules/tricks";
import type { Random } from "../../shared/random";
import { type Opening, BBTZGameTablestatus as Status } from "../rules/opening";
import type { BBTZOptions } from "../rules/room";
import { splitHand } from "../rules/sorting";
import { bbtzRules } from "../rules/turn";

export interface BbtzRound extends Tricks {
  /** -1 until the questions are over */
  readonly banker: number;
  /** the hands as they were dealt */
  readonly dealt: readonly (readonly number[])[];
}

/** What a bot plays; no cards when it passes. */
export const chooseCards = ({ hands, seat, standing }: BbtzRound, rules: BBTZOptions): readonly number[] =>
  bbtzRules.offersFor({ hand: hands[seat]!, standing, rules })[0]?.cards ?? [];

/** Cards are not known yet when players hammer: a bot does it now and then. */
const HAMMERS = 0.15;

/** What a bot answers before the first card. */
export function saysYes(
  { status }: Opening,
  _seat: number,
  hand: readonly number[],
  random: Random,
): boolean {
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
