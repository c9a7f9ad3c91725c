import { NetId } from "#protocol/const";
import type { Answer, RoomOptions } from "#server/game";
import { OperationType } from "../codes";
import type { Choice } from "../round/claims";
import type { RoundTerms } from "../round/terms";
import { chooseCall, chooseCard, type ZipaiSight } from "./bot";
import type { Weights } from "./hand-value";

/** The question about the card in the middle, as its answer repeats it. */
export interface Offer {
  readonly action_flag: number;
  readonly relevant_card: number;
}

/** What a bot has to answer, and all that its player sees. */
export interface ZipaiQuestion<Params extends object = object> extends ZipaiSight {
  readonly options: Readonly<RoomOptions<Params>>;
  /** null for who has to play a card */
  readonly offer: Offer | null;
}

export const replyTo = (offer: Offer, choice: Choice): Answer => {
  const { action: action_id = OperationType.WIK_PASS, path: group = [] } = choice ?? {};
  return [NetId.C2S_PHZ_OPERATE_REQUEST, { ...offer, action_id, group }];
};

/** What a bot does, or the server for a player who is away. */
export function bestAnswer(question: ZipaiQuestion, terms: RoundTerms, weights: Weights): Answer {
  const { offer } = question;
  if (offer) return replyTo(offer, chooseCall(question, terms, weights));
  return [NetId.C2S_PHZ_OUT_CARD, { relevant_card: chooseCard(question, terms, weights) }];
}
