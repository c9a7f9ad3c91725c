import { without } from "../../shared/cards";
import { findTractors, formOf, formsOf, pairsOf, sorted } from "./forms";
import { colourOf, type Order, TRUMP } from "./order";
import { SDHLogic } from "./sdh-global";

/** Which of the plays of a trick wins, by its place in the list; the lead comes first. Equal cards: the earlier. */
export function winnerOf(order: Order, plays: readonly (readonly number[])[]): number {
  const lead = plays[0]!;
  const form = formOf(order, lead);
  const counts = [TRUMP, colourOf(order, lead[0]!)];
  // A throw stands only when nobody can beat any part of it, so nobody can cover it either.
  if (form > SDHLogic.CT_DOUBLE_LINE) return 0;
  return plays.reduce((best, play, i) => {
    const takesPart = counts.includes(colourOf(order, play[0]!)) && formOf(order, play) === form;
    return takesPart && topOf(order, play) > topOf(order, plays[best]!) ? i : best;
  }, 0);
}

/**
 * What a leader really plays: the cards themselves, or the weakest one of a throw of which another hand can
 * beat a part.
 */
export function leadThatStands(
  order: Order,
  play: readonly number[],
  otherHands: readonly (readonly number[])[],
): number[] {
  if (formOf(order, play) <= SDHLogic.CT_DOUBLE_LINE) return [...play];
  const trumps = otherHands.map((hand) => hand.filter((card) => colourOf(order, card) === TRUMP));
  const isBeaten = partsOf(order, play).some((part) =>
    trumps.some((hand) =>
      formsOf(order, hand, part.length).some((answer) => topOf(order, answer) > topOf(order, part)),
    ),
  );
  return isBeaten ? sorted(order, play).slice(-1) : [...play];
}

const topOf = (order: Order, cards: readonly number[]): number => Math.max(...cards.map(order.rankOf));

/** A throw taken apart: its longest tractors, then pairs, then singles. */
export function partsOf(order: Order, cards: readonly number[]): number[][] {
  const pairs = pairsOf(cards);
  for (let size = pairs.length; size > 1; size--) {
    const [tractor] = findTractors(order, cards, size);
    if (tractor) return [tractor, ...partsOf(order, without(cards, tractor)!)];
  }
  const singles = cards.filter((card) => !pairs.includes(card));
  return [...pairs.map((card) => [card, card]), ...singles.map((card) => [card])];
}
