import { groupByRank } from "../../shared/poker/cards";
import { colourOf, type Order, strongestFirst, TRUMP } from "./order";
import { SDHLogic } from "./sdh-global";

/** The cards of which both copies are there, each named once, by rising code. */
export function pairsOf(cards: readonly number[]): number[] {
  return cards.filter((card, i) => cards.indexOf(card) < i).sort((a, b) => a - b);
}

/** True when the cards are pairs and nothing else. */
const onlyPairs = (cards: readonly number[]): boolean =>
  cards.length > 0 && pairsOf(cards).length * 2 === cards.length;

/** True when the cards are one tractor, in any order. */
export function isTractor(order: Order, cards: readonly number[]): boolean {
  if (cards.length < 4 || !onlyPairs(cards)) return false;
  const ranks = pairsOf(cards).map(order.rankOf);
  return order.room.variant.tractor(
    ranks.sort((a, b) => b - a),
    order.room.tan72,
  );
}

/**
 * Every tractor of `size` pairs in a row that the cards hold, strongest first. Rows overlap, and where equal
 * trumps could take the same place there is a tractor with each.
 */
export function findTractors(order: Order, cards: readonly number[], size: number): number[][] {
  const pairs = groupByRank(pairsOf(cards), order.rankOf);
  const ranks = [...pairs.keys()].reverse();
  return ranks.flatMap((_, i) => {
    const row = ranks.slice(i, i + size);
    if (row.length < size || row[0]! - row.at(-1)! !== size - 1) return [];
    if (!order.room.variant.tractor(row, order.room.tan72)) return [];
    return row.reduce<number[][]>(
      (tractors, rank) => tractors.flatMap((start) => pairs.get(rank)!.map((card) => [...start, card, card])),
      [[]],
    );
  });
}

/** Whether a play takes a card out of a tractor of the hand; never where a led tractor asks for none. */
export function findDOUBLE_LINE(order: Order, hand: readonly number[], play: readonly number[]): boolean {
  const { variant, tan72 } = order.room;
  if (variant.answerTractor === "tan72" && !tan72) return false;
  return findTractors(order, hand, 2).some((tractor) => tractor.some((card) => play.includes(card)));
}

/** How many cards and pairs of a colour the hand holds, for who chooses the trump. */
export function getColorCountAndBouble(order: Order, hand: readonly number[], colour: number) {
  const cards = hand.filter((card) => colourOf(order, card) === colour);
  return { ColorNum: cards.length, DoubleNum: pairsOf(cards).length };
}

/** All singles, pairs or tractors with exactly `length` cards. */
export function formsOf(order: Order, cards: readonly number[], length: number): number[][] {
  if (length === 1) return cards.map((card) => [card]);
  if (length === 2) return pairsOf(cards).map((card) => [card, card]);
  return length % 2 === 0 ? findTractors(order, cards, length / 2) : [];
}

/** In which form the cards are played, a `SDHLogic`. Only trumps can be thrown. */
export function formOf(order: Order, cards: readonly number[]): number {
  if (cards.length === 1) return SDHLogic.CT_SINGLE;
  if (cards.length === 2 && cards[0] === cards[1]) return SDHLogic.CT_DOUBLE;
  if (isTractor(order, cards)) return SDHLogic.CT_DOUBLE_LINE;
  if (cards.length === 0 || cards.some((card) => colourOf(order, card) !== TRUMP)) return SDHLogic.CT_ERROR;
  return onlyPairs(cards) ? SDHLogic.CT_THROW_DOUBLE : SDHLogic.CT_THROW_SINGLE;
}

/** A new list, strongest card first. */
export const sorted = (order: Order, cards: readonly number[]): number[] =>
  [...cards].sort(strongestFirst(order));
