import { without } from "../../shared/cards";
import { pointsOf } from "../../shared/poker/cards";
import { findTractors, formOf, isTractor, pairsOf } from "./forms";
import { colourOf, type Order, TRUMP } from "./order";
import { SDH_Global, SDHLogic } from "./sdh-global";

/** What a lead asks of a hand. */
export interface Duty {
  /** The hand's cards of the led colour. They alone may be played when there are enough. */
  readonly own: readonly number[];
  readonly enough: boolean;
  /** So many pairs must be among them. */
  readonly pairs: number;
  /** When there are any, one of the hand's tractors must answer the lead's. */
  readonly tractors: readonly (readonly number[])[];
}

/** What `lead` asks of `hand`: the colour first, then a tractor for a tractor, then as many pairs as it has. */
export function dutyOf(order: Order, hand: readonly number[], lead: readonly number[]): Duty {
  const led = colourOf(order, lead[0]!);
  const own = hand.filter((card) => colourOf(order, card) === led);
  const enough = own.length >= lead.length;
  const { variant, tan72 } = order.room;
  const answers = enough && isTractor(order, lead) && (variant.answerTractor === "always" || tan72);
  return {
    own,
    enough,
    pairs: Math.min(pairsOf(lead).length, pairsOf(own).length),
    tractors: answers ? findTractors(order, own, lead.length / 2) : [],
  };
}

/**
 * Is this play legal here? Answers with the family's play-error code, 0 for a legal one. An empty `lead` means
 * that the player leads; whether a throw stands against the other hands is `leadThatStands`'s to say.
 */
export function playError(
  order: Order,
  hand: readonly number[],
  lead: readonly number[],
  play: readonly number[],
): number {
  if (!without(hand, play)) return SDH_Global.ERROR_CARD_NOT_EXIST;
  if (lead.length === 0)
    return formOf(order, play) === SDHLogic.CT_ERROR ? SDH_Global.ERROR_CARD_TYPE_ERROR : SDH_Global.NO_ERROR;
  if (play.length !== lead.length) return SDH_Global.ERROR_CARD_NOT_ENOUGH;

  const duty = dutyOf(order, hand, lead);
  const followed = play.filter((card) => duty.own.includes(card)).length;
  if (!duty.enough)
    return followed === duty.own.length ? SDH_Global.NO_ERROR : SDH_Global.ERROR_SAME_COLOR_CARD_EXIST;
  if (followed < play.length) return SDH_Global.ERROR_CARD_COLOR_ERROR;
  if (duty.tractors.length > 0 && !isTractor(order, play)) return SDH_Global.ERROR_SERIAL_PAIR_EXIST;
  return pairsOf(play).length < duty.pairs ? SDH_Global.ERROR_PAIR_EXIST : SDH_Global.NO_ERROR;
}

const REFUSALS: Readonly<Record<number, string>> = {
  [SDH_Global.ERROR_CARD_NOT_EXIST]: "没有这些牌",
  [SDH_Global.ERROR_CARD_TYPE_ERROR]: "副牌只能出单张、对子或拖拉机",
  [SDH_Global.ERROR_CARD_NOT_ENOUGH]: "张数要和首家一样",
  [SDH_Global.ERROR_CARD_COLOR_ERROR]: "必须跟同花色的牌",
  [SDH_Global.ERROR_PAIR_EXIST]: "有对子必须出对子",
  [SDH_Global.ERROR_SERIAL_PAIR_EXIST]: "有拖拉机必须出拖拉机",
  [SDH_Global.ERROR_SAME_COLOR_CARD_EXIST]: "同花色的牌必须先出完",
};

/** Why a play is refused, in the players' words. */
export const refusalOf = (error: number): string => REFUSALS[error]!;

/**
 * What can I play? Every different legal play, one by one as they are asked for, and never none while the hand
 * has as many cards as the lead. Cards that stand first in the hand are played first, so sort it by what the
 * player would rather lose. A leader is offered singles, pairs and tractors; throws are left to the daring.
 */
export function* legalPlays(
  order: Order,
  hand: readonly number[],
  lead: readonly number[],
): Generator<number[]> {
  if (lead.length === 0) {
    for (const card of new Set(hand)) yield [card];
    const pairs = hand.filter((card, i) => hand.indexOf(card) < i);
    for (const card of pairs) yield [card, card];
    for (let size = 2; size <= pairs.length; size++) yield* findTractors(order, hand, size);
    return;
  }
  const { own, enough, pairs, tractors } = dutyOf(order, hand, lead);
  if (!enough) {
    const others = hand.filter((card) => !own.includes(card));
    for (const filling of choices(others, lead.length - own.length, 0)) yield [...own, ...filling];
    return;
  }
  if (tractors.length > 0 && !order.room.tan72) {
    const place = (play: readonly number[]) => play.reduce((sum, card) => sum + hand.indexOf(card), 0);
    yield* tractors.map((play) => [...play]).sort((a, b) => place(a) - place(b));
    return;
  }
  // With `tan72` equal pairs answer a tractor too, and the hands are small enough to try them all.
  for (const play of choices(own, lead.length, pairs))
    if (tractors.length === 0 || isTractor(order, play)) yield play;
}

/** A play that is always legal and costs little: side cards before trumps, no points if it can be helped. */
export function suggestPlay(order: Order, hand: readonly number[], lead: readonly number[]): number[] {
  const cost = (card: number) =>
    (colourOf(order, card) === TRUMP ? 1000 : 0) + 20 * pointsOf([card]) + (order.rankOf(card) % 16);
  const thrifty = [...hand].sort((a, b) => cost(a) - cost(b) || a - b);
  const [first = []] = legalPlays(order, thrifty, lead);
  return first;
}

/** Every different choice of `size` cards with at least `pairs` pairs. It never walks into a dead end. */
function* choices(cards: readonly number[], size: number, pairs: number): Generator<number[]> {
  if (size === 0) yield [];
  if (size === 0 || size > cards.length) return;
  const card = cards[0]!;
  const rest = cards.filter((other) => other !== card);
  const pairsLeft = pairsOf(rest).length;
  for (let copies = Math.min(cards.length - rest.length, size); copies >= 0; copies--) {
    const open = size - copies;
    const needed = Math.max(0, pairs - (copies === 2 ? 1 : 0));
    if (open > rest.length || needed > pairsLeft || 2 * needed > open) continue;
    for (const more of choices(rest, open, needed)) yield [...Array(copies).fill(card), ...more];
  }
}
