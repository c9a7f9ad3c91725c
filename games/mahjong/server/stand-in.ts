import { NetId } from "#protocol/const";
import type { Answer } from "#server/game";
import { discards } from "../rules/actions";
import { MahjongOperationType as Op } from "../rules/operations";
import type { Offer } from "../rules/seat";
import type { Asking } from "./asking";
import { chooseDiscard, chooseOffer } from "./bot";
import type { Round } from "./round";

const answerWith = ({ action_id, relevant_card }: Offer): Answer => [
  NetId.C2S_MJ_OPERATE_REQUEST,
  { action: action_id, relevant_card },
];

function decline(asking: Asking, seat: number, discard: () => number): Answer {
  return asking.mayDiscard(seat)
    ? [NetId.C2S_MJ_OUT_CARD, { relevant_card: discard() }]
    : answerWith({ action_id: Op.WIK_NULL, relevant_card: 0 });
}

/** What a bot does, or the server for a player who is away. */
export function bestAnswer(asking: Asking, round: Round, seat: number): Answer {
  const sight = round.seenBy(seat);
  const offer = chooseOffer(sight, asking.of(seat));
  return offer ? answerWith(offer) : decline(asking, seat, () => chooseDiscard(sight));
}

/** The simplest legal answer. */
export function plainAnswer(asking: Asking, round: Round, seat: number): Answer {
  if (asking.mustTake(seat)) return answerWith(asking.of(seat)[0]!);
  return decline(asking, seat, () => discards(round.seats[seat]!, round.rules).at(-1)!);
}
