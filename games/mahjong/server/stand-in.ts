/*
 * Answers for seats whose player doesn't, with the same messages a player would send. `choiceOf`
 * gathers what one seat sees and is asked, from which `bestAnswer` picks; `plainAnswer` reads the
 * round directly and weighs nothing.
 */
import { NetId } from "#protocol/const";
import type { Answer } from "#server/game";
import { MahjongOperationType as Op } from "../rules/operations";
import type { Offer } from "../rules/seat";
import type { Asking } from "./asking";
import { chooseDiscard, chooseOffer, type Sight, spares } from "./bot";
import type { Round } from "./round";

const answerWith = ({ action_id, relevant_card }: Offer): Answer => [
  NetId.C2S_MJ_OPERATE_REQUEST,
  { action: action_id, relevant_card },
];

/** What somebody is asked, and sees. */
interface Choice extends Sight {
  offers: readonly Offer[];
  mayDiscard: boolean;
}

export const choiceOf = (asking: Asking, round: Round, seat: number): Choice => ({
  ...round.seenBy(seat),
  offers: asking.of(seat),
  mayDiscard: asking.mayDiscard(seat),
});

/**
 * A seat that has to discard can't simply refuse, so declining means a discard there. The tile
 * comes from a function so that it is worked out just when needed.
 */
const decline = (mayDiscard: boolean, discard: () => number): Answer =>
  mayDiscard
    ? [NetId.C2S_MJ_OUT_CARD, { relevant_card: discard() }]
    : answerWith({ action_id: Op.WIK_NULL, relevant_card: 0 });

/** What a bot does, or the server for a player who is away. */
export function bestAnswer({ offers, mayDiscard, ...sight }: Choice): Answer {
  const offer = chooseOffer(sight, offers);
  return offer ? answerWith(offer) : decline(mayDiscard, () => chooseDiscard(sight));
}

/** The simplest legal answer. */
export function plainAnswer(asking: Asking, round: Round, seat: number): Answer {
  // Where an offer must be taken, declining isn't open to the seat, so the first offer is
  // accepted.
  if (asking.mustTake(seat)) return answerWith(asking.of(seat)[0]!);
  return decline(asking.mayDiscard(seat), () => spares(round.seats[seat]!, round.rules).at(-1)!);
}
