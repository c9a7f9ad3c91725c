import { without } from "../../shared/cards";
import { findDOUBLE_LINE, formOf, formsOf, isTractor, pairsOf } from "./forms";
import type { Order } from "./order";
import { dutyOf } from "./play";
import { SDHLogic } from "./sdh-global";

/** What the hand view shows a player who must follow. */
export interface SdhFollowHint {
  /** The hand has at least as many cards of the led colour as the lead. */
  bIsEnough: boolean;
  /** The form of the lead, a `SDHLogic`. */
  FirstOutCardType: number;
  /** The cards of `UpCardArr` go up by themselves and replace what was selected. */
  bAutoUp: boolean;
  UpCardArr: number[];
  /** The hand can answer in the lead's own form. */
  TheSameType: boolean;
  /** How many pairs there are to give when it cannot. */
  DoubleCount: number;
  /** Only the cards in these groups can be selected. */
  OutCardArr: number[][];
}

type Cards = readonly number[];

/** Which cards a follower may choose from, and which have to go and are raised already. */
export function followHint(order: Order, hand: Cards, lead: Cards): SdhFollowHint {
  const form = formOf(order, lead);
  const { own, enough, tractors } = dutyOf(order, hand, lead);
  const pairs = pairsOf(own).map((card) => [card, card]);
  const wanted = pairsOf(lead).length;

  const hint = (groups: readonly Cards[], raised?: Cards): SdhFollowHint => ({
    bIsEnough: enough,
    FirstOutCardType: form,
    bAutoUp: raised !== undefined,
    UpCardArr: [...(raised ?? [])],
    TheSameType: false,
    DoubleCount: 0,
    OutCardArr: groups.map((group) => [...group]),
  });

  if (!enough) return hint([hand], own.length > 0 ? own : undefined);

  const isSmall = form === SDHLogic.CT_SINGLE || form === SDHLogic.CT_DOUBLE;
  const answers = isSmall ? formsOf(order, own, lead.length) : tractors;
  if (answers.length > 0)
    return { ...hint(answers, answers.length === 1 ? answers[0] : undefined), TheSameType: true };

  const isMixed = form === SDHLogic.CT_THROW_SINGLE || form === SDHLogic.CT_ERROR;
  if (!isMixed && pairs.length >= wanted) {
    const DoubleCount = form === SDHLogic.CT_THROW_DOUBLE ? pairs.length : 0;
    return { ...hint(pairs, pairs.length === wanted ? pairs.flat() : undefined), DoubleCount };
  }
  const pairsMustGo = pairs.length <= wanted && (isMixed || pairs.length > 0);
  const raised = own.length === lead.length ? own : pairsMustGo ? pairs.flat() : undefined;
  return { ...hint([own], raised), DoubleCount: pairs.length };
}

/** Whether the player breaks up a tractor with a legal play, of their own will: what has to go is no choice. */
export function breaksTractor(order: Order, hand: Cards, lead: Cards, play: Cards): boolean {
  const forced = lead.length > 0 ? followHint(order, hand, lead).UpCardArr : [];
  return !isTractor(order, play) && findDOUBLE_LINE(order, hand, without(play, forced) ?? play);
}
